/*
 * Loads the film shelf's two lists, the genre rails and the best-rated films, in separate
 * requests. One can be filled while the other is still empty. Both pass through useStable before
 * the empty fallback applies.
 */
import { SHELF_FILMS } from '@/core/home';
import type { GenreRail, Poster } from '@/core/vod';
import { useScreenData } from '@/state';
import { useStable } from '@/ui';
import { SHELF_GENRES } from './shelf-chips';

export type Shelf = { rails: readonly GenreRail[]; bestRated: readonly Poster[] };

/** A list that isn't there yet, or failed to load, counts as empty. */
export function useShelf(): Shelf {
  const rails = useScreenData(({ vod }) => vod.genreRails('movie', SHELF_GENRES, SHELF_FILMS), []).data;
  const bestRated = useScreenData(
    ({ vod }) => vod.list('movie', { sort: 'rating', limit: SHELF_FILMS }),
    [],
  ).data;
  return { rails: useStable(rails) ?? [], bestRated: useStable(bestRated) ?? [] };
}
