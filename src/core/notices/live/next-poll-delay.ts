import { clamp, HOUR_MS, type LiveMatch, MINUTE_MS } from '@/core/base';
import { isAwaited, isRunning, LIVE_TTL_MS } from '@/core/sports';

const LONGEST_DELAY_MS = 6 * HOUR_MS;
const SCAN_RETRY_MS = MINUTE_MS;
export const LATE_KICK_OFF_MS = 45 * MINUTE_MS;
/** Storms have held matches up for two hours. */
const INTERRUPTION_MS = 4 * HOUR_MS;

/** Null when there is nothing to poll for: no match that may start or go on, and no pending scan of the board. */
export function nextPollDelayMs(
  matches: readonly LiveMatch[],
  isScanPending: boolean,
  now: number,
): number | null {
  if (matches.some(({ status }) => isRunning(status))) return LIVE_TTL_MS;
  const waitsMs = matches
    .filter(isAwaited)
    .filter(
      ({ status, startsAt }) => now - startsAt < (status === 'upcoming' ? LATE_KICK_OFF_MS : INTERRUPTION_MS),
    )
    .map(({ startsAt }) => startsAt - now);
  if (isScanPending) waitsMs.push(SCAN_RETRY_MS);
  return waitsMs.length > 0 ? clamp(Math.min(...waitsMs), LIVE_TTL_MS, LONGEST_DELAY_MS) : null;
}
