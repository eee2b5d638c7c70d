/*
 * Gives inbox entries their icon, their age in words and scores that stay on one line, and the
 * bell its label.
 */
import { counted, DAY_MS, HOUR_MS, MINUTE_MS } from '@/core/base';
import type { InboxKind } from '@/core/notices';
import type { IconName } from '@/ui';

/**
 * Typed as a full Record, so a new kind of entry does not compile without an icon.
 */
const ICONS: Record<InboxKind, IconName> = {
  goal: 'live',
  'red-card': 'alert',
  final: 'check',
  episode: 'series',
  envie: 'heart',
  news: 'globe',
};

export function inboxIcon(kind: InboxKind): IconName {
  return ICONS[kind];
}

/** A line may otherwise end after the dash of "2–1". */
export function withScoresUnbroken(text: string): string {
  return text.replace(/(?<=\d–)(?=\d)/g, '\u2060');
}

/**
 * Counts elapsed time, not calendar days: 30 hours reads "Hier" whatever the date. A negative age
 * falls in the first case.
 */
export function inboxWhen(at: number, now: number): string {
  const ageMs = now - at;
  if (ageMs < MINUTE_MS) return 'À l’instant';
  if (ageMs < HOUR_MS) return `Il y a ${Math.floor(ageMs / MINUTE_MS)} min`;
  if (ageMs < DAY_MS) return `Il y a ${Math.floor(ageMs / HOUR_MS)} h`;
  return ageMs < 2 * DAY_MS ? 'Hier' : `Il y a ${Math.floor(ageMs / DAY_MS)} jours`;
}

export function bellLabel(unread: number): string {
  return unread > 0 ? `Notifications, ${counted(unread, 'nouvelle')}` : 'Notifications';
}
