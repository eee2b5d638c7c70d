import { uniqueBy } from '@/core/base';
import { visibleWorks } from '@/core/vod/filters';
import { episodesLeft, type NextEpisode } from '@/core/vod/pages/seasons';
import { readSeriesProgress } from '@/core/vod/pages/series-page';
import { type Poster, posterOf } from '@/core/vod/poster';
import type { VodContext } from '@/core/vod/vod-deps';
import { seriesItem } from '@/core/vod/work';
import { readEpisodeViewings } from './viewings';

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
  const viewings = await readEpisodeViewings(store, limit * VIEWINGS_PER_SERIES);
  const works = await visibleWorks(context, viewings);
  const items: SeriesToFinishItem[] = [];
  for (const { workId, watchedAt } of uniqueBy(viewings, (viewing) => viewing.workId)) {
    if (items.length >= limit) break;
    const stored = works.get(workId)?.series;
    if (!stored) continue;
    const { series, seasons, next } = await readSeriesProgress(store, stored);
    const left = episodesLeft(seasons);
    if (left !== null) items.push({ poster: posterOf(seriesItem(series)), left, next, watchedAt });
  }
  return items;
}
