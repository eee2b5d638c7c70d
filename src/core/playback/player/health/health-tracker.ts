/**
 * Keeps the stall figures of one playback from the events reported to it, and hands them out as a
 * snapshot. It has no clock: callers pass the time, which must come from the same clock in each
 * call.
 */
const STALL_WINDOW_MS = 60_000;
const SEEK_GRACE_MS = 3000;

export type HealthSnapshot = {
  stallsLastMinute: number;
  stallsTotal: number;
  playingForMs: number | null;
  startupMs: number | null;
  stalledForMs: number | null;
};

/** Counts the stalls of one playback, leaving out the rebuffering that follows a seek or a hand-over. */
export class HealthTracker {
  private stalls: number[] = [];
  private total = 0;
  private stallSince: number | null = null;
  private startupMs: number | null = null;
  private playingSince: number | null = null;
  private quietUntil = 0;
  /**
   * Lasts until the next playing call, however long that takes, unlike the fixed grace after a
   * seek.
   */
  private takingOver = false;

  reset(): void {
    this.stalls = [];
    this.total = 0;
    this.stallSince = null;
    this.startupMs = null;
    this.playingSince = null;
    this.quietUntil = 0;
    this.takingOver = false;
  }

  started(now: number, startupMs: number): void {
    this.startupMs = startupMs;
    // A later start replaces the startup time but keeps the first playing time.
    this.playingSince ??= now;
  }

  playing(): void {
    this.takingOver = false;
    this.stallSince = null;
  }

  seeked(now: number): void {
    this.quietUntil = now + SEEK_GRACE_MS;
  }

  handedOver(): void {
    this.takingOver = true;
  }

  buffering(now: number, isBuffering: boolean): void {
    if (!isBuffering) {
      this.stallSince = null;
      return;
    }
    // A repeated report belongs to the stall under way and must not restart or recount it.
    if (this.stallSince !== null) return;
    this.stallSince = now;
    // The stall is already being timed here, so an excused one still shows in stalledForMs.
    if (this.takingOver || now < this.quietUntil) return;
    // Old entries are dropped on each addition, which keeps the list short.
    this.stalls = [...this.recentStalls(now), now];
    this.total += 1;
  }

  snapshot(now: number): HealthSnapshot {
    return {
      stallsLastMinute: this.recentStalls(now).length,
      stallsTotal: this.total,
      playingForMs: this.playingSince === null ? null : now - this.playingSince,
      startupMs: this.startupMs,
      stalledForMs: this.stallSince === null ? null : now - this.stallSince,
    };
  }

  private recentStalls(now: number): number[] {
    return this.stalls.filter((beganAt) => now - beganAt < STALL_WINDOW_MS);
  }
}
