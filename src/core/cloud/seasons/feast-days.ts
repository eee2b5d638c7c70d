import { dayFromYmd } from '@/core/base';

export const MONDAY = 1;
export const THURSDAY = 4;

export function daysBetween(from: number, to: number): number {
  return to - from;
}

/** The day number of the month's `rank`-th such weekday; weekdays count from 0 for Sunday. */
export function nthWeekday(year: number, month: number, weekday: number, rank: number): number {
  const first = dayFromYmd(year, month, 1);
  return first + ((weekday - weekdayOf(first) + 7) % 7) + 7 * (rank - 1);
}

/** The anonymous Gregorian computus, with its customary letters. */
export function easterSunday(year: number): number {
  const a = year % 19;
  const b = Math.floor(year / 100);
  const c = year % 100;
  const f = Math.floor((b + 8) / 25);
  const g = Math.floor((b - f + 1) / 3);
  const h = (19 * a + b - Math.floor(b / 4) - g + 15) % 30;
  const l = (32 + 2 * (b % 4) + 2 * Math.floor(c / 4) - h - (c % 4)) % 7;
  const m = Math.floor((a + 11 * h + 22 * l) / 451);
  return dayFromYmd(year, 3, 22 + h + l - 7 * m);
}

function weekdayOf(dayNumber: number): number {
  // Day 0 was a Thursday.
  return (((dayNumber + THURSDAY) % 7) + 7) % 7;
}
