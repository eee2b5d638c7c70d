import type { Timers } from './time';
import { TimerSlot } from './timer-slot';

// Some timers fire a moment early, when the last answer still counts as fresh.
const MARGIN_MS = 1000;

/**
 * Runs `refresh` at once, then each time its last answer has reached its age limit. Returns the function that ends
 * this.
 */
export function keepFresh(timers: Timers, maxAgeMs: number, refresh: () => Promise<unknown>): () => void {
  const timer = new TimerSlot(timers);
  let isWanted = true;

  async function run(): Promise<void> {
    try {
      await refresh();
    } finally {
      if (isWanted) timer.arm(run, maxAgeMs + MARGIN_MS);
    }
  }

  void run();
  return () => {
    isWanted = false;
    timer.cancel();
  };
}
