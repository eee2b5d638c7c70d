/*
 * Helpers that treat films and series alike: they unwrap a `VodItem` to its work or id, wrap a
 * series, and trace saved progress back to its work.
 */
import { seriesIdOfEpisode } from '@/core/base';
import type { Movie, PlaybackProgress, Series, VodItem, VodKind } from '@/core/store';

export const VOD_KINDS: readonly VodKind[] = ['movie', 'series'];

export type WorkRef = { kind: VodKind; workId: string };

export function workOf(item: VodItem): Movie | Series {
  return item.kind === 'movie' ? item.movie : item.series;
}

export function workIdOf(item: VodItem): string {
  return workOf(item).id;
}

export function seriesItem(series: Series): VodItem {
  return { kind: 'series', movie: null, series };
}

/** The film, or the series of the episode. */
export function workInProgress({ itemType, itemId }: PlaybackProgress): WorkRef | null {
  if (itemType === 'movie') return { kind: 'movie', workId: itemId };
  // Any type but 'movie' is read as an episode, and an id that yields no series gives null.
  const workId = seriesIdOfEpisode(itemId);
  return workId === null ? null : { kind: 'series', workId };
}
