/*
 * Finds the series that still have episodes to watch. The episode history is read in growing
 * batches and reduced to viewings of visible series. Each distinct series then has its progress
 * read in turn, until enough of them turn out unfinished.
 */
import { uniqueBy } from '@/core/base';
import { visibleWorks } from '@/core/vod/filters';
import { episodesLeft, type NextEpisode } from '@/core/vod/pages/seasons';
import { readSeriesProgress } from '@/core/vod/pages/series-page';
import { type Poster, posterOf } from '@/core/vod/poster';
import type { VodContext } from '@/core/vod/vod-deps';
import { seriesItem } from '@/core/vod/work';
import { readOn } from './read-on';
import { viewingsOf } from './viewings';

export type SeriesToFinishItem = {
  poster: Poster;
  /** Episodes not seen yet: at least 1. */
  left: number;
  next: NextEpisode | null;
  watchedAt: number;
};

const VIEWINGS_PER_SERIES = 8;

/** The series begun and not finished, the most recently played first. */
export async function seriesToFinish(context: VodContext, limit: number): Promise<SeriesToFinishItem[]> {
  const { store } = context;
  const readFirst = (count: number) => store.history.recent('series-episode', count);
  // Many viewings may belong to one series, so 8 are wanted for each series asked for: a limit of
  // 5 aims at 40.
  const played = await readOn(limit * VIEWINGS_PER_SERIES, readFirst, async (rows) => {
    const viewings = viewingsOf(rows);
    const works = await visibleWorks(context, viewings);
    return viewings.flatMap(({ workId, watchedAt }) => {
      const stored = works.get(workId)?.series;
      return stored ? [{ stored, watchedAt }] : [];
    });
  });
  const items: SeriesToFinishItem[] = [];
  // The series are read one after the other, not in parallel, so that reading stops as soon as the
  // limit is reached.
  for (const { stored, watchedAt } of uniqueBy(played, (viewing) => viewing.stored.id)) {
    if (items.length >= limit) break;
    const { series, seasons, next } = await readSeriesProgress(store, stored);
    const left = episodesLeft(seasons);
    // A null count means the series has nothing to offer here. It is skipped without using up a
    // place.
    if (left !== null) items.push({ poster: posterOf(seriesItem(series)), left, next, watchedAt });
  }
  return items;
}
