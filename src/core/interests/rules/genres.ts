/*
 * Keeps the table of genres and turns a typed word into its row. `findGenre` folds the text and
 * compares it with the aliases and the folded label of the rows, so "humour" and "Comédie" both
 * lead to "Comédie". The `adult` flag travels with the row, and callers use it to recognise adult
 * interests and categories.
 */
import { fold } from '@/core/base';

export type Genre = { label: string; aliases: readonly string[]; adult: boolean };

/**
 * Built while the module loads, which works because `genre` and `adultGenre` are hoisted function
 * declarations; as `const` arrows they would not exist yet.
 */
export const GENRES: readonly Genre[] = [
  genre('Comédie', 'comedie, comique, humour, comedy, comedies, sitcom, humoristique'),
  genre('Romance', 'romance, romantique, romantic, romantiques, film d amour, sentimental, sentimentale'),
  genre('Thriller', 'thriller, suspense'),
  genre('Action', 'action'),
  genre('Aventure', 'aventure, adventure, aventures'),
  genre('Horreur', 'horreur, epouvante, horror, terreur'),
  genre('Science-fiction', 'science fiction, sci fi, sf, anticipation'),
  genre('Fantastique', 'fantastique, fantasy'),
  genre('Drame', 'drame, drama, dramatique'),
  genre('Policier', 'policier, policiere, polar, crime, enquete'),
  genre('Documentaire', 'documentaire, documentaires, documentary, docu'),
  genre('Animation', 'animation, dessin anime, cartoon, animated'),
  genre('Famille', 'famille, family'),
  genre('Guerre', 'guerre, war'),
  genre('Western', 'western'),
  genre('Histoire', 'histoire, historique, history'),
  adultGenre(
    'Films +18',
    'films +18, film +18, +18, 18+, films 18, film adulte, films adultes, adulte, adultes, xxx, porno',
  ),
  adultGenre('Sensuel', 'sensuel, sensuelle, sensuels, sensuelles, films sensuels, film sensuel'),
  adultGenre('Érotique', 'erotique, erotiques, erotisme, films erotiques, film erotique'),
];

/** Words that mean adult content wherever they stand, unlike "adulte". */
export const ADULT_STRONG_TERMS: readonly string[] =
  '+18 18+ xxx porno erotique erotiques erotisme sensuel sensuelle sensuels sensuelles'.split(' ');

/**
 * The whole text must equal a name, and the first row that does wins. Aliases are compared as they
 * stand, so a new one must be written already folded, like "comedie".
 */
export function findGenre(text: string): Genre | null {
  const folded = fold(text);
  return GENRES.find(({ label, aliases }) => aliases.includes(folded) || fold(label) === folded) ?? null;
}

/**
 * Aliases are split on a comma and one space; without the space, two would merge into one.
 */
function genre(label: string, aliases: string): Genre {
  return { label, aliases: aliases.split(', '), adult: false };
}

function adultGenre(label: string, aliases: string): Genre {
  return { ...genre(label, aliases), adult: true };
}
