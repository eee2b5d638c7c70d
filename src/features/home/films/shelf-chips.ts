/*
 * Turns genre rails into chips for the film shelf, with the trending chip first. Each chip takes
 * its look from the shared category chips, with neutral values for what they lack.
 */
import type { GenreRail } from '@/core/vod';
import { type CategoryChip, categoryChipFor, type IconName } from '@/ui';

export const SHELF_GENRES = 9;

type ChipLook = Pick<CategoryChip, 'icon' | 'tint' | 'wash'>;

export type ShelfChip = ChipLook & { id: string; label: string; genre: string | null };

export const TRENDING: ShelfChip = {
  id: 'trending',
  label: 'Tendances',
  genre: null,
  ...lookOf('tendances', 'flame'),
};

export function shelfChips(rails: readonly Pick<GenreRail, 'genre'>[]): ShelfChip[] {
  // The prefix keeps a genre's id apart from the fixed "trending" id, even if a genre had that
  // name.
  const genres = rails
    .slice(0, SHELF_GENRES)
    .map(({ genre }) => ({ id: `genre:${genre}`, label: genre, genre, ...lookOf(genre, 'reel') }));
  return [TRENDING, ...genres];
}

function lookOf(name: string, plainIcon: IconName): ChipLook {
  // Defaults fill each undefined field separately, so a category that sets only a tint keeps it.
  const {
    icon = plainIcon,
    tint = '#C9CED6',
    wash = 'rgba(201, 206, 214, 0.3)',
  } = categoryChipFor(name) ?? {};
  return { icon, tint, wash };
}
