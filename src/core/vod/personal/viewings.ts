import { parseEpisodeId } from '@/core/base';
import type { ProgressType, Store, VodKind, WatchHistoryRow } from '@/core/store';
import type { WorkRef } from '@/core/vod/work';
import { readOn } from './read-on';

/** A row of the watch history, described by the film or series it belongs to. */
export type Viewing = { workId: string; watchedAt: number } & (
  | { kind: 'movie' }
  | { kind: 'series'; season: number; episode: number }
);

/** The latest `limit` films and the latest `limit` episodes of this library, merged with the newest first. */
export async function readViewings(store: Store, limit: number): Promise<Viewing[]> {
  const lists = await Promise.all([
    latestViewings(store, 'movie', limit),
    latestViewings(store, 'series-episode', limit),
  ]);
  return lists.flat().sort((a, b) => b.watchedAt - a.watchedAt);
}

/** The newest first, without titles that this library lacks. */
export function latestViewings(store: Store, type: ProgressType, limit: number): Promise<Viewing[]> {
  const readFirst = (count: number) => store.history.recent(type, count);
  return readOn(limit, readFirst, (rows) => inLibrary(store, viewingsOf(rows)));
}

/** Other devices may have watched titles that this library lacks. */
export async function inLibrary<Ref extends WorkRef>({ vod }: Store, refs: readonly Ref[]): Promise<Ref[]> {
  const idsOf = (kind: VodKind) => refs.filter((ref) => ref.kind === kind).map(({ workId }) => workId);
  const [films, series] = await Promise.all([
    vod.knownIds('movie', idsOf('movie')),
    vod.knownIds('series', idsOf('series')),
  ]);
  return refs.filter(({ kind, workId }) => (kind === 'movie' ? films : series).has(workId));
}

export function viewingsOf(rows: readonly WatchHistoryRow[]): Viewing[] {
  return rows.flatMap(({ itemType, itemId, watchedAt }): Viewing[] => {
    if (itemType === 'movie') return [{ kind: 'movie', workId: itemId, watchedAt }];
    const ref = parseEpisodeId(itemId);
    return ref
      ? [{ kind: 'series', workId: ref.seriesId, season: ref.season, episode: ref.episode, watchedAt }]
      : [];
  });
}
