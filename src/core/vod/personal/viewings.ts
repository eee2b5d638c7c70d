import { parseEpisodeId } from '@/core/base';
import type { Store } from '@/core/store';

/** A row of the watch history, described by the film or series it belongs to. */
export type Viewing = { workId: string; watchedAt: number } & (
  | { kind: 'movie' }
  | { kind: 'series'; season: number; episode: number }
);

/** The latest `limit` films and the latest `limit` episodes, merged with the newest first. */
export async function readViewings(store: Store, limit: number): Promise<Viewing[]> {
  const [films, episodes] = await Promise.all([
    store.history.recent('movie', limit),
    readEpisodeViewings(store, limit),
  ]);
  return films
    .map(({ itemId, watchedAt }): Viewing => ({ kind: 'movie', workId: itemId, watchedAt }))
    .concat(episodes)
    .sort((a, b) => b.watchedAt - a.watchedAt);
}

export async function readEpisodeViewings({ history }: Store, limit: number): Promise<Viewing[]> {
  return (await history.recent('series-episode', limit)).flatMap(({ itemId, watchedAt }): Viewing[] => {
    const ref = parseEpisodeId(itemId);
    return ref
      ? [{ kind: 'series', workId: ref.seriesId, season: ref.season, episode: ref.episode, watchedAt }]
      : [];
  });
}
