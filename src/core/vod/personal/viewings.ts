import { parseEpisodeId } from '@/core/base';
import type { Store, WatchHistoryRow } from '@/core/store';

/** A row of the watch history, described by the film or series it belongs to. */
export type Viewing = { workId: string; watchedAt: number } & (
  | { kind: 'movie' }
  | { kind: 'series'; season: number; episode: number }
);

/** The latest `limit` films and the latest `limit` episodes, merged with the newest first. */
export async function readViewings({ history }: Store, limit: number): Promise<Viewing[]> {
  const lists = await Promise.all([history.recent('movie', limit), history.recent('series-episode', limit)]);
  return viewingsOf(lists.flat()).sort((a, b) => b.watchedAt - a.watchedAt);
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
