/*
 * Keeps a bounded list of watch days and measures runs of consecutive ones. Day keys are turned
 * into day numbers, so that neighbouring days differ by one across months and years.
 */
import { dayFromYmd, dayKey, dayOf } from '@/core/base';

export const MAX_DAYS = 400;

/** The same list when it already holds the day. */
export function addDay(days: readonly string[], time: number): readonly string[] {
  const day = dayKey(time);
  return days.includes(day) ? days : withDays(days, [day]);
}

export function withDays(days: readonly string[], added: readonly string[]): string[] {
  // Year-month-day keys with padded zeros sort by date as text, so the slice keeps the newest
  // days.
  return [...new Set([...days, ...added])].sort().slice(-MAX_DAYS);
}

export function bestStreak(days: readonly string[]): number {
  const watched = new Set(days.map(dayNumber));
  // Starting just from days without a successor walks each run once.
  const runEnds = [...watched].filter((day) => !watched.has(day + 1));
  return Math.max(0, ...runEnds.map((day) => runEndingOn(day, watched)));
}

/** A streak stays alive throughout the day after its last watch day. */
export function currentStreak(days: readonly string[], now: number): number {
  const watched = new Set(days.map(dayNumber));
  const today = dayOf(now);
  // If neither today nor yesterday was watched, the result is 0.
  return runEndingOn(watched.has(today) ? today : today - 1, watched);
}

function runEndingOn(lastDay: number, watched: ReadonlySet<number>): number {
  let length = 0;
  while (watched.has(lastDay - length)) length++;
  return length;
}

function dayNumber(key: string): number {
  const [year, month, day] = key.split('-').map(Number);
  // Unreadable or zero parts fall back to 1970, January and 1, so a damaged key still yields a
  // number.
  return dayFromYmd(year || 1970, month || 1, day || 1);
}
