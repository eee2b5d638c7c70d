import { HOUR_MS } from '@/core/base';
import type { GuideRange } from './guide-grid';

const EVENING_FROM_HOUR = 17;
const NIGHT_UNTIL_HOUR = 5;
const EVENING_AHEAD_MS = 3 * HOUR_MS;
const PRIME_TIME_HOUR = 20;
const PRIME_TIME_MS = 2.5 * HOUR_MS;

/** By day, tonight is prime time; once the evening has begun, it is the next hours. */
export function tonightWindow(now: number): GuideRange {
  const today = new Date(now);
  if (today.getHours() >= EVENING_FROM_HOUR) return { from: now, to: now + EVENING_AHEAD_MS };
  const from = today.setHours(PRIME_TIME_HOUR, 0, 0, 0);
  return { from, to: from + PRIME_TIME_MS };
}

/** Until 5:00. What has begun already is of tonight once the evening has come. */
export function isTonight(start: number, now: number): boolean {
  const isNight = new Date(now).getHours() < NIGHT_UNTIL_HOUR;
  const evening = new Date(now).setHours(isNight ? EVENING_FROM_HOUR - 24 : EVENING_FROM_HOUR, 0, 0, 0);
  const morning = new Date(evening).setHours(24 + NIGHT_UNTIL_HOUR, 0, 0, 0);
  return Math.max(start, now) >= evening && start < morning;
}
