import { clamp, HOUR_MS, type LiveMatch, MINUTE_MS } from '@/core/base';
import { isRunning, LIVE_TTL_MS } from '@/core/sports';

const LONGEST_DELAY_MS = 6 * HOUR_MS;
const LATE_KICK_OFF_MS = 45 * MINUTE_MS;

/** Null when none of these matches is worth polling for. */
export function nextPollDelayMs(matches: readonly LiveMatch[], now: number): number | null {
  if (matches.some(({ status }) => isRunning(status))) return LIVE_TTL_MS;
  const waitsMs = matches
    .filter(({ status }) => status === 'upcoming')
    .map(({ startsAt }) => startsAt - now)
    .filter((waitMs) => waitMs > -LATE_KICK_OFF_MS);
  return waitsMs.length > 0 ? clamp(Math.min(...waitsMs), LIVE_TTL_MS, LONGEST_DELAY_MS) : null;
}
