import { isYoungerThan, orNull } from '@/core/base';
import { panelProvider, readPanelOrigin } from '@/core/import/panel-access';
import { usesAllConnections } from '@/core/sources';
import type { EnrichmentDeps } from './enrichment-deps';
import { PLAYBACK_QUIET_MS, type PlaybackGate } from './playback-gate';
import { PROBE_INTERVAL_MS } from './probe-policy';

/** Some panels count a read for half a minute after its end: the first answers may only tell of Ivro itself. */
const ANSWERS_TO_BELIEVE = 3;
/** As for a read: a panel that is down must not hold up the others. */
const TIMEOUT_MS = 8000;

/**
 * Asks panels whether their account has a connection left. Many drop the older stream when it has none: reading
 * a film would then cut off whoever watches on another device.
 */
export class AccountWatch {
  private readonly answers = new Map<string, { at: number; fullInRow: number }>();

  constructor(private readonly deps: EnrichmentDeps & { gate: PlaybackGate }) {}

  /** Null while the panel says so, but may only be counting Ivro. */
  async isFull(sourceId: string): Promise<boolean | null> {
    const { gate, now } = this.deps;
    await gate.untilPlaybackEnds();
    let answer = this.answers.get(sourceId);
    if (!answer || !isYoungerThan(PLAYBACK_QUIET_MS, answer.at, now())) {
      const fullInRow = (await this.ask(sourceId)) ? (answer?.fullInRow ?? 0) + 1 : 0;
      answer = { at: now(), fullInRow };
      this.answers.set(sourceId, answer);
    }
    if (answer.fullInRow === 0) return false;
    return answer.fullInRow >= ANSWERS_TO_BELIEVE || null;
  }

  /** Call this after each read from a panel: it may be what fills the account now. */
  noteRead(sourceId: string): void {
    const answer = this.answers.get(sourceId);
    if (answer?.fullInRow) Object.assign(answer, { at: this.deps.now(), fullInRow: 1 });
  }

  /** No answer counts as a free connection: the reads then tell whether the panel is down. */
  private async ask(sourceId: string): Promise<boolean> {
    const { secrets, logger, sleep } = this.deps;
    const origin = await readPanelOrigin(secrets, sourceId);
    if (!origin) return false;
    const panel = panelProvider(this.deps, origin);
    const account = await orNull(() => panel.authenticate(TIMEOUT_MS), logger, 'account_not_read');
    await sleep(PROBE_INTERVAL_MS);
    return account !== null && usesAllConnections(account);
  }
}
