/*
 * Turns the state of a match or a board into the wait before its next poll. A board gets a delay
 * even when empty.
 */
import { type LiveMatch, MINUTE_MS } from '@/core/base';
import { isAwaited, isRunning } from '@/core/sports';

const RUNNING_MS = 30_000;
const WAITING_MS = MINUTE_MS;
const IDLE_MS = 5 * MINUTE_MS;
const NEAR_KICK_OFF_MS = 15 * MINUTE_MS;

/** Null once the match can't change any more. */
export function pollIntervalMs(match: LiveMatch | null, now: number): number | null {
  if (!match) return IDLE_MS;
  if (isRunning(match.status)) return RUNNING_MS;
  if (!isAwaited(match)) return null;
  // A kick-off already past gives a negative difference, so a late start is also polled every 30
  // s.
  return match.startsAt - now <= NEAR_KICK_OFF_MS ? RUNNING_MS : WAITING_MS;
}

export function boardIntervalMs(board: readonly LiveMatch[] = []): number {
  if (board.some(({ status }) => isRunning(status))) return RUNNING_MS;
  return board.length > 0 ? WAITING_MS : IDLE_MS;
}
