import type { Clock, Timers } from '@/core/base';

// A timer of one second, armed on one tick, must not miss the next by a hair.
const TICK_JITTER_MS = 100;

type Pending = { dueAt: number; run(): void };

/**
 * Android suspends JavaScript timers while the screen is off, in the background and in picture in picture,
 * where playback, imports and downloads go on. These also fire on `tick`, which the native player's clock
 * calls every second, whether it plays or not.
 */
export class WakefulTimers implements Timers {
  private readonly pending = new Set<Pending>();

  constructor(
    private readonly timers: Timers,
    private readonly now: Clock,
  ) {}

  after(delayMs: number, task: () => void): () => void {
    const cancel = () => {
      this.pending.delete(timer);
      cancelUsual();
    };
    const run = () => {
      cancel();
      task();
    };
    const timer = { dueAt: this.now() + delayMs, run };
    const cancelUsual = this.timers.after(delayMs, run);
    this.pending.add(timer);
    return cancel;
  }

  every(intervalMs: number, task: () => void): () => void {
    const repeat = () => {
      cancel = this.after(intervalMs, repeat);
      task();
    };
    let cancel = this.after(intervalMs, repeat);
    return () => cancel();
  }

  tick(): void {
    const until = this.now() + TICK_JITTER_MS;
    const due = [...this.pending].filter(({ dueAt }) => dueAt <= until).sort((a, b) => a.dueAt - b.dueAt);
    for (const timer of due) {
      if (this.pending.has(timer)) timer.run();
    }
  }
}
