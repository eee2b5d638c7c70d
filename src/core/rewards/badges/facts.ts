/*
 * Reduces watch totals, interests and a few ready-made counts to the flat numbers that badges are
 * measured against. The totals are rows tagged with a dimension such as slot, genre or movie;
 * `playsWhere` adds up the plays of matching rows, while `sumByKey` totals them per key.
 * `languageCandidates` serves an earlier step: it names the works whose languages the caller looks
 * up before passing the count to `buildFacts`.
 */
import { fold, sumBy, wholeWords } from '@/core/base';
import { parseSlotKey } from '@/core/rewards/wrapped/time-slots';
import type { Interest, WatchTotal } from '@/core/store';
import { bestStreak, currentStreak } from './watch-days';

/**
 * Exclusive: hours 0 to 4 count as late night.
 */
const LATE_NIGHT_END_HOUR = 5;
const POINTS_PER_INTEREST = 3;
const CANDIDATE_KINDS = ['channel', 'movie', 'series'] as const;

const HOCKEY_WORDS = wholeWords('hockey', 'nhl', 'lnh', 'khl', 'ligue magnus');
const FOOTBALL_WORDS = wholeWords(
  'foot',
  'football',
  'ligue 1',
  'ligue 2',
  'ligue des champions',
  'champions league',
  'premier league',
  'la liga',
  'liga',
  'serie a',
  'bundesliga',
  'europa league',
  'uefa',
  'coupe du monde',
  'psg',
  'paris saint germain',
  'olympique de marseille',
  'real madrid',
);

export const EMPTY_FACTS = {
  lateNightPlays: 0,
  hockeyScore: 0,
  footScore: 0,
  moviesWatched: 0,
  /** The most plays of one series. */
  bingeEpisodes: 0,
  languages: 0,
  adsBlocked: 0,
  favorites: 0,
  bestStreak: 0,
  currentStreak: 0,
};

/**
 * Derived from the empty value, so a field added there becomes required in `buildFacts` and
 * available to badges.
 */
export type RewardFacts = typeof EMPTY_FACTS;

export type FactsInput = {
  rows: readonly WatchTotal[];
  interests: readonly Interest[];
  favorites: number;
  /**
   * Day keys in any order; the streak functions put them in a set first.
   */
  days: readonly string[];
  adsBlocked: number;
  languages: number;
};

export type LanguageCandidate = { kind: (typeof CANDIDATE_KINDS)[number]; id: string };

export function buildFacts(input: FactsInput, now: number): RewardFacts {
  const { rows, days, languages, adsBlocked, favorites } = input;
  // One total per distinct key, so the number of positive totals is the number of different films,
  // and the largest is the most plays of a single series.
  const playsByKey = (dimension: string) => [...sumByKey(rows, dimension, 'plays').values()];
  return {
    lateNightPlays: playsWhere(rows, 'slot', isLateNight),
    hockeyScore: fanScore(input, HOCKEY_WORDS),
    footScore: fanScore(input, FOOTBALL_WORDS),
    moviesWatched: playsByKey('movie').filter((plays) => plays > 0).length,
    bingeEpisodes: Math.max(0, ...playsByKey('series')),
    languages,
    adsBlocked,
    favorites,
    bestStreak: bestStreak(days),
    currentStreak: currentStreak(days, now),
  };
}

/** The `count` most watched channels, then as many films, then as many series. */
export function languageCandidates(rows: readonly WatchTotal[], count: number): LanguageCandidate[] {
  // Totals are summed per key before sorting, so a work spread over several rows is ranked by its
  // whole watch time. Fewer than `count` entries come back when a kind has fewer keys.
  return CANDIDATE_KINDS.flatMap((kind) =>
    [...sumByKey(rows, kind, 'watchedMs')]
      .sort(([, aMs], [, bMs]) => bMs - aMs)
      .slice(0, count)
      .map(([id]) => ({ kind, id })),
  );
}

/**
 * An interest scores once however many of its words match, and adult ones are ignored. One hockey
 * interest plus 7 plays in hockey genres gives 3 + 7 = 10 points, enough for silver.
 */
function fanScore({ interests, rows }: FactsInput, sportWords: RegExp): number {
  const namesSport = (text: string) => sportWords.test(fold(text));
  const followed = interests.filter(
    ({ adult, label, terms }) => !adult && namesSport([label, ...terms].join(' ')),
  );
  return followed.length * POINTS_PER_INTEREST + playsWhere(rows, 'genre', namesSport);
}

function isLateNight(key: string): boolean {
  const slot = parseSlotKey(key);
  // A key that doesn't parse counts as not late.
  return slot !== null && slot.hour < LATE_NIGHT_END_HOUR;
}

function playsWhere(
  rows: readonly WatchTotal[],
  dimension: string,
  accepts: (key: string) => boolean,
): number {
  return sumBy(rows, (row) => (row.dimension === dimension && accepts(row.key) ? row.plays : 0));
}

function sumByKey(rows: readonly WatchTotal[], dimension: string, amount: 'plays' | 'watchedMs') {
  const sums = new Map<string, number>();
  for (const row of rows) {
    if (row.dimension === dimension) sums.set(row.key, (sums.get(row.key) ?? 0) + row[amount]);
  }
  return sums;
}
