import { isYoungerThan, MINUTE_MS, orNull } from '@/core/base';
import { panelProvider, readPanelOrigin } from '@/core/import/panel-access';
import { usesAllConnections } from '@/core/sources';
import type { EnrichmentDeps } from './enrichment-deps';
import { PLAYBACK_QUIET_MS } from './playback-gate';
import { PROBE_INTERVAL_MS } from './probe-policy';

/** Some panels count a read for half a minute after its end, so that one answer may only tell of Ivro itself. */
const ANSWERS_TO_BELIEVE = 3;
const BELIEVED_FOR_MS = 5 * MINUTE_MS;
/** About as long as a batch reads. */
const FREE_FOR_MS = 10_000;
const TIMEOUT_MS = 8000;

type Answer = { at: number; validForMs: number; fullInRow: number };

/**
 * Asks panels whether their account has a connection left. Many drop the older stream when it has none: reading
 * a film would then cut off whoever watches on another device.
 */
export class AccountWatch {
  private readonly answers = new Map<string, Answer>();

  constructor(private readonly deps: EnrichmentDeps) {}

  /** How long to leave the panel's files alone before asking again; 0 while the account has a connection left. */
  async holdMs(sourceId: string): Promise<number> {
    const { now } = this.deps;
    let answer = this.answers.get(sourceId);
    if (!answer || !isYoungerThan(answer.validForMs, answer.at, now())) {
      answer = await this.ask(sourceId, answer?.fullInRow ?? 0);
      this.answers.set(sourceId, answer);
    }
    return answer.fullInRow > 0 ? answer.at + answer.validForMs - now() : 0;
  }

  /** No answer counts as a free connection: the reads then tell whether the panel is down. */
  private async ask(sourceId: string, fullBefore: number): Promise<Answer> {
    const { secrets, logger, now, sleep } = this.deps;
    const account = await orNull(
      async () => {
        const origin = await readPanelOrigin(secrets, sourceId);
        return origin && panelProvider(this.deps, origin).authenticate(TIMEOUT_MS);
      },
      logger,
      'account_not_read',
    );
    await sleep(PROBE_INTERVAL_MS);
    const at = now();
    if (!account || !usesAllConnections(account)) return { at, validForMs: FREE_FOR_MS, fullInRow: 0 };
    const fullInRow = fullBefore + 1;
    const isBelieved = fullInRow % ANSWERS_TO_BELIEVE === 0;
    return { at, validForMs: isBelieved ? BELIEVED_FOR_MS : PLAYBACK_QUIET_MS, fullInRow };
  }
}
