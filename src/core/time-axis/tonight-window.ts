import type { GuideRange } from './guide-grid';

const EVENING_FROM_HOUR = 17;
const EVENING_AHEAD_MS = 10_800_000;
const PRIME_TIME_HOUR = 20;
const PRIME_TIME_MS = 9_000_000;

/** By day, tonight is prime time; once the evening has begun, it is the next hours. */
export function tonightWindow(now: number): GuideRange {
  const today = new Date(now);
  if (today.getHours() >= EVENING_FROM_HOUR) return { from: now, to: now + EVENING_AHEAD_MS };
  const from = today.setHours(PRIME_TIME_HOUR, 0, 0, 0);
  return { from, to: from + PRIME_TIME_MS };
}
