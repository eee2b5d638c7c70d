import type { Timers } from '@/core/base';

export const PAIRING_POLL_MS = 2000;

/**
 * Polls with a delay after each result, so that requests never overlap, until `take` returns true. Returns a
 * function that stops it and ignores any pending result. `ask` must not reject.
 */
export function pollUntil<Answer>(
  timers: Timers,
  ask: () => Promise<Answer>,
  take: (answer: Answer) => boolean,
): () => void {
  let isStopped = false;
  let cancel = timers.after(PAIRING_POLL_MS, turn);

  async function turn(): Promise<void> {
    const answer = await ask();
    if (isStopped || take(answer)) return;
    cancel = timers.after(PAIRING_POLL_MS, turn);
  }

  return () => {
    isStopped = true;
    cancel();
  };
}
