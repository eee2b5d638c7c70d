import { visibleWorks } from '@/core/vod/filters';
import { type Poster, posterOf } from '@/core/vod/poster';
import type { VodContext } from '@/core/vod/vod-deps';
import { readViewings } from './viewings';

/** An episode shows the poster of its series. */
export type VodHistoryEntry = { poster: Poster; watchedAt: number } & (
  | { kind: 'movie' }
  | { kind: 'episode'; season: number; episode: number }
);

export async function watchHistory(context: VodContext, limit: number): Promise<VodHistoryEntry[]> {
  const viewings = await readViewings(context.store, limit);
  const works = await visibleWorks(context, viewings);
  const entries: VodHistoryEntry[] = [];
  for (const viewing of viewings) {
    if (entries.length >= limit) break;
    const item = works.get(viewing.workId);
    if (!item) continue;
    const shared = { poster: posterOf(item), watchedAt: viewing.watchedAt };
    entries.push(
      viewing.kind === 'movie'
        ? { kind: 'movie', ...shared }
        : { kind: 'episode', season: viewing.season, episode: viewing.episode, ...shared },
    );
  }
  return entries;
}
