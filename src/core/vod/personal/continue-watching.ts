import { parseEpisodeId, uniqueBy } from '@/core/base';
import type { Movie, PlaybackProgress, Series, Store, VodItem } from '@/core/store';
import { visibleWorks } from '@/core/vod/filters';
import { DONE_RATIO, type ResumePoint, resumeOf, withoutSeenSince } from '@/core/vod/pages/resume-point';
import { episodeLabel, readEpisodeVariants } from '@/core/vod/pages/seasons';
import { type Poster, posterOf } from '@/core/vod/poster';
import type { VodContext } from '@/core/vod/vod-deps';
import { seriesItem, workInProgress } from '@/core/vod/work';
import { readOn } from './read-on';

export type ContinueWatchingItem =
  | { kind: 'movie'; movie: Movie; resume: ResumePoint }
  | {
      kind: 'episode';
      series: Series;
      season: number;
      episode: number;
      episodeTitle: string | null;
      resume: ResumePoint;
    };

/** `label` reads "S1 · É4 · 35 %". */
export type CurrentSeriesItem = { poster: Poster; label: string };

const EPISODES_PER_SERIES = 2;

export function continueWatching(context: VodContext, limit: number): Promise<ContinueWatchingItem[]> {
  const { store } = context;
  const readFirst = (count: number) => store.history.inProgress(count, DONE_RATIO);
  return readOn(limit, readFirst, async (records) => {
    const works = await visibleWorks(
      context,
      records.flatMap((record) => workInProgress(record) ?? []),
    );
    const shown = records.filter((record) => works.has(workInProgress(record)?.workId ?? ''));
    const items: ContinueWatchingItem[] = [];
    for (const record of await withoutSeenSince(store, shown)) {
      if (items.length >= limit) break;
      const item = await itemToContinue(store, works, record);
      if (item) items.push(item);
    }
    return items;
  });
}

export async function currentSeries(context: VodContext, limit: number): Promise<CurrentSeriesItem[]> {
  const items = await continueWatching(context, limit * EPISODES_PER_SERIES);
  const episodes = items.filter((item) => item.kind === 'episode');
  return uniqueBy(episodes, ({ series }) => series.id)
    .slice(0, limit)
    .map((item) => ({
      poster: posterOf(seriesItem(item.series)),
      label: `${episodeLabel(item)} · ${Math.round(item.resume.ratio * 100)} %`,
    }));
}

async function itemToContinue(
  store: Store,
  works: ReadonlyMap<string, VodItem>,
  record: PlaybackProgress,
): Promise<ContinueWatchingItem | null> {
  const resume = resumeOf(record);
  if (!resume) return null;
  if (record.itemType === 'movie') {
    const movie = works.get(record.itemId)?.movie;
    return movie ? { kind: 'movie', movie, resume } : null;
  }

  const ref = parseEpisodeId(record.itemId);
  const series = ref && works.get(ref.seriesId)?.series;
  if (!series) return null;
  const { season, episode } = ref;
  const variants = await readEpisodeVariants(store, series.id);
  const first = variants.find((variant) => variant.season === season && variant.episode === episode);
  return {
    kind: 'episode',
    series,
    season,
    episode,
    episodeTitle: first?.meta?.episodeTitle ?? null,
    resume,
  };
}
