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

type Answer = { at: number; fullInRow: number };

/**
 * Asks panels whether their account has a connection left. Many drop the older stream when it has none: reading
 * a film would then cut off whoever watches on another device.
 */
export class AccountWatch {
  private readonly answers = new Map<string, Answer>();

  constructor(private readonly deps: EnrichmentDeps & { gate: PlaybackGate }) {}

  /** Those of the panels whose account is full; null while that isn't certain. */
  async findFull(sourceIds: readonly string[]): Promise<ReadonlySet<string> | null> {
    const full = new Set<string>();
    let isCertain = true;
    for (const id of sourceIds) {
      const { fullInRow } = await this.answerOf(id);
      if (fullInRow === 0) continue;
      full.add(id);
      if (fullInRow < ANSWERS_TO_BELIEVE) isCertain = false;
    }
    return isCertain ? full : null;
  }

  /** Call this after each read from a panel: it may be what fills the account now. */
  noteRead(sourceId: string): void {
    if (this.answers.get(sourceId)?.fullInRow)
      this.answers.set(sourceId, { at: this.deps.now(), fullInRow: 1 });
  }

  private async answerOf(sourceId: string): Promise<Answer> {
    const { gate, now, sleep } = this.deps;
    await gate.untilPlaybackEnds();
    const last = this.answers.get(sourceId);
    if (last && isYoungerThan(PLAYBACK_QUIET_MS, last.at, now())) return last;
    const isFull = await this.isFull(sourceId);
    const answer = { at: now(), fullInRow: isFull ? (last?.fullInRow ?? 0) + 1 : 0 };
    this.answers.set(sourceId, answer);
    await sleep(PROBE_INTERVAL_MS);
    return answer;
  }

  /** No answer counts as a free connection: the reads then tell whether the panel is down. */
  private async isFull(sourceId: string): Promise<boolean> {
    const { secrets, logger } = this.deps;
    const readAccount = async () => {
      const origin = await readPanelOrigin(secrets, sourceId);
      return origin && panelProvider(this.deps, origin).authenticate(TIMEOUT_MS);
    };
    const account = await orNull(readAccount, logger, 'account_not_read');
    return account !== null && usesAllConnections(account);
  }
}
