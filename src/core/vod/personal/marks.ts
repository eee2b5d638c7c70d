import { uniqueBy } from '@/core/base';
import type { FavoriteRow, PlaybackProgress, Store, VodKind } from '@/core/store';
import { visibleWorks } from '@/core/vod/filters';
import { isFinished, isSeenSince } from '@/core/vod/pages/resume-point';
import { type Poster, postersOf } from '@/core/vod/poster';
import type { VodContext } from '@/core/vod/vod-deps';
import { VOD_KINDS } from '@/core/vod/work';
import { readIdList, WATCHLIST_KEY } from './id-lists';

export type SavedList = 'favorites' | 'watchlist';

export function saveProgress(
  { store, now }: VodContext,
  { itemType, itemId, positionMs, durationMs }: Omit<PlaybackProgress, 'updatedAt'>,
): Promise<void> {
  return store.history.saveProgress({
    itemType,
    itemId,
    positionMs: Math.max(0, Math.round(positionMs)),
    durationMs: durationMs ? Math.round(durationMs) : null,
    updatedAt: now(),
  });
}

export async function markSeen(context: VodContext, ids: readonly string[], isSeen: boolean): Promise<void> {
  const { seen, history } = context.store;
  if (ids.length === 0) return;
  const played = await history.progressOf('series-episode', ids);
  if (isSeen) {
    // An episode begun again since its last mark would still be offered.
    const marks = await seen.among(ids);
    const begunSince = played.filter((record) => !isSeenSince(marks, record)).map(({ itemId }) => itemId);
    return seen.add(ids, timeOfMarks(context.now(), played, ids.length), begunSince);
  }

  await seen.remove(ids);
  // An episode played to its end would still count as seen.
  const finished = played.filter(isFinished);
  for (const record of finished) await saveProgress(context, { ...record, positionMs: 0 });
}

/** Returns whether the film is marked as seen now. */
export async function toggleSeenFilm({ store, now }: VodContext, id: string): Promise<boolean> {
  return store.seen.toggle(id, timeOfMarks(now(), await store.history.progressOf('movie', [id]), 1));
}

/**
 * The clock of the device that played a title may be ahead of this one. A mark older than the position would leave the
 * title among those to continue. Each of several marks is 1 ms older than the one before.
 */
function timeOfMarks(now: number, played: readonly PlaybackProgress[], count: number): number {
  return Math.max(now, ...played.map(({ updatedAt }) => updatedAt + count));
}

/** The newest first, without the works that are gone or hidden. */
export async function savedPosters(context: VodContext, list: SavedList): Promise<Poster[]> {
  const { store } = context;
  const refs =
    list === 'favorites'
      ? (await readFavorites(store))
          .sort((a, b) => b.createdAt - a.createdAt)
          .map(({ kind, itemId }) => ({ kind, workId: itemId }))
      : // The list doesn't tell films from series.
        (await readIdList(store, WATCHLIST_KEY)).flatMap((workId) =>
          VOD_KINDS.map((kind) => ({ kind, workId })),
        );
  const works = await visibleWorks(context, refs);
  return postersOf(uniqueBy(refs, ({ workId }) => workId).flatMap(({ workId }) => works.get(workId) ?? []));
}

/** Films, then series. */
export async function readFavorites({ favorites }: Store): Promise<(FavoriteRow & { kind: VodKind })[]> {
  const lists = VOD_KINDS.map(async (kind) => (await favorites.list(kind)).map((row) => ({ ...row, kind })));
  return (await Promise.all(lists)).flat();
}
