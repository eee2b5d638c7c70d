import type { Timers } from '@/core/base';

/** The pending sleeps of one task. Closing resolves them all at once and clears their timers. */
export class Waits {
  private readonly endings: (() => void)[] = [];
  private closed = false;

  constructor(private readonly timers: Timers) {}

  get isClosed(): boolean {
    return this.closed;
  }

  wait(delayMs: number): Promise<void> {
    if (this.closed) return Promise.resolve();
    return new Promise((resolve) => {
      this.endings.push(this.timers.after(delayMs, resolve), resolve);
    });
  }

  close(): void {
    this.closed = true;
    for (const end of this.endings.splice(0)) end();
  }
}
