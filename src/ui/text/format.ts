/*
 * Words counts and times in French. The current time is passed in, in milliseconds, not read from
 * the clock.
 */
import {
  capitalise,
  clamp,
  dayAndShortMonth,
  dayOf,
  groupDigits,
  hhmm,
  MINUTE_MS,
  weekdayName,
} from '@/core/base';

export { hhmm, plural, quoted } from '@/core/base';

export function formatCount(n: number): string {
  return groupDigits(n);
}

export function percent(n: number): `${number}%` {
  return `${n}%`;
}

/**
 * An empty or reversed span gives 0 and avoids a division by zero.
 */
export function progressOf(start: number, end: number, at: number): number {
  return end <= start ? 0 : clamp((at - start) / (end - start), 0, 1);
}

export function relativeTime(at: number | null, now: number): string {
  if (at === null) return 'jamais';
  // Exactly half a minute is still now, though it would round up.
  if (now - at <= MINUTE_MS / 2) return 'à l’instant';
  // Each unit is rounded from the one before, so 59.6 minutes count as 60 and read as 1 h.
  const minutes = Math.round((now - at) / MINUTE_MS);
  if (minutes < 60) return `il y a ${minutes} min`;
  const hours = Math.round(minutes / 60);
  if (hours < 24) return `il y a ${hours} h`;
  const days = Math.round(hours / 24);
  return days === 1 ? 'hier' : `il y a ${days} jours`;
}

export function whenLabel(at: number, now: number): string {
  return `${dayLabel(at, now)} · ${hhmm(at)}`;
}

/**
 * Later days also read as today. From seven days back, a weekday's name would be ambiguous, so the
 * date replaces it.
 */
function dayLabel(at: number, now: number): string {
  const days = dayOf(now) - dayOf(at);
  if (days <= 0) return 'Aujourd’hui';
  if (days === 1) return 'Hier';
  if (days < 7) return capitalise(weekdayName(at));
  return dayAndShortMonth(at);
}
