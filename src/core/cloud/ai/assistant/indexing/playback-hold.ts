/*
 * Keeps a queue of callers behind a playback flag: `setActive` notes when playback ended and
 * releases the queue, and `wait` then sleeps out the grace period.
 */
import type { Clock, Sleep } from '@/core/base';

const SEMANTIC_PLAYBACK_GRACE_MS = 10_000;

/** Keeps the indexer off the network while a stream plays, and for a moment after. */
export class PlaybackHold {
  private active = false;
  private endedAt = Number.NEGATIVE_INFINITY;
  private readonly waiters: (() => void)[] = [];

  constructor(
    private readonly now: Clock,
    private readonly sleep: Sleep,
  ) {}

  get isActive(): boolean {
    return this.active;
  }

  setActive(isActive: boolean): void {
    if (this.active && !isActive) this.endedAt = this.now();
    this.active = isActive;
    if (!isActive) for (const release of this.waiters.splice(0)) release();
  }

  async wait(): Promise<void> {
    let awaitedEnd: number;
    do {
      while (this.active) await new Promise<void>((release) => this.waiters.push(release));
      awaitedEnd = this.endedAt;
      const leftMs = awaitedEnd + SEMANTIC_PLAYBACK_GRACE_MS - this.now();
      // Playback can start and end again during this sleep. The flag is then false once more, and
      // only the changed `endedAt` shows that a new grace period is due.
      if (leftMs > 0) await this.sleep(leftMs);
    } while (this.active || this.endedAt !== awaitedEnd);
  }
}
