/*
 * Turns a title's raw rating, year, duration and genres into short French text, leaving out what
 * is unknown.
 */
import { dottedLine, MINUTE_MS } from '@/core/base';
import type { Movie } from '@/core/store';
import { formatDuration } from '@/core/vod';

const MAX_RATING = 10;
const MAX_GENRES = 3;
const RATING_LABEL = 'Note du fournisseur';

export function ratingCopy(rating: number | null): { badge: string; label: string; spoken: string } | null {
  // Zero counts as unrated, like null and NaN.
  if (rating === null || !Number.isFinite(rating) || rating <= 0) return null;
  // One decimal, capped at 10, with a decimal comma: 7.46 becomes 7,5, 8 stays 8 and 12.3 becomes
  // 10.
  const text = String(Math.min(MAX_RATING, Math.round(rating * 10) / 10)).replace('.', ',');
  return { badge: `★ ${text} /10`, label: RATING_LABEL, spoken: `${RATING_LABEL} : ${text} sur 10` };
}

/** "2021 · 2 h 35 · Science-fiction, Aventure, Drame" */
export function ficheFacts({
  year,
  durationMs,
  genres,
}: Pick<Movie, 'year' | 'durationMs' | 'genres'>): string {
  // A missing duration counts as 0, and 0 minutes is left out of the line.
  const minutes = Math.round((durationMs ?? 0) / MINUTE_MS);
  return dottedLine(year, minutes > 0 ? formatDuration(minutes) : null, genresLine(genres));
}

export function genresLine(genres: readonly string[]): string {
  return genres.slice(0, MAX_GENRES).join(', ');
}
