/*
 * Lists the titles watched lately, each with its poster. History rows become viewings, and those
 * whose work can't be shown are dropped.
 */
import { visibleWorks } from '@/core/vod/filters';
import { type Poster, posterOf } from '@/core/vod/poster';
import type { VodContext } from '@/core/vod/vod-deps';
import { readOn } from './read-on';
import { type Viewing, viewingsOf } from './viewings';

/** An episode shows the poster of its series. */
export type VodHistoryEntry = { poster: Poster; watchedAt: number } & (
  | { kind: 'movie' }
  | { kind: 'episode'; season: number; episode: number }
);

export function watchHistory(context: VodContext, limit: number): Promise<VodHistoryEntry[]> {
  const { history } = context.store;
  const readFirst = (count: number) => history.recentTitles(count);
  // The limit counts entries, not rows. For 10 entries 20 rows are read, and if too few can be
  // shown, the first 80 are read afresh.
  return readOn(limit, readFirst, async (rows) => {
    const viewings = viewingsOf(rows);
    const works = await visibleWorks(context, viewings);
    return viewings.flatMap((viewing) => {
      const item = works.get(viewing.workId);
      return item ? entryOf(viewing, posterOf(item)) : [];
    });
  });
}

/**
 * Season and episode come from the viewing, since the poster is that of the whole series.
 */
function entryOf(viewing: Viewing, poster: Poster): VodHistoryEntry {
  const { watchedAt } = viewing;
  return viewing.kind === 'movie'
    ? { kind: 'movie', poster, watchedAt }
    : { kind: 'episode', season: viewing.season, episode: viewing.episode, poster, watchedAt };
}
