import { router } from 'expo-router';
import type { Poster } from '@/core/vod';

/** Pushes the page of a film or a series, also over another title's. */
export function openVod({ kind, id }: Pick<Poster, 'kind' | 'id'>): void {
  router.navigate({ pathname: kind === 'movie' ? '/movie/[id]' : '/serie/[id]', params: { id } });
}
