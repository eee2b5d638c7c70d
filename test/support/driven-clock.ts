import type { Clock, Timers } from '@/core/base';

type Pending = { dueAt: number; task: () => void };

// Longer than any chain of awaits between two timers; far cheaper than a turn of the event loop.
const MICROTASK_TURNS = 60;

/** Lets every promise chain that waits for no input, output or timer run to its end. */
export async function settle(): Promise<void> {
  for (let turn = 0; turn < MICROTASK_TURNS; turn++) await undefined;
}

/** A clock and timers that move only when a test says so. */
export class DrivenClock implements Timers {
  private readonly pending = new Set<Pending>();

  constructor(private time = 1_700_000_000_000) {}

  readonly now: Clock = () => this.time;

  get pendingTimers(): number {
    return this.pending.size;
  }

  after(delayMs: number, task: () => void): () => void {
    const timer = { dueAt: this.time + delayMs, task };
    this.pending.add(timer);
    return () => this.pending.delete(timer);
  }

  every(intervalMs: number, task: () => void): () => void {
    const tick = () => {
      cancel = this.after(intervalMs, tick);
      task();
    };
    let cancel = this.after(intervalMs, tick);
    return () => cancel();
  }

  /** Fires the timers that fall due, in order, and settles promises around each. */
  async advance(durationMs: number): Promise<void> {
    const until = this.time + durationMs;
    await settle();
    for (let timer = this.firstDue(until); timer; timer = this.firstDue(until)) {
      this.pending.delete(timer);
      this.time = timer.dueAt;
      timer.task();
      await settle();
    }
    this.time = until;
  }

  private firstDue(until: number): Pending | undefined {
    let first: Pending | undefined;
    for (const timer of this.pending) {
      if (timer.dueAt <= until && timer.dueAt < (first?.dueAt ?? Number.POSITIVE_INFINITY)) first = timer;
    }
    return first;
  }
}
