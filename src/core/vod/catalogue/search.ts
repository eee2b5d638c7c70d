import { fold } from '@/core/base';
import type { EpisodeMatch } from '@/core/store';
import { viewerFilter } from '@/core/vod/filters';
import { type Poster, posterOf, postersOf } from '@/core/vod/poster';
import type { VodContext } from '@/core/vod/vod-deps';
import { seriesItem } from '@/core/vod/work';
import { candidateOf, itemsOf, type VodCandidate } from './candidate';
import { byCatalogueScore } from './catalogue-score';

export type EpisodeHit = Omit<EpisodeMatch, 'series'> & { series: Poster };

export type VodSearchResult = {
  movies: Poster[];
  series: Poster[];
  episodes: EpisodeHit[];
  /** All the matching works, listed or not. */
  totals: { movies: number; series: number };
};

export async function searchCatalogue(
  context: VodContext,
  query: string,
  limit: number,
): Promise<VodSearchResult> {
  const terms = searchTerms(query);
  if (terms.length === 0) return { movies: [], series: [], episodes: [], totals: { movies: 0, series: 0 } };

  const { vod } = context.store;
  const filter = await viewerFilter(context);
  const options = { terms, sort: 'title', limit } as const;
  const [movies, series, episodes, movieCount, seriesCount] = await Promise.all([
    vod.list('movie', filter, options),
    vod.list('series', filter, options),
    vod.searchEpisodes(terms, filter, limit),
    vod.count('movie', filter, terms),
    vod.count('series', filter, terms),
  ]);
  const now = context.now();
  return {
    movies: rankedPosters(movies.map(candidateOf), now),
    series: rankedPosters(series.map(candidateOf), now),
    episodes: episodes.map((match) => ({ ...match, series: posterOf(seriesItem(match.series)) })),
    totals: { movies: movieCount.items, series: seriesCount.items },
  };
}

export function searchTerms(query: string): string[] {
  return fold(query).split(' ').filter(Boolean);
}

export function rankedPosters(works: readonly VodCandidate[], now: number): Poster[] {
  return postersOf(itemsOf(byCatalogueScore(works, now)));
}
