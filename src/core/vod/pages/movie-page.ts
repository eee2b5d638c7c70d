/*
 * Gathers what a movie page shows into one view. The visibility check comes first, so a film that
 * is missing or behind the adult lock gives null before any other read starts. The other reads
 * don't depend on one another and run together, which also means that a single rejected one fails
 * the whole page.
 */
import type { Movie } from '@/core/store';
import { visibleWork } from '@/core/vod/filters';
import { isListed, WATCHLIST_KEY } from '@/core/vod/personal/id-lists';
import type { Poster } from '@/core/vod/poster';
import type { VodContext } from '@/core/vod/vod-deps';
import { type ResumePoint, resumeOf } from './resume-point';
import { similarPosters } from './similar';
import { readMovieVersions, readSourceNames, type VersionRow, versionRows } from './versions';

export type MovieView = {
  movie: Movie;
  /** Best first. */
  versions: VersionRow[];
  resume: ResumePoint | null;
  favorite: boolean;
  watchlist: boolean;
  seen: boolean;
  similar: Poster[];
};

export async function moviePage(context: VodContext, id: string): Promise<MovieView | null> {
  const { store } = context;
  // A film that the language preference hides from lists still opens here, as visibleWork sets
  // that preference aside.
  const movie = (await visibleWork(context, 'movie', id))?.movie;
  if (!movie) return null;

  const [preferences, versions, sourceNames, progress, favorite, watchlist, seen, similar] =
    await Promise.all([
      store.kv.preferences(),
      readMovieVersions(store, id),
      readSourceNames(store),
      store.history.progress('movie', id),
      store.favorites.has('movie', id),
      isListed(store, WATCHLIST_KEY, id),
      store.seen.has(id),
      similarPosters(context, 'movie', movie),
    ]);
  const { rows } = versionRows(versions, preferences.audioVersionOrder, sourceNames);
  return { movie, versions: rows, resume: resumeOf(progress), favorite, watchlist, seen, similar };
}
