/*
 * Sums up what was watched as weights by genre, language and decade, and measures other works
 * against them. buildTaste fills the maps from entries whose weight fades with age; affinity and
 * leadingGenres only read them. Weights are compared with the heaviest of their own map, so a long
 * history and a short one give affinities on the same scale.
 */
import { ADULT_GENRE } from '@/core/catalogue';
import type { Work } from '@/core/store';
import { decay } from '@/core/vod/catalogue/catalogue-score';

const TASTE_HALF_LIFE_DAYS = 60;

/**
 * They add up to 1, which keeps affinity from going above 1.
 */
const AFFINITY_WEIGHTS = { genre: 0.65, language: 0.2, decade: 0.15 };
const LEADING_GENRE_COUNT = 2;

/** Accumulated weights. The maps keep their keys in insertion order. */
export type Taste = {
  genres: Map<string, number>;
  languages: Map<string, number>;
  /**
   * Keyed by the first year of the decade: 1968 counts under 1960.
   */
  decades: Map<number, number>;
  total: number;
};

export type WorkTraits = Pick<Work, 'genres' | 'audioLanguages' | 'year'>;

export type TasteEntry = { work: WorkTraits; weight: number; at: number };

export function buildTaste(entries: readonly TasteEntry[], now: number): Taste {
  const taste: Taste = { genres: new Map(), languages: new Map(), decades: new Map(), total: 0 };
  for (const { work, weight, at } of entries) {
    const effective = weight * decay(now - at, TASTE_HALF_LIFE_DAYS);
    // Counted once for each entry, whereas a work with two genres adds its full weight to both.
    // The total is therefore not the sum of a map.
    taste.total += effective;
    addWeight(taste.genres, work.genres, effective);
    addWeight(taste.languages, work.audioLanguages, effective);
    addWeight(taste.decades, decadesOf(work), effective);
  }
  return taste;
}

export function tasteReason(taste: Taste): string | null {
  const genres = leadingGenres(taste);
  return genres.length > 0 ? `d’après vos goûts : ${genres.join(', ')}` : null;
}

/** The two heaviest, for showing. Never the adult genre, which would tell everyone what was watched. */
export function leadingGenres({ genres }: Taste): string[] {
  // The sort is stable, so genres of equal weight stay in the order in which the entries first
  // brought them.
  return [...genres]
    .filter(([genre]) => genre !== ADULT_GENRE)
    .sort(([, a], [, b]) => b - a)
    .slice(0, LEADING_GENRE_COUNT)
    .map(([genre]) => genre);
}

/** From 0 to 1: how close the work comes to what the user likes most. */
export function affinity(taste: Taste, work: WorkTraits): number {
  if (taste.total === 0) return 0;
  return (
    AFFINITY_WEIGHTS.genre * bestShare(taste.genres, work.genres) +
    AFFINITY_WEIGHTS.language * bestShare(taste.languages, work.audioLanguages) +
    AFFINITY_WEIGHTS.decade * bestShare(taste.decades, decadesOf(work))
  );
}

function bestShare<Key>(weights: ReadonlyMap<Key, number>, keys: readonly Key[]): number {
  // The leading 0 covers a work without keys, for which Math.max alone would give -Infinity.
  const best = Math.max(0, ...keys.map((key) => weights.get(key) ?? 0));
  // A best above 0 proves that the map is not empty. With weights of 0.5 and 1, the lighter key
  // gives 0.5.
  return best > 0 ? best / Math.max(...weights.values()) : 0;
}

function addWeight<Key>(weights: Map<Key, number>, keys: readonly Key[], weight: number): void {
  for (const key of keys) weights.set(key, (weights.get(key) ?? 0) + weight);
}

function decadesOf({ year }: WorkTraits): number[] {
  return year === null ? [] : [Math.floor(year / 10) * 10];
}
