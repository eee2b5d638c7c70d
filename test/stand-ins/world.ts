import type { Leads } from '@host/leads';
import type { DevAccount } from '@/platform/dev-account';
import { CLOUD_WEB_HOSTS, type Cloud, startCloud } from './cloud';
import { CRESTS_HOST, SCORES_HOST, type Scores, startScores } from './scores';
import { type StandInOptions, type StandIns, startStandIns } from './server';

export type WorldOptions = {
  provider?: StandInOptions;
  /** The provider listens there and the cloud service on the next one, since the app stores their addresses. */
  firstPort?: number;
  /** False leaves public services to the real ones. */
  isOffline?: boolean;
};

/** Everything that Ivro talks to. */
export type World = {
  provider: StandIns;
  cloud: Cloud;
  /** On the cloud service's clock: `cloud.advance` plays the matches. */
  scores: Scores;
  /** The provider's panel account. */
  account: DevAccount;
  /** For the browser host. */
  leads: Leads;
  close(): Promise<void>;
};

export async function startWorld({
  firstPort,
  isOffline = true,
  ...options
}: WorldOptions = {}): Promise<World> {
  const provider = await startStandIns({ isSample: true, ...options.provider, port: firstPort });
  const cloud = await startCloud({ port: firstPort && firstPort + 1 });
  const scores = await startScores({ now: cloud.now, schedule: cloud.subjects.matches.schedule });
  const servers = [provider, cloud, scores];

  // Host names that only a stand-in answers to, and those of public services that one can replace.
  const inventedHosts: [string, string][] = [
    [CRESTS_HOST, scores.url],
    ...CLOUD_WEB_HOSTS.map((host): [string, string] => [host, cloud.url]),
  ];
  const publicHosts: [string, string][] = [[SCORES_HOST, scores.url]];

  return {
    provider,
    cloud,
    scores,
    account: { server: provider.url, username: provider.username, password: provider.password },
    leads: new Map(isOffline ? [...inventedHosts, ...publicHosts] : inventedHosts),
    async close() {
      await Promise.all(servers.map((server) => server.close()));
    },
  };
}
