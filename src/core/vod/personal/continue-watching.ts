/*
 * Lists the films and episodes that were begun and not finished, and the series they belong to.
 * Progress records are read in growing batches until enough of them give an item: those seen since
 * are dropped first, then those whose work can't be shown. Episode titles need a further read per
 * item, so they are filled in last, and only for the callers that want them.
 */
import { parseEpisodeId, uniqueBy } from '@/core/base';
import {
  DONE_RATIO,
  type Movie,
  type PlaybackProgress,
  type Series,
  type Store,
  type VodKind,
} from '@/core/store';
import { visibleWorks } from '@/core/vod/filters';
import { readEpisodeVariants } from '@/core/vod/pages/listed-episodes';
import { type ResumePoint, resumeOf, withoutSeenSince } from '@/core/vod/pages/resume-point';
import { episodeLabel } from '@/core/vod/pages/seasons';
import { type Poster, posterOf } from '@/core/vod/poster';
import type { VodContext } from '@/core/vod/vod-deps';
import { seriesItem, workInProgress } from '@/core/vod/work';
import { readOn } from './read-on';

/**
 * An episode keeps its whole series, because its own title may stay null.
 */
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

/** Many episodes are left during their credits, and stay in progress. */
const EPISODES_PER_SERIES = 8;

/** Of one kind, or of both. */
export async function continueWatching(
  context: VodContext,
  limit: number,
  kind?: VodKind,
): Promise<ContinueWatchingItem[]> {
  const begun = await readItems(context, limit, kind);
  // Titles are looked up after the cut to the limit, so no read is spent on an item that isn't
  // returned.
  return Promise.all(begun.map((item) => withEpisodeTitle(context.store, item)));
}

export async function currentSeries(context: VodContext, limit: number): Promise<CurrentSeriesItem[]> {
  // Several episodes of one series can be in progress, so more are read than series wanted: for 5
  // series, up to 40 episodes.
  const items = await readItems(context, limit * EPISODES_PER_SERIES, 'series');
  const episodes = items.filter((item) => item.kind === 'episode');
  // One entry per series remains, cut to the limit after duplicates are gone. In the label, a
  // ratio of 0.354 reads "35 %".
  return uniqueBy(episodes, ({ series }) => series.id)
    .slice(0, limit)
    .map((item) => ({
      poster: posterOf(seriesItem(item.series)),
      label: `${episodeLabel(item)} · ${Math.round(item.resume.ratio * 100)} %`,
    }));
}

/** Without the titles of the episodes. */
function readItems(context: VodContext, limit: number, kind?: VodKind): Promise<ContinueWatchingItem[]> {
  // Without a kind the type stays undefined, and the history is asked for films and episodes
  // alike.
  const itemType = kind && (kind === 'movie' ? 'movie' : 'series-episode');
  const readFirst = (count: number) => context.store.history.inProgress(count, DONE_RATIO, itemType);
  return readOn(limit, readFirst, (records) => itemsOf(context, records));
}

async function itemsOf(
  context: VodContext,
  records: readonly PlaybackProgress[],
): Promise<ContinueWatchingItem[]> {
  const offered = await withoutSeenSince(context.store, records);
  // The works are fetched in one call for the whole batch, then matched to their records below.
  const works = await visibleWorks(
    context,
    offered.flatMap((record) => workInProgress(record) ?? []),
  );
  // Each record gives one item or none, in the order of the records. A missing work, a missing
  // resume point or an episode id that can't be parsed drops the record, and the caller reads on
  // to make up for it.
  return offered.flatMap((record): ContinueWatchingItem[] => {
    const work = works.get(workInProgress(record)?.workId ?? '');
    const resume = resumeOf(record);
    if (!work || !resume) return [];
    if (work.kind === 'movie') return [{ kind: 'movie', movie: work.movie, resume }];
    const ref = parseEpisodeId(record.itemId);
    if (!ref) return [];
    const { season, episode } = ref;
    return [{ kind: 'episode', series: work.series, season, episode, episodeTitle: null, resume }];
  });
}

async function withEpisodeTitle(store: Store, item: ContinueWatchingItem): Promise<ContinueWatchingItem> {
  if (item.kind === 'movie') return item;
  const variants = await readEpisodeVariants(store, item.series.id);
  // An episode may have several variants. The title comes from the first that matches, and is null
  // if that one has none, even when a later one does.
  const first = variants.find(({ season, episode }) => season === item.season && episode === item.episode);
  return { ...item, episodeTitle: first?.meta?.episodeTitle ?? null };
}
