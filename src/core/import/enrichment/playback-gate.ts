import { type Clock, Emitter, type Sleep } from '@/core/base';

/** A panel often allows one connection, and takes a while to notice that the player let go of it. */
export const PLAYBACK_QUIET_MS = 20_000;

/** Holds background requests back while the user watches, and while the app is not in front. */
export class PlaybackGate {
  /** Then, only works on screen that are hidden for lack of a language are worth the data. */
  isOnMobileData = false;
  playbackEndedAt = 0;
  private isPlaying = false;
  private isForeground = true;
  private readonly changes = new Emitter();

  constructor(
    private readonly now: Clock,
    private readonly sleep: Sleep,
  ) {}

  setPlaybackActive(isActive: boolean): void {
    if (this.isPlaying && !isActive) this.playbackEndedAt = this.now();
    this.isPlaying = isActive;
    this.changes.emit();
  }

  setAppActive(isActive: boolean): void {
    this.isForeground = isActive;
    this.changes.emit();
  }

  async untilForeground(): Promise<void> {
    while (!this.isForeground) await this.nextChange();
  }

  /** Resolves once the app is in the foreground and the quiet time after the last playback is over. */
  async untilPlaybackEnds(): Promise<void> {
    for (;;) {
      while (!this.isOpen) await this.nextChange();
      const endedAt = this.playbackEndedAt;
      // Capped, since the user may set the clock back.
      const leftMs = Math.min(PLAYBACK_QUIET_MS, endedAt + PLAYBACK_QUIET_MS - this.now());
      if (leftMs > 0) await this.sleep(leftMs);
      if (this.isOpen && endedAt === this.playbackEndedAt) return;
    }
  }

  /** A read that playback interrupts is retried afterwards. Leaving the app doesn't interrupt it. */
  async betweenViewings<T>(read: (signal: AbortSignal) => Promise<T>): Promise<T> {
    for (;;) {
      await this.untilPlaybackEnds();
      if (this.isPlaying) continue;
      const reading = new AbortController();
      const stopWatching = this.changes.subscribe(() => {
        if (this.isPlaying) reading.abort();
      });
      const outcome = await read(reading.signal).finally(stopWatching);
      if (!reading.signal.aborted) return outcome;
    }
  }

  private get isOpen(): boolean {
    return this.isForeground && !this.isPlaying;
  }

  private nextChange(): Promise<void> {
    return new Promise((resolve) => {
      const stop = this.changes.subscribe(() => {
        stop();
        resolve();
      });
    });
  }
}
