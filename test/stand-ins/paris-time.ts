import { DAY_MS, HOUR_MS, MINUTE_MS } from '@/core/base';

const PARIS_HOUR = new Intl.DateTimeFormat('en-GB', { timeZone: 'Europe/Paris', hour: 'numeric' });
const offsets = new Map<number, number>();

/** The calendar day in Paris at that moment, counted from 1 January 1970. */
export function parisDay(time: number): number {
  const day = Math.floor(time / DAY_MS);
  return time >= parisTime(day + 1, '00:00') ? day + 1 : day;
}

/** The moment at which the clocks of Paris show "21:05" on that day. Summer time changes at midnight here. */
export function parisTime(day: number, clock: string): number {
  const minutes = Number(clock.slice(0, 2)) * 60 + Number(clock.slice(3));
  return day * DAY_MS + minutes * MINUTE_MS - offsetOn(day);
}

function offsetOn(day: number): number {
  const offset = offsets.get(day) ?? (Number(PARIS_HOUR.format(day * DAY_MS + 12 * HOUR_MS)) - 12) * HOUR_MS;
  offsets.set(day, offset);
  return offset;
}
