import type { Poster } from '@/core/vod';

/** A film's card that knows nothing but its name, unless told more. */
export function poster(id: string, fields: Partial<Poster> = {}): Poster {
  return {
    kind: 'movie',
    id,
    title: id,
    posterUrl: null,
    backdropUrl: null,
    meta: '',
    badge: null,
    plot: null,
    year: null,
    genres: [],
    variantCount: 1,
    ...fields,
  };
}
