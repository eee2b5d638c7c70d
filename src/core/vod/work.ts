import type { Movie, Series, VodItem, VodKind } from '@/core/store';

export const VOD_KINDS: readonly VodKind[] = ['movie', 'series'];

export function workOf(item: VodItem): Movie | Series {
  return item.kind === 'movie' ? item.movie : item.series;
}

export function workIdOf(item: VodItem): string {
  return workOf(item).id;
}

export function seriesItem(series: Series): VodItem {
  return { kind: 'series', movie: null, series };
}
