/*
 * Maps a free-form category name to a chip with a label, an icon and colours. The table is built
 * once, when the module loads, each row passing through `chip`, which derives the translucent
 * `wash` from `tint`. `categoryChipFor` then folds the name and walks the table from the top.
 */
import { withoutDiacritics } from '@/core/base';
import type { IconName } from '@/ui/icons/glyphs';
import { parseColor, rgba } from './rgb';

export type CategoryChip = {
  id: string;
  label: string;
  icon: IconName;
  tint: string;
  wash: string;
  /** Lower-case, accent-free fragments that give the category away. */
  match: readonly string[];
};

/** The first chip that matches wins, so the order matters. */
export const CATEGORY_CHIPS: readonly CategoryChip[] = [
  chip('trending', 'Tendances', 'flame', '#FF8A4C', ['tendance', 'trending', 'populaire']),
  chip('action', 'Action', 'swords', '#FF6B6B', ['action']),
  chip('adventure', 'Aventure', 'compass', '#F2B84B', ['aventure', 'adventure']),
  chip('comedy', 'Comédie', 'laugh', '#FFD166', ['comedie', 'comedy', 'humour']),
  chip('drama', 'Drame', 'mask', '#C8A2FF', ['drame', 'drama']),
  chip('romance', 'Romance', 'heart', '#FF7EB6', ['romance', 'romantique', 'amour']),
  chip('animation', 'Animation', 'sparkles', '#7FD6FF', ['animation', 'anime', 'dessin']),
  chip('family', 'Famille', 'balloon', '#8BE38B', ['famille', 'family', 'enfant', 'jeunesse', 'kids']),
  chip('horror', 'Horreur', 'ghost', '#B7C0CC', ['horreur', 'horror', 'epouvante']),
  chip('thriller', 'Thriller', 'eye', '#7AA7FF', ['thriller', 'suspense', 'policier', 'crime']),
  chip('scifi', 'Science-fiction', 'rocket', '#64E0C8', ['science', 'sci-fi', 'scifi', 'fantas']),
  chip('documentary', 'Documentaire', 'reel', '#E6C79C', ['documentaire', 'documentary', 'docu']),
  chip('special', 'À la une', 'badge', '#FFE08A', ['special', 'a la une']),
];

export function categoryChipFor(name: string): CategoryChip | null {
  // Folded the way the fragments are written: `Comédie dramatique` becomes `comedie dramatique`,
  // which holds both `comedie` and `drama`, and comedy wins because its row is higher.
  const folded = withoutDiacritics(name.toLowerCase());
  return CATEGORY_CHIPS.find(({ match }) => match.some((fragment) => folded.includes(fragment))) ?? null;
}

/**
 * Has to stay a hoisted function, since the table above calls it while the module loads. A tint
 * that `parseColor` can't read throws right then.
 */
function chip(id: string, label: string, icon: IconName, tint: string, match: string[]): CategoryChip {
  return { id, label, icon, tint, wash: rgba(parseColor(tint), 0.3), match };
}
