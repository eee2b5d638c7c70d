import type { VodKind, VodSort } from '@/core/store';
import { quoted } from '@/ui';

export type CatalogueFilter = {
  query: string;
  /** A two-letter audio language code. */
  language: string | null;
  genre: string | null;
  sort: VodSort;
  /** Shows the whole catalogue as a grid, even when nothing else narrows it. */
  all: boolean;
  adult: boolean;
  /** Only the titles whose audio language is still unknown. */
  toConfirm: boolean;
};

export type FilterParams = { q?: string; sort?: string; genre?: string };

export const NO_FILTER: Readonly<CatalogueFilter> = {
  query: '',
  language: null,
  genre: null,
  sort: 'recent',
  all: false,
  adult: false,
  toConfirm: false,
};

/** What "Tout" changes. The search, the language and the order stay. */
export const ALL_TITLES = { genre: null, all: false, adult: false, toConfirm: false } as const;

export const CATALOGUE_SORTS: readonly { id: VodSort; label: string }[] = [
  { id: 'recent', label: 'Ajouts' },
  { id: 'year', label: 'Année ↓' },
  { id: 'year-asc', label: 'Année ↑' },
  { id: 'rating', label: 'Note' },
  { id: 'title', label: 'A–Z' },
];

export function isFiltered(filter: CatalogueFilter): boolean {
  return filter.query.trim() !== '' || activeFilterCount(filter) > 0 || filter.all || filter.toConfirm;
}

export function activeFilterCount({ language, genre, sort, adult }: CatalogueFilter): number {
  return [language !== null, genre !== null, sort !== NO_FILTER.sort, adult].filter(Boolean).length;
}

/** Null when the parameters ask for nothing: the page then stays as it was left. An empty genre starts it anew. */
export function filterFromParams({ q, sort, genre }: FilterParams): CatalogueFilter | null {
  if (q) return { ...NO_FILTER, query: q };
  if (genre !== undefined) return genre ? { ...NO_FILTER, genre, all: true } : NO_FILTER;
  const known = CATALOGUE_SORTS.find(({ id }) => id === sort);
  return known ? { ...NO_FILTER, sort: known.id, all: true } : null;
}

/** What a narrowed grid says when it holds nothing. */
export function emptyFilterCopy(kind: VodKind, filter: CatalogueFilter): { title: string; text: string } {
  const { language, genre } = filter;
  const none = kind === 'movie' ? 'Aucun film' : 'Aucune série';
  const query = filter.query.trim();

  if (query) {
    const wider = language ? ', ou choisissez Vos langues' : genre ? ', ou choisissez Tout' : '';
    return { title: `${none} pour ${quoted(query)}`, text: `Essayez un autre titre${wider}.` };
  }
  if (filter.toConfirm) {
    const text =
      kind === 'movie' ? 'La langue de chaque film est connue.' : 'La langue de chaque série est connue.';
    return { title: `${none} à confirmer`, text };
  }
  if (filter.adult)
    return { title: `${none} adulte`, text: 'Les contenus adultes apparaissent ici une fois le code saisi.' };
  if (language) {
    return {
      title: `${genre ? `${none} ${genre}` : none} avec l’audio ${language.toUpperCase()} pour l’instant`,
      text: 'Les langues se lisent dans les fichiers au fil de l’examen. D’autres titres viendront.',
    };
  }
  return { title: `${none} dans ce genre`, text: 'Choisissez Tout pour revenir au catalogue.' };
}
