import { startHostServer } from '@host/server';
import { startWorld } from '@test/stand-ins';
import { aiPresetFromEnv } from '@/platform/ai-preset';
import { accountFromEnv } from '@/platform/dev-account';

/** The app's, the provider's and the cloud service's. */
export const PORTS_NEEDED = 3;

type ServeOptions = { root: string | URL; port: number; isOffline: boolean };

const INVENTED = `\
The matches, the scores and the news are invented. With a subscription of your
  own, add "-- --online" to the command for the real scores. Real matches have
  neither match pages nor picks, and the news stays invented.`;
const ONLINE = `\
The scores are real, the news is invented. Real matches have neither match
  pages nor picks.`;
const OWN_CLOUD = `\
The news comes from your cloud service. The matches and the scores are invented:
  they have neither match pages nor picks. With a subscription of your own, add
  "-- --online" to the command for the real ones.`;
const OWN_CLOUD_ONLINE = 'The scores are real, the news comes from your cloud service.';

/** Serves the app among its stand-ins, and prints what there is to open and to try. */
export async function serve({ root, port, isOffline }: ServeOptions): Promise<void> {
  const { provider, cloud, account, leads } = await startWorld({ firstPort: port + 1, isOffline });
  const { IVRO_DEV_SERVER: server, IVRO_DEV_USERNAME: username, IVRO_DEV_PASSWORD: password } = process.env;
  // Only the app gets the account from the environment; the text below still prints the sample
  // one.
  const devAccount = accountFromEnv({ server, username, password }) ?? account;
  const app = await startHostServer({ root, port, devAccount, cloud: cloud.endpoint, leads });
  // The two servers need each other's address: the app's is known only now, after it started with
  // the cloud's endpoint.
  cloud.appUrl = app.url;
  const { AI_PRESET_URL: url, AI_PRESET_KEY: key } = process.env;
  // Each pair holds the offline text first, then the online one.
  const [offline, online] = aiPresetFromEnv({ url, key })
    ? [OWN_CLOUD, OWN_CLOUD_ONLINE]
    : [INVENTED, ONLINE];
  console.log(`
  Ivro             ${app.url}

  Sample account   ${account.server}   user ${account.username}   password ${account.password}
  Sample playlist  ${provider.playlistUrl()}

  ${isOffline ? offline : online}

Ctrl+C stops it all.`);
}
