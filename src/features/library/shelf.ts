/*
 * Filters a shelf of posters by kind and works out the chips that offer the choice, with their
 * counts.
 */
import type { VodKind } from '@/core/store';
import type { Poster } from '@/core/vod';

export type ShelfKind = VodKind | 'all';

export type KindChip = { id: ShelfKind; label: string; count: number };

/** There is something to choose only when the shelf holds both films and series. */
export function shelfKinds(items: readonly Poster[]): KindChip[] {
  const films = filterShelf(items, 'movie').length;
  // Zero films covers both an empty shelf and one of series alone; the second test covers films
  // alone.
  if (films === 0 || films === items.length) return [];
  return [
    { id: 'all', label: 'Tout', count: items.length },
    { id: 'movie', label: 'Films', count: films },
    { id: 'series', label: 'Séries', count: items.length - films },
  ];
}

/**
 * For 'all' the same array comes back, not a copy.
 */
export function filterShelf(items: readonly Poster[], kind: ShelfKind): readonly Poster[] {
  return kind === 'all' ? items : items.filter((item) => item.kind === kind);
}
