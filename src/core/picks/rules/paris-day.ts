import { DAY_MS, HOUR_MS } from '@/core/base';

const MARCH = 2;
const OCTOBER = 9;

/** "2026-03-29". The game's day is the same for every player, wherever their phone is. */
export function parisDay(time: number): string {
  const year = new Date(time).getUTCFullYear();
  const isSummer = time >= clockChange(year, MARCH) && time < clockChange(year, OCTOBER);
  return new Date(time + (isSummer ? 2 : 1) * HOUR_MS).toISOString().slice(0, 10);
}

/** 01:00 UTC on the month's last Sunday. */
function clockChange(year: number, monthIndex: number): number {
  const lastDay = new Date(Date.UTC(year, monthIndex + 1, 0, 1));
  return lastDay.getTime() - lastDay.getUTCDay() * DAY_MS;
}
