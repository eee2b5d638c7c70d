import {
  clamp,
  DAY_MS,
  groupDigits,
  localMidnight,
  MINUTE_MS,
  NARROW_NO_BREAK_SPACE,
  twoDigits,
} from '@/core/base';

const WEEKDAYS = ['Dimanche', 'Lundi', 'Mardi', 'Mercredi', 'Jeudi', 'Vendredi', 'Samedi'];

export function formatCount(n: number): string {
  return groupDigits(n);
}

export function plural(n: number, one: string, many: string): string {
  return `${formatCount(n)} ${n > 1 ? many : one}`;
}

export function percent(n: number): `${number}%` {
  return `${n}%`;
}

export function quoted(text: string): string {
  return `«${NARROW_NO_BREAK_SPACE}${text}${NARROW_NO_BREAK_SPACE}»`;
}

export function progressOf(start: number, end: number, at: number): number {
  return end <= start ? 0 : clamp((at - start) / (end - start), 0, 1);
}

export function hhmm(at: number): string {
  const date = new Date(at);
  return `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
}

export function relativeTime(at: number | null, now: number): string {
  if (at === null) return 'jamais';
  // Exactly half a minute is still now, though it would round up.
  if (now - at <= MINUTE_MS / 2) return 'à l’instant';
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

function dayLabel(at: number, now: number): string {
  // Rounded, because the days on which the clocks change last 23 or 25 hours.
  const days = Math.round((localMidnight(now) - localMidnight(at)) / DAY_MS);
  if (days <= 0) return 'Aujourd’hui';
  if (days === 1) return 'Hier';
  const date = new Date(at);
  const weekday = days < 7 ? WEEKDAYS[date.getDay()] : undefined;
  return weekday ?? date.toLocaleDateString('fr-FR', { day: 'numeric', month: 'short' });
}
