/*
 * Holds the fixed list of categories with their French labels and ranks, a side note for one of
 * them, and the words a search may use for each. The tables are joined by category id. The
 * synonyms are a `Record`, so the compiler demands a row for every id, whereas an id left out of
 * the list goes unnoticed. "autres" and "adultes" have no synonyms, so no search word leads to
 * them.
 */
import type { CategoryId } from '@/core/base';

/**
 * `label` is the text with its accents, while `id` is the unaccented key that the other tables
 * use.
 */
export type Category = { readonly id: CategoryId; readonly label: string; readonly order: number };

/**
 * `order` repeats the position in the list, from 1 to 15, so moving a row means renumbering the
 * ones after it.
 */
export const CATEGORIES: readonly Category[] = [
  { id: 'generalistes', label: 'Généralistes', order: 1 },
  { id: 'information', label: 'Information', order: 2 },
  { id: 'sport', label: 'Sport', order: 3 },
  { id: 'cinema', label: 'Cinéma', order: 4 },
  { id: 'series', label: 'Séries', order: 5 },
  { id: 'jeunesse', label: 'Jeunesse', order: 6 },
  { id: 'documentaires', label: 'Documentaires', order: 7 },
  { id: 'divertissement', label: 'Divertissement', order: 8 },
  { id: 'musique', label: 'Musique', order: 9 },
  { id: 'regions', label: 'Régions', order: 10 },
  { id: 'religion', label: 'Religion', order: 11 },
  { id: 'afrique', label: 'Afrique', order: 12 },
  { id: 'international', label: 'International', order: 13 },
  { id: 'autres', label: 'Autres', order: 14 },
  { id: 'adultes', label: 'Adultes', order: 15 },
];

/**
 * Keyed by plain strings, so any id can be looked up; all but "international" give undefined.
 */
export const CATEGORY_NOTES: ReadonlyMap<string, string> = new Map([['international', 'francophone']]);

/** The folded words by which a search names a category. */
export const CATEGORY_SYNONYMS: Readonly<Record<CategoryId, readonly string[]>> = {
  generalistes: ['generaliste', 'generalistes', 'tnt', 'nationale', 'nationales'],
  information: [
    'info',
    'infos',
    'information',
    'informations',
    'news',
    'actu',
    'actualite',
    'actualites',
    'journal',
  ],
  sport: ['sport', 'sports', 'foot', 'football', 'match'],
  cinema: ['cinema', 'cine', 'film', 'films', 'movie', 'movies'],
  series: ['serie', 'series', 'feuilleton'],
  jeunesse: ['enfant', 'enfants', 'jeunesse', 'kids', 'dessin anime', 'dessins animes', 'cartoon'],
  documentaires: ['documentaire', 'documentaires', 'docu', 'docus', 'reportage'],
  divertissement: ['divertissement', 'variete', 'varietes', 'jeux', 'telerealite'],
  musique: ['musique', 'music', 'clip', 'clips'],
  regions: ['region', 'regions', 'regional', 'regionale', 'locale'],
  religion: ['religion', 'religieux'],
  afrique: ['afrique', 'africain', 'africaine', 'africa'],
  international: ['international', 'etranger'],
  autres: [],
  adultes: [],
};
