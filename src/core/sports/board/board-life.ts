import { clamp, HOUR_MS, type LiveMatch, MINUTE_MS } from '@/core/base';
import { isAwaited, isRunning } from '@/core/sports/match-state';

export const LIVE_TTL_MS = 30_000;
const UPCOMING_TTL_MS = 10 * MINUTE_MS;
const FINISHED_TTL_MS = HOUR_MS;

/** How long a board can be trusted: until something may happen on it. */
export function ttlForMatches(matches: readonly LiveMatch[], now: number): number {
  if (matches.some(({ status }) => isRunning(status))) return LIVE_TTL_MS;
  const kickoffs = matches.filter(isAwaited).map(({ startsAt }) => startsAt);
  if (kickoffs.length === 0) return FINISHED_TTL_MS;
  return clamp(Math.min(...kickoffs) - now, LIVE_TTL_MS, UPCOMING_TTL_MS);
}
