/*
 * Small pure helpers that turn times, match states and news sources into the words and numbers the
 * salon shows.
 */
import { capitalise, type LiveMatch, MINUTE_MS, weekdayAndDate } from '@/core/base';
import type { NewsStory } from '@/core/cloud';

/** "Jeudi 17 décembre". */
export function dateLine(now: number): string {
  return capitalise(weekdayAndDate(now));
}

/**
 * Rounds to the nearest minute: 90 s gives 2, 29 s gives 0. An end in the past gives 0 too.
 */
export function minutesLeft(end: number, now: number): number {
  return Math.max(0, Math.round((end - now) / MINUTE_MS));
}

export function matchStatusText({
  status,
  clock,
  period,
}: Pick<LiveMatch, 'status' | 'clock' | 'period'>): string | null {
  if (status === 'halftime') return 'Mi-temps';
  // `||` lets an empty clock fall through to the period.
  return status === 'live' ? clock || period || 'En cours' : null;
}

export function sourceName({ sources }: Pick<NewsStory, 'sources'>): string {
  return sources[0]?.name ?? 'Actus';
}
