/*
 * Holds the French vocabulary by which a wish is read and compared with an item's genres. A genre
 * rule joins both sides: its pattern finds the genre in the query, and its fragments are looked
 * for in the genre names of the item. The patterns, fragments and stopwords are written in lower
 * case without accents, because they meet folded text.
 */
import { wholeWords } from '@/core/base';

/** `matches` are the fragments looked for in an item's folded genre names. */
export type GenreConstraint = { label: string; matches: readonly string[] };

/**
 * The order counts: the refusal pattern tries these rules from the last to the first, so a form
 * that begins with another rule's form has to come after it. Fragments may reach wider than the
 * label, as a wish for "policier" also accepts an item listed under "Crime". Spellings with a
 * space and with a hyphen are both listed, since a fragment has to occur literally.
 */
export const GENRE_RULES: readonly (GenreConstraint & { pattern: RegExp })[] = [
  genreRule('Thriller', 'thrillers?|suspenses?', ['thriller', 'suspense']),
  genreRule('Policier', 'policiers?|policieres?|polars?|enquetes?|detectives?', [
    'policier',
    'crime',
    'mystere',
    'polar',
  ]),
  genreRule('Comédie', 'comedies?|comiques?', ['comedie', 'humour']),
  genreRule('Horreur', 'horreurs?|epouvantes?|gore|horrifiques?', ['horreur', 'epouvante']),
  genreRule('Science-fiction', 'science fiction|sci ?fi|sf', [
    'science fiction',
    'science-fiction',
    'sci fi',
    'sci-fi',
  ]),
  genreRule('Fantastique', 'fantastiques?|(?:heroic )?fantasy', ['fantastique', 'fantasy']),
  genreRule('Action', 'actions?', ['action']),
  genreRule('Aventure', 'aventures?', ['aventure']),
  genreRule('Drame', 'drames?|dramatiques?', ['drame']),
  genreRule('Romance', 'romances?|romantiques?', ['romance', 'romantique']),
  genreRule('Animation', 'animations?|dessins? animes?|mangas?|cartoons?', [
    'animation',
    'dessin',
    'anime',
    'cartoon',
  ]),
  genreRule('Documentaire', 'documentaires?|docus?', ['documentaire']),
  genreRule('Guerre', 'guerres?', ['guerre', 'war']),
  genreRule('Western', 'westerns?', ['western']),
  genreRule('Historique', 'historiques?|peplums?', ['histoire', 'historique']),
  genreRule('Musical', 'musicals?|comedies? musicales?', ['musique', 'musical']),
  genreRule('Biopic', 'biopics?|biographies?|biographiques?', ['biograph', 'biopic']),
];

/**
 * Turned inside out from code to words into word to code, so that "francais" and "francaise" both
 * lead to "fr".
 */
export const LANGUAGE_WORDS: ReadonlyMap<string, string> = new Map(
  Object.entries({
    fr: ['francais', 'francaise'],
    en: ['anglais', 'anglaise'],
    es: ['espagnol', 'espagnole'],
    it: ['italien', 'italienne'],
    de: ['allemand', 'allemande'],
    ja: ['japonais', 'japonaise'],
    ko: ['coreen', 'coreenne'],
    pt: ['portugais', 'portugaise'],
    ar: ['arabe'],
    tr: ['turc', 'turque'],
  }).flatMap(([code, words]) => words.map((word) => [word, code] as const)),
);

/**
 * "Enfants" counts only after a word such as "pour" or "avec", so a title like "Les Enfants du
 * phare" is not taken for a wish about the audience.
 */
export const KIDS_PATTERN = wholeWords(
  '(?:pour|et|aux|avec|destines? aux?) (?:(?:les|mes|nos|des|tes|vos|tous les) )?(?:enfants?|petits|bambins?)' +
    '|jeunesse|kids?|tout petits?',
);

/**
 * "Famille" needs "en", "pour" or "avec" before it, while "familial" and its other forms are
 * enough by themselves.
 */
export const FAMILY_PATTERN = wholeWords(
  '(?:en|pour|avec) (?:(?:toute la|la|ma|notre|votre) )?famille|familiale?s?|familiaux',
);

/** Dropped from both ends of the free text. */
export const EDGE_STOPWORDS: ReadonlySet<string> = new Set(
  `un une des de du d l le la les au aux a en pour avec et ou qui que dans ce cet cette ces mon ma mes
   je tu on me te se y plus s j c n m t qu`.split(/\s+/),
);

/** Where the free text is cut into keywords. */
export const PHRASE_STOPWORDS: ReadonlySet<string> = new Set([
  ...EDGE_STOPWORDS,
  ...`tout toute tous toutes sur sans par ca cela quoi est ai as pas ne tres trop bien assez son sa ses
      leur leurs il elle ils elles nous vous entre mais chez vers sous comme`.split(/\s+/),
]);

/** What follows one of these is a person or a thing: "une comédie avec Bourvil", "un drame sur la mer". */
export const LEADS_TO_NAME: ReadonlySet<string> = new Set(
  'avec de du des d sur dans a au aux par ou chez'.split(' '),
);

/** Those that are whole titles too: "Ça", "Elle". */
export const TITLE_STOPWORDS: ReadonlySet<string> = new Set(['ca', 'elle', 'elles']);

/**
 * One of these among an item's genres rules it out for children and families, even beside
 * "Animation".
 */
export const GROWN_UP_GENRE_MATCHES: readonly string[] = [
  'horreur',
  'epouvante',
  'thriller',
  'crime',
  'policier',
  'guerre',
  'erotique',
  'adulte',
];

/** Unlike a cartoon, what is listed under one of these is surely meant for children or families. */
export const FAMILY_SHELF_MATCHES: readonly string[] = ['famil', 'enfant', 'jeunesse', 'kids'];

/**
 * Wider than the shelf list: a cartoon passes for a family too, as long as no grown-up genre
 * stands next to it.
 */
export const FAMILY_GENRE_MATCHES: readonly string[] = [
  ...FAMILY_SHELF_MATCHES,
  'animation',
  'dessin',
  'cartoon',
];

/**
 * Has to stay a function declaration, which is hoisted, because GENRE_RULES calls it further up
 * while the module loads.
 */
function genreRule(label: string, forms: string, matches: readonly string[]) {
  return { label, pattern: wholeWords(forms), matches };
}
