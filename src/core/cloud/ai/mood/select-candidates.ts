/*
 * Scores and filters the items for a mood, both for the AI's context and for the local picks.
 * Items of a wrong kind, an adult nature or an avoided genre drop out first; the rest are ordered
 * by fit, place in their list and a small jitter. The best are then taken with a cap on each kind,
 * so that one kind doesn't crowd out the others.
 */
import { clamp, fold, hashString, uniqueBy } from '@/core/base';
import { ADULT_GENRE } from '@/core/catalogue';
import { looksAdult } from '@/core/cloud/ai/safe-input';
import type { MoodItem } from './mood-items';
import type { Mood } from './moods';

const MOOD_CONTEXT_DEFAULT = 16;
export const MOOD_CONTEXT_MAX = 20;

const GENRE_POINTS = 3;
const KEYWORD_POINTS = 2;
/**
 * Small next to the 2 and 3 points for fit, so it mainly reorders items that score almost the
 * same.
 */
const JITTER_WEIGHT = 0.4;
const UNKNOWN_RANK = 0.5;
const KIND_SHARE = 0.6;

export type SelectOptions = {
  /** The same seed gives the same order. */
  seed: string;
  limit?: number;
  /** Also keeps what has nothing to do with the mood, as long as it doesn't clash with it. */
  relax?: boolean;
};

export function selectCandidates(mood: Mood, items: readonly MoodItem[], options: SelectOptions): MoodItem[] {
  const limit = clamp(options.limit ?? MOOD_CONTEXT_DEFAULT, 1, MOOD_CONTEXT_MAX);
  // Equal scores are ordered by key, so the result doesn't depend on the order in which the lists
  // loaded.
  const sorted = uniqueBy(items, ({ key }) => key)
    .filter(
      (item) => mood.kinds.includes(item.kind) && !isAdultEntry(item) && countGenres(item, mood.avoid) === 0,
    )
    .map((item) => ({ item, fit: relevance(mood, item) }))
    .filter(({ fit }) => fit > 0 || options.relax)
    .map(({ item, fit }) => {
      const rank = Number.isFinite(item.rank) ? item.rank : UNKNOWN_RANK;
      const jitter = hashString(`${options.seed}|${item.key}`) / 2 ** 32;
      // For a comedy with one matching genre at rank 0.25: 3 + 0.75 × 2 = 4.5, plus up to 0.4 of
      // jitter.
      return { item, score: fit + (1 - rank) * mood.rankWeight + jitter * JITTER_WEIGHT };
    })
    .sort((a, b) => b.score - a.score || (a.item.key < b.item.key ? -1 : 1))
    .map(({ item }) => item);
  // With a limit of 16, the first 10 of each kind go first. If the other kinds can't fill the
  // places left, more of the same kind do.
  const taken = new Set(spreadKinds(sorted, limit, Math.ceil(limit * KIND_SHARE)));
  // Goes back to score order, since the spread puts the items over the cap last.
  return sorted.filter((item) => taken.has(item));
}

/** Takes `limit` items: first those that keep their kind within `perKind`, then the others. */
export function spreadKinds(items: readonly MoodItem[], limit: number, perKind: number): MoodItem[] {
  const seen = { movie: 0, series: 0, channel: 0 };
  // For three films and then a channel, with limit 3 and perKind 2, this keeps two films and the
  // channel. The third film would return only if a place were free.
  const varied = items.filter(({ kind }) => seen[kind]++ < perKind);
  return [...new Set([...varied, ...items])].slice(0, limit);
}

function relevance(mood: Mood, item: MoodItem): number {
  const text = fold([item.title, item.plot ?? '', ...item.genres].join(' '));
  const hasKeyword = mood.keywords.some((keyword) => text.includes(fold(keyword)));
  return GENRE_POINTS * countGenres(item, mood.genres) + (hasKeyword ? KEYWORD_POINTS : 0);
}

/**
 * Checks the genre and also the words of the title, genres and plot, since a guide may not label
 * such a programme.
 */
export function isAdultEntry(item: MoodItem): boolean {
  return (
    countGenres(item, [ADULT_GENRE]) > 0 ||
    looksAdult([item.title, ...item.genres, item.plot ?? ''].join(' '))
  );
}

function countGenres(item: MoodItem, wanted: readonly string[]): number {
  const own = item.genres.map(fold);
  // Counts the wanted genres found, so a genre listed twice on an item counts once.
  return wanted.filter((genre) => own.includes(fold(genre))).length;
}
