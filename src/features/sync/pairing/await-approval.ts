/*
 * Polls for the outcome of a claimed pairing and reports it through exactly one of two callbacks,
 * unless it is stopped first. The polling helper spaces the requests, and the result handler says
 * when to end.
 */
import { type Clock, type Logger, orNull, type Timers } from '@/core/base';
import { PAIRING_GONE_TEXT, PAIRING_TTL_MS, type PairingCollectResult } from '@/core/sync';
import { pollUntil } from './poll-until';

const DENIED = 'L’association a été refusée sur l’autre appareil.';

type Wait = {
  collect(): Promise<PairingCollectResult>;
  onJoined(): void;
  onFailed(reason: string): void;
  now: Clock;
  timers: Timers;
  logger: Logger;
};

/** Waits, on the new device, for the other one's decision. Returns the function that stops waiting. */
export function awaitApproval({ collect, onJoined, onFailed, now, timers, logger }: Wait): () => void {
  // The time limit counts from here, when waiting starts, not from when the code was created.
  const startedAt = now();
  return pollUntil(
    timers,
    () => orNull(collect, logger, 'pairing_not_collected'),
    (result) => {
      // The result is tested before the clock, so a "joined" that arrives after the limit still
      // succeeds. Anything undecided, including the null of a failed request, polls again until
      // the limit is passed.
      if (result === 'joined') onJoined();
      else if (result === 'denied') onFailed(DENIED);
      else if (result === 'gone' || now() - startedAt > PAIRING_TTL_MS) onFailed(PAIRING_GONE_TEXT);
      else return false;
      return true;
    },
  );
}
