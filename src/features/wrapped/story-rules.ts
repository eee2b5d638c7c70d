/*
 * Turns the figures of a year into what the cards show: which cards appear, French phrases,
 * percentages and heat levels. The functions are pure and share only the constants below. Odd
 * input gives a fallback, such as null, 0 or an empty name, and doesn't throw.
 */
import { MONTH_NAMES } from '@/core/base';
import type { YearStory } from '@/core/rewards';

export type YearCardKind = 'intro' | 'channels' | 'titles' | 'genre' | 'evening' | 'matches' | 'personality';

/**
 * Index 0 is Monday, unlike `Date.getDay()`, where 0 is Sunday.
 */
export const DAY_NAMES = ['lundi', 'mardi', 'mercredi', 'jeudi', 'vendredi', 'samedi', 'dimanche'] as const;

const LAST_REFUSED_YEAR = 2000;
const TOP_HEAT_LEVEL = 4;
const MIN_BAR_PERCENT = 4;
const NAMED_HOURS = new Map([
  [0, 'minuit'],
  [12, 'midi'],
]);

/** The year that a link asks for; null when it names no valid year. */
export function askedYear(parameter: unknown): number | null {
  const year = Number(parameter);
  return Number.isInteger(year) && year > LAST_REFUSED_YEAR ? year : null;
}

export function storyCards(story: YearStory): YearCardKind[] {
  const cards: [YearCardKind, isPresent: boolean][] = [
    ['intro', true],
    ['channels', story.topChannels.length > 0],
    ['titles', story.topMovies.length > 0 || story.topSeries.length > 0],
    ['genre', story.favouriteGenre !== null],
    ['evening', story.peak !== null],
    ['matches', story.matches > 0],
    ['personality', true],
  ];
  // The order of the table is the order of the result. The first and last kinds are always
  // present, so the list is never empty.
  return cards.filter(([, isPresent]) => isPresent).map(([kind]) => kind);
}

export function peakPhrase({ weekday, hour }: NonNullable<YearStory['peak']>): string {
  return `le ${DAY_NAMES[weekday] ?? DAY_NAMES[0]} vers ${NAMED_HOURS.get(hour) ?? `${hour} h`}`;
}

/** A whole percentage. */
export function genreShare({
  favouriteGenre,
  totalMs,
}: Pick<YearStory, 'favouriteGenre' | 'totalMs'>): number {
  return favouriteGenre && totalMs > 0 ? Math.round((favouriteGenre.watchedMs / totalMs) * 100) : 0;
}

export function heatLevel(value: number, max: number): number {
  // Rounding up gives even the smallest positive value level 1: 10 of 100 is 0.4, hence 1. The cap
  // holds a value above `max` at 4.
  return value > 0 && max > 0 ? Math.min(TOP_HEAT_LEVEL, Math.ceil((value / max) * TOP_HEAT_LEVEL)) : 0;
}

export function barPercent(watchedMs: number, bestMs: number): number {
  // The minimum also applies to a time of 0 once `bestMs` is positive.
  return bestMs > 0 ? Math.max(MIN_BAR_PERCENT, (watchedMs / bestMs) * 100) : 0;
}

/** "mars" for "2026-03". */
export function monthName(month: string): string {
  return MONTH_NAMES[Number(month.split('-')[1]) - 1] ?? '';
}
