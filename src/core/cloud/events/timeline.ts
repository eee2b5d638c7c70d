/*
 * Sorts the coming events into week, weekend, month and later, leaving out empty groups. The
 * groups share their borders, each start belonging to the later group, so no event is lost or
 * listed twice.
 */
import { DAY_MS } from '@/core/base';
import type { RankedEvent } from './rank-events';

const MONTH_MS = 30 * DAY_MS;
const WEEKEND_FIRST_HOUR = 18;
const DAYS_FROM_FRIDAY_TO_MONDAY = 3;

export type TimelineGroup = {
  id: 'week' | 'weekend' | 'month' | 'later';
  title: string;
  items: RankedEvent[];
};

/** The events to come, by start, in groups of local time. The weekend runs from Friday 18:00 to Monday. */
export function timeline(ranked: readonly RankedEvent[], now: number): TimelineGroup[] {
  // Sunday (0) gives 1, Friday (5) gives 3, and Monday gives 0, which becomes 7 to mean the next
  // one.
  const daysToMonday = (8 - new Date(now).getDay()) % 7 || 7;
  // On a Saturday this is 2 - 3 = -1, yesterday's Friday evening: the week group is then empty,
  // and the weekend already under way is shown.
  const weekendStart = localTime(now, daysToMonday - DAYS_FROM_FRIDAY_TO_MONDAY, WEEKEND_FIRST_HOUR);
  const weekendEnd = localTime(now, daysToMonday, 0);
  const upcoming = ranked
    .filter(({ event }) => event.startsAt >= now)
    .sort((a, b) => a.event.startsAt - b.event.startsAt);
  const between = (from: number, to = Number.POSITIVE_INFINITY) =>
    upcoming.filter(({ event }) => event.startsAt >= from && event.startsAt < to);
  const groups: TimelineGroup[] = [
    { id: 'week', title: 'Cette semaine', items: between(now, weekendStart) },
    { id: 'weekend', title: 'Ce week-end', items: between(weekendStart, weekendEnd) },
    { id: 'month', title: 'Ce mois-ci', items: between(weekendEnd, now + MONTH_MS) },
    { id: 'later', title: 'Plus tard', items: between(now + MONTH_MS) },
  ];
  return groups.filter(({ items }) => items.length > 0);
}

// By the calendar, not in milliseconds: clocks change during a weekend.
function localTime(now: number, daysAhead: number, hour: number): number {
  // `Date` carries a day beyond the month's end, or below 1, over into the neighbouring month.
  const today = new Date(now);
  return new Date(today.getFullYear(), today.getMonth(), today.getDate() + daysAhead, hour).getTime();
}
