/*
 * Flattens a film or a series into the one card shape that the lists share. The short line under
 * the title is built differently for each kind: a film gives its running time or else a genre, a
 * series its number of episodes or else of seasons.
 */
import { counted, dottedLine, MINUTE_MS } from '@/core/base';
import { languageBadge } from '@/core/import';
import type { Movie, Series, VodItem, VodKind } from '@/core/store';
import { workOf } from './work';

/** The card of a film or a series in every list. */
export type Poster = {
  kind: VodKind;
  id: string;
  title: string;
  posterUrl: string | null;
  backdropUrl: string | null;
  /** "2019 · 104 min"; empty when nothing is known. */
  meta: string;
  badge: string | null;
  plot: string | null;
  year: number | null;
  genres: string[];
  variantCount: number;
};

export const DEFAULT_BADGE_ORDER: readonly string[] = ['fr'];

export function posterOf(item: VodItem, badgeOrder = DEFAULT_BADGE_ORDER): Poster {
  const { id, title, posterUrl, backdropUrl, plot, year, genres, variantCount, audioLanguages } =
    workOf(item);
  return {
    kind: item.kind,
    id,
    title,
    posterUrl,
    backdropUrl,
    meta: item.kind === 'movie' ? movieMeta(item.movie) : seriesMeta(item.series),
    badge: languageBadge(audioLanguages, badgeOrder),
    plot,
    year,
    genres,
    variantCount,
  };
}

export function postersOf(items: readonly VodItem[], badgeOrder = DEFAULT_BADGE_ORDER): Poster[] {
  // The order is passed explicitly: handing posterOf straight to map would give it the index as
  // badge order.
  return items.map((item) => posterOf(item, badgeOrder));
}

export function movieMeta({
  year,
  durationMs,
  genres,
}: Pick<Movie, 'year' | 'durationMs' | 'genres'>): string {
  // An unknown duration counts as 0, and one under half a minute rounds to 0. Both then show the
  // first genre in place of "0 min".
  const minutes = Math.round((durationMs ?? 0) / MINUTE_MS);
  return dottedLine(year, minutes >= 1 ? `${minutes} min` : genres[0]);
}

export function seriesMeta(series: Pick<Series, 'year' | 'seasonCount' | 'episodeCount'>): string {
  return dottedLine(series.year, lengthLabel(series));
}

function lengthLabel({
  episodeCount,
  seasonCount,
}: Pick<Series, 'episodeCount' | 'seasonCount'>): string | null {
  // A count of 0 is treated like an unknown one, so the seasons are tried next, and with neither
  // the label is null.
  if (episodeCount) return counted(episodeCount, 'épisode');
  return seasonCount ? counted(seasonCount, 'saison') : null;
}
