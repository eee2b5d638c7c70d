/*
 * Turns rows of the film and series tables into the objects that the rest of the app reads. Both
 * exported functions go through `toWork`, which decodes the JSON text columns and renames the
 * fields, and then add what is specific to the kind. Nothing is kept between calls.
 */
import type { AudioVersion } from '@/core/base';
import { parseTexts } from '@/core/store/columns';
import type { Series, VodItem, VodKind, Work } from './work';

/** A row of `movies` or of `series`. */
export type StoredWork = {
  id: string;
  title: string;
  year: number | null;
  poster_url: string | null;
  backdrop_url: string | null;
  plot: string | null;
  credits: string | null;
  directors_json: string;
  cast_json: string;
  language: string;
  audio_versions: string;
  audio_langs: string;
  genres_json: string;
  rating: number | null;
  added_at: number | null;
  variant_count: number;
  /**
   * A row of one kind can lack the columns of the other, so the readers turn `undefined` into
   * null.
   */
  duration_ms?: number | null;
  season_count?: number | null;
  episode_count?: number | null;
};

export function toVodItem(kind: VodKind, row: StoredWork): VodItem {
  return kind === 'movie'
    ? { kind, movie: { ...toWork(row), durationMs: row.duration_ms ?? null }, series: null }
    : { kind, movie: null, series: toSeries(row) };
}

export function toSeries(row: StoredWork): Series {
  return { ...toWork(row), seasonCount: row.season_count ?? null, episodeCount: row.episode_count ?? null };
}

function toWork(row: StoredWork): Work {
  // Blank names are dropped before the length test, so `[""]` counts as no director and the field
  // is left out.
  const directors = parseTexts(row.directors_json).filter(Boolean);
  const cast = parseTexts(row.cast_json).filter(Boolean);
  return {
    id: row.id,
    title: row.title,
    year: row.year,
    posterUrl: row.poster_url,
    backdropUrl: row.backdrop_url,
    plot: row.plot,
    credits: row.credits,
    ...(directors.length > 0 && { directors }),
    ...(cast.length > 0 && { cast }),
    language: row.language,
    audioVersions: parseTexts(row.audio_versions) as AudioVersion[],
    audioLanguages: parseTexts(row.audio_langs),
    genres: parseTexts(row.genres_json),
    rating: row.rating,
    addedAt: row.added_at,
    variantCount: row.variant_count,
  };
}
