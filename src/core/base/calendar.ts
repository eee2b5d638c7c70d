import { DAY_MS } from './time';
import { twoDigits } from './values';

export const MONTH_NAMES: readonly string[] =
  'janvier février mars avril mai juin juillet août septembre octobre novembre décembre'.split(' ');
const SHORT_MONTH_NAMES = 'janv. févr. mars avr. mai juin juil. août sept. oct. nov. déc.'.split(' ');
const WEEKDAY_NAMES = 'dimanche lundi mardi mercredi jeudi vendredi samedi'.split(' ');

/** `month` runs from 1 to 12. */
export type CalendarDate = { year: number; month: number; day: number };

/** "2026-03-09", in local time. Keys sort as their days do. */
export function dayKey(time: number): string {
  return `${monthKey(time)}-${twoDigits(new Date(time).getDate())}`;
}

/** "2026-03", in local time. */
export function monthKey(time: number): string {
  const date = new Date(time);
  return `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}`;
}

/** A day number counts whole days from 1 January 1970; it names a date, so clock changes don't move it. */
export function dayFromYmd(year: number, month: number, day: number): number {
  return Date.UTC(year, month - 1, day) / DAY_MS;
}

/** The day number of the local date. */
export function dayOf(time: Date | number): number {
  const date = new Date(time);
  return dayFromYmd(date.getFullYear(), date.getMonth() + 1, date.getDate());
}

export function fromDay(dayNumber: number): CalendarDate {
  const date = new Date(dayNumber * DAY_MS);
  return { year: date.getUTCFullYear(), month: date.getUTCMonth() + 1, day: date.getUTCDate() };
}

/** The local day of the week, in lower case. */
export function weekdayName(time: number): string {
  return WEEKDAY_NAMES[new Date(time).getDay()] ?? '';
}

/** From 0 to 23. */
export function localHour(time: number): number {
  return new Date(time).getHours();
}

/** "1er", "2": the local day of the month. Only the first takes an ordinal. */
export function dayOfMonth(time: number): string {
  const day = new Date(time).getDate();
  return day === 1 ? '1er' : `${day}`;
}

/** "9 mars", in local time. */
export function dayAndMonth(time: number): string {
  return `${dayOfMonth(time)} ${MONTH_NAMES[new Date(time).getMonth()]}`;
}

/** "9 janv.", in local time. */
export function dayAndShortMonth(time: number): string {
  return `${dayOfMonth(time)} ${SHORT_MONTH_NAMES[new Date(time).getMonth()]}`;
}

/** "lundi 9 mars", in local time. */
export function weekdayAndDate(time: number): string {
  return `${weekdayName(time)} ${dayAndMonth(time)}`;
}

/** "09:05", in local time. */
export function hhmm(time: number): string {
  const date = new Date(time);
  return `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
}
