import { localHour, weekdayName } from '@/core/base';

const SLOT_HOURS = 1;
const SIMILAR_DAY_MATCH = 0.35;

/** "le samedi soir", in the device's time zone. */
export function slotPhrase(at: number): string {
  const hour = localHour(at);
  if (hour < 5) return 'la nuit';
  const moment = hour < 12 ? 'matin' : hour < 18 ? 'après-midi' : 'soir';
  return `le ${weekdayName(at)} ${moment}`;
}

/** How close two instants are in the weekly schedule, from 0 to 1. */
export function slotMatch(first: number, second: number): number {
  const a = new Date(first);
  const b = new Date(second);
  const apart = Math.abs(minuteOfDay(a) - minuteOfDay(b)) / 60;
  if (Math.min(apart, 24 - apart) > SLOT_HOURS) return 0;
  if (a.getDay() === b.getDay()) return 1;
  return isWeekend(a) === isWeekend(b) ? SIMILAR_DAY_MATCH : 0;
}

function minuteOfDay(date: Date): number {
  return date.getHours() * 60 + date.getMinutes();
}

function isWeekend(date: Date): boolean {
  return date.getDay() === 0 || date.getDay() === 6;
}
