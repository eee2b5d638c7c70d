import { clamp, DAY_MS } from '@/core/base';

const PAST_MIDNIGHT_MS = 1000;

/** Until a second past the next local midnight. */
export function msUntilNextDay(now: number): number {
  const midnight = new Date(now).setHours(24, 0, 0, 0);
  return clamp(midnight - now + PAST_MIDNIGHT_MS, PAST_MIDNIGHT_MS, DAY_MS + PAST_MIDNIGHT_MS);
}
