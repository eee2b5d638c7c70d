/*
 * Gives each work a score from four signals, each held between 0 and 1 and multiplied by its
 * weight, and sorts by it. Near-equal scores fall back to the addition date, then the title. The
 * time comes in as an argument, so one sort measures every work against the same moment.
 */
import { clamp, compareFrench, DAY_MS } from '@/core/base';

export type RankSignals = {
  addedAt: number | null;
  /** Out of 10. */
  rating: number | null;
  year: number | null;
  plays?: number;
  title?: string | null;
};

type RankWeights = { recency: number; rating: number; year: number; plays: number };

/**
 * They add up to 1, which keeps the score between 0 and 1 too.
 */
const DEFAULT_RANK_WEIGHTS: RankWeights = { recency: 0.55, rating: 0.3, year: 0.1, plays: 0.05 };
const RANK_HALF_LIFE_DAYS = 45;

const BASE_YEAR = 1970;
const TOP_RATING = 10;
const FULL_PLAY_COUNT = 5;
const SCORE_TOLERANCE = 1e-9;

/** Ranks works when no personal taste applies: recently added, well rated and recently released ones win. */
export function catalogueScore(signals: RankSignals, now: number, weights = DEFAULT_RANK_WEIGHTS): number {
  // A work added 45 days ago with nothing else known scores 0.55 × 0.5 = 0.275.
  return (
    weights.recency * recencySignal(signals.addedAt, now) +
    weights.rating * ratingSignal(signals.rating) +
    weights.year * yearSignal(signals.year, now) +
    weights.plays * clamp((signals.plays ?? 0) / FULL_PLAY_COUNT, 0, 1)
  );
}

function compareCatalogue(
  a: RankSignals,
  b: RankSignals,
  now: number,
  weights = DEFAULT_RANK_WEIGHTS,
): number {
  const lead = catalogueScore(b, now, weights) - catalogueScore(a, now, weights);
  // Sums of fractions can differ in their last digits; such a lead counts as a tie.
  if (Math.abs(lead) > SCORE_TOLERANCE) return lead;
  return compareNewest(a, b);
}

/** The newest first, then by title. */
export function compareNewest(a: RankSignals, b: RankSignals): number {
  // An unknown date counts as 0 and so comes last.
  return (b.addedAt ?? 0) - (a.addedAt ?? 0) || compareFrench(a.title ?? '', b.title ?? '');
}

export function byCatalogueScore<T extends RankSignals>(
  works: readonly T[],
  now: number,
  weights = DEFAULT_RANK_WEIGHTS,
): T[] {
  return [...works].sort((a, b) => compareCatalogue(a, b, now, weights));
}

function recencySignal(addedAt: number | null, now: number): number {
  // An unknown or zero date earns nothing, while a future one earns the full signal.
  return addedAt !== null && addedAt > 0 ? decay(now - addedAt, RANK_HALF_LIFE_DAYS) : 0;
}

function ratingSignal(rating: number | null): number {
  return clamp((rating ?? 0) / TOP_RATING, 0, 1);
}

function yearSignal(year: number | null, now: number): number {
  if (year === null) return 0;
  // At least 1, so a clock set to 1970 doesn't divide by zero. In 2026, a work of 1998 gets 28 /
  // 56 = 0.5.
  const span = Math.max(1, new Date(now).getUTCFullYear() - BASE_YEAR);
  return clamp((year - BASE_YEAR) / span, 0, 1);
}

/** What is left of a weight of 1 at that age. Something dated in the future keeps all of it. */
export function decay(ageMs: number, halfLifeDays: number): number {
  // With a half-life of 45 days, 90 days leave 0.25.
  return 0.5 ** (Math.max(0, ageMs / DAY_MS) / halfLifeDays);
}
