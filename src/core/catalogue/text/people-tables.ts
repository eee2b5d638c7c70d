import { wordSet } from '@/core/catalogue/tables/word-lists';

/** What panels write in front of a list of names, in any case, with or without accents. */
export const ROLE_LABELS = [
  'dir, director, directors, directed by',
  'réalisateur, réalisateurs, réalisatrice, réalisation, réalisé par, réalisée par, mise en scène',
  'cast, casting, starring, with, actor, actors',
  'avec, acteur, acteurs, actrice, actrices, interprète, interprètes',
].flatMap((labels) => labels.split(', '));

/** Folded. */
export const PLACEHOLDER_NAMES: ReadonlySet<string> = new Set([
  'n a',
  ...'na nan unknown inconnu inconnue null none undefined aucun aucune tba tbd various divers'.split(' '),
]);

/** Folded. The lower-case words that a name may hold without being a piece of a sentence. */
export const NAME_PARTICLES = wordSet(
  'de du des da das do dos di del della la le van von der den ter ten bin ben al el y e st',
);
