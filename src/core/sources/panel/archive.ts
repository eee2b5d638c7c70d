/*
 * Reads how many days of past programmes a channel offers and builds the addresses for replaying
 * one of them. The live stream's locator supplies origin, user, password and id, while the window
 * supplies the start, written in the panel's own time, and the length in minutes.
 */
import { clamp, MINUTE_MS } from '@/core/base';
import { liveStreamOf } from '@/core/sources/locators/live-stream';
import type { Locator } from '@/core/sources/locators/locator';
import { type AnswerObject, numberOf } from './answer-values';

export const MAX_ARCHIVE_DAYS = 30;
const TIMESHIFT_TAIL_MINUTES = 5;

export type TimeshiftWindow = {
  start: number;
  end: number;
  /** The time zone in which the panel expects the start; positive east of Greenwich. */
  utcOffsetMinutes: number;
};

export function archiveDaysOf(item: AnswerObject): number {
  if (Math.trunc(numberOf(item.tv_archive) ?? 0) !== 1) return 0;
  // A negative duration becomes 0 days and one of 45 becomes 30; a missing or unreadable one
  // counts as 0.
  const days = Math.trunc(numberOf(item.tv_archive_duration) ?? 0);
  return clamp(days, 0, MAX_ARCHIVE_DAYS);
}

function timeshiftStart(start: number, utcOffsetMinutes: number): string {
  // `toISOString` prints UTC, so the instant is shifted first: 22:30 UTC on 1 May 2024 with an
  // offset of 120 gives "2024-05-02:00-30".
  const wallClock = new Date(start + utcOffsetMinutes * MINUTE_MS).toISOString();
  return `${wallClock.slice(0, 10)}:${wallClock.slice(11, 13)}-${wallClock.slice(14, 16)}`;
}

export function timeshiftDurationMinutes(start: number, end: number, tail = TIMESHIFT_TAIL_MINUTES): number {
  // A started minute counts in full before the tail is added: 90 seconds give 2 + 5 = 7.
  return Math.max(1, Math.ceil((end - start) / MINUTE_MS) + tail);
}

/** The addresses at which a panel may serve a past programme, in the order to try them. */
export function xtreamTimeshiftLocators(locator: Locator, window: TimeshiftWindow): Locator[] | null {
  // An empty or reversed window ends in null before the locator is even looked at.
  const stream = window.end > window.start ? liveStreamOf(locator) : null;
  if (!stream) return null;
  const { origin, user, password, id } = stream;
  const start = timeshiftStart(window.start, window.utcOffsetMinutes);
  const minutes = timeshiftDurationMinutes(window.start, window.end);
  const path = `${origin}/timeshift/${user}/${password}/${minutes}/${start}/${id}`;
  const query = `username=${user}&password=${password}&stream=${id}&start=${start}&duration=${minutes}`;
  return [`${path}.ts`, `${path}.m3u8`, `${origin}/streaming/timeshift.php?${query}`];
}
