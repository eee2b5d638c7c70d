import type { Timers } from './time';

/** One re-armable one-shot timer. */
export class TimerSlot {
  private cancelPending: (() => void) | null = null;

  constructor(private readonly timers: Timers) {}

  get armed(): boolean {
    return this.cancelPending !== null;
  }

  /** Replaces what is pending. The slot is empty again when the callback runs, so it may re-arm it. */
  arm(callback: () => void, delayMs: number): void {
    this.cancel();
    this.cancelPending = this.timers.after(delayMs, () => {
      this.cancelPending = null;
      callback();
    });
  }

  cancel(): void {
    this.cancelPending?.();
    this.cancelPending = null;
  }
}
