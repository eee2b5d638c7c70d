import type { Timers } from '@/core/base';

export const PAIRING_POLL_MS = 2000;

/**
 * Asks again a while after each answer, so that two questions never overlap, until `take` returns true.
 * After the function it returns is called, no answer counts. `ask` must not reject.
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
