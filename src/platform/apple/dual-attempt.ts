import type { MediaSource, PlayerOutcome } from '@/core/playback';
import type { PlayerName } from './player-order';

/** One attempt to play a source on each of the players that can read it, in turn. */
export class DualAttempt {
  stalls = 0;
  lastPositionMs: number;
  /**
   * Set when a player failed by showing no picture. It only counts if the next player shows one, since the
   * stream may have none.
   */
  blame: PlayerOutcome | null = null;
  private startedAt = 0;
  private playedAt: number | null = null;

  constructor(
    readonly source: MediaSource,
    /** The player being tried, then those that remain. */
    public order: readonly PlayerName[],
  ) {
    this.lastPositionMs = source.startAtMs;
  }

  get player(): PlayerName {
    return this.order[0] ?? 'vlc';
  }

  get hasNextPlayer(): boolean {
    return this.order.length > 1;
  }

  get hasPlayed(): boolean {
    return this.playedAt !== null;
  }

  get resumeAtMs(): number {
    return this.source.live ? 0 : Math.max(this.source.startAtMs, this.lastPositionMs);
  }

  start(now: number): void {
    this.startedAt = now;
    this.playedAt = null;
    this.stalls = 0;
  }

  notePlaying(now: number): void {
    this.playedAt ??= now;
  }

  /** A player that is still opening the stream reports position 0. */
  notePosition(positionMs: number): void {
    if (this.hasPlayed) this.lastPositionMs = positionMs;
  }

  outcome(outcome: PlayerOutcome['outcome'], now: number): PlayerOutcome {
    const { player, source, startedAt, playedAt, stalls } = this;
    return {
      player,
      container: source.container,
      outcome,
      startupMs: playedAt === null ? null : playedAt - startedAt,
      stalls,
      playedMs: playedAt === null ? 0 : now - playedAt,
    };
  }
}
