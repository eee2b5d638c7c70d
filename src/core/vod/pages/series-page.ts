/*
 * Puts together a series page: the visibility check, a reload of the episodes if asked for, then
 * the series and the user's progress in it. The reload must end before the reads, or the page
 * would show the episodes stored before it. readSeriesProgress joins the offered episodes with the
 * playback records and seen marks by episode id, and hands the result to nextEpisode.
 */
import type { Series, Store } from '@/core/store';
import { isVisible } from '@/core/vod/filters';
import { isListed, WATCHLIST_KEY } from '@/core/vod/personal/id-lists';
import type { Poster } from '@/core/vod/poster';
import type { VodContext } from '@/core/vod/vod-deps';
import { readOfferedEpisodes } from './listed-episodes';
import { isFinished, resumeOf } from './resume-point';
import { episodesOf, type NextEpisode, nextEpisode, type Season, seasonsOf } from './seasons';
import { similarPosters } from './similar';

/** A series and where the user stands in it. */
export type SeriesProgress = { series: Series; seasons: Season[]; next: NextEpisode | null };

export type SeriesView = SeriesProgress & {
  favorite: boolean;
  watchlist: boolean;
  /** The reload failed, or found no episode. */
  episodesFailed: boolean;
  similar: Poster[];
};

export async function seriesPage(
  context: VodContext,
  id: string,
  refresh: boolean,
): Promise<SeriesView | null> {
  const { store } = context;
  if (!(await isVisible(context, 'series', id))) return null;
  // Without refresh the panels aren't asked at all, and this is false.
  const hasReloadFailed = refresh && !(await reloadEpisodes(context, id));
  const series = (await store.vod.get('series', id))?.series;
  if (!series) return null;

  const [progress, favorite, watchlist, similar] = await Promise.all([
    readSeriesProgress(store, series),
    store.favorites.has('series', id),
    isListed(store, WATCHLIST_KEY, id),
    similarPosters(context, 'series', series),
  ]);
  // An empty list counts as a failure only after a refresh; without one, the page has no seasons
  // and episodesFailed stays false.
  const episodesFailed = hasReloadFailed || (refresh && progress.seasons.length === 0);
  return { ...progress, favorite, watchlist, episodesFailed, similar };
}

/** Also corrects the series' stored counts when its episode list disagrees with them. */
export async function readSeriesProgress(store: Store, series: Series): Promise<SeriesProgress> {
  const listed = seasonsOf(series.id, await readOfferedEpisodes(store, series.id));
  const ids = episodesOf(listed).map(({ id }) => id);
  // Leaving here also skips the correction of the counts below, so a series with no stored
  // episodes keeps its counts rather than having them set to 0.
  if (ids.length === 0) return { series, seasons: [], next: null };

  const [records, marks] = await Promise.all([
    store.history.progressOf('series-episode', ids),
    store.seen.among(ids),
  ]);
  const recordsById = new Map(records.map((record) => [record.itemId, record]));
  const seasons = listed.map(({ number, episodes }) => ({
    number,
    episodes: episodes.map((episode) => {
      const record = recordsById.get(episode.id);
      // An episode marked as seen and then partly played again has both a resume point and seen
      // set.
      return { episode, resume: resumeOf(record), seen: marks.has(episode.id) || isFinished(record) };
    }),
  }));

  const seasonCount = seasons.length;
  const episodeCount = ids.length;
  // The counts are those of the offered episodes. If 20 are stored and 21 are now offered, 21 is
  // written; when both counts agree, reading the progress costs no write.
  if (series.seasonCount !== seasonCount || series.episodeCount !== episodeCount) {
    await store.vod.setEpisodeCounts(series.id, seasonCount, episodeCount);
  }
  // The series was read before that write, so the copy carries the corrected counts to the caller.
  return {
    series: { ...series, seasonCount, episodeCount },
    seasons,
    next: nextEpisode(seasons, records, marks),
  };
}

/** False when the panels could not be asked: the page then shows what is stored, and says so. */
async function reloadEpisodes(context: VodContext, seriesId: string): Promise<boolean> {
  try {
    await context.loadEpisodes(seriesId);
    return true;
  } catch {
    return false;
  }
}
