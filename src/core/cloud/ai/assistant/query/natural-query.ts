import { systemClock, wholeWords } from '@/core/base';
import type { EmbeddingKind } from '@/core/store';
import { type DurationBounds, readDurations, readShortAndLong } from './durations';
import { takeRefusedGenres } from './refused-genres';
import { type QueryToken, Scan } from './scan';
import {
  EDGE_STOPWORDS,
  FAMILY_PATTERN,
  GENRE_RULES,
  type GenreConstraint,
  KIDS_PATTERN,
  LANGUAGE_WORDS,
  LEADS_TO_NAME,
  PHRASE_STOPWORDS,
  TITLE_STOPWORDS,
} from './word-tables';
import { readYears, type YearRange } from './years';

export type QueryConstraints = DurationBounds &
  YearRange & {
    /** In the order of mention, like the other lists. Empty: any kind. */
    kinds: EmbeddingKind[];
    genres: GenreConstraint[];
    audience: 'kids' | 'family' | null;
    /** Audio languages. */
    languages: string[];
  };

export type NaturalQuery = {
  raw: string;
  constraints: QueryConstraints;
  /** The words that no constraint consumed, as typed. */
  semanticText: string;
  /** The same words as short phrases, to quote back to the user. */
  keywords: string[];
  /** Of those, the people and things: neither a genre, nor an audience, nor "bon". */
  subjects: string[];
  /**
   * The words before those, such as "drôle" in "un film drôle avec Bourvil". They may name a work or a person too:
   * "Titanic avec DiCaprio", "une comédie Bourvil".
   */
  asides: string[];
  /** Whether one of the subjects follows "avec": they are people then, rather than what a work is about. */
  isForCast: boolean;
  hasConstraints: boolean;
  /** Whether the constraints say all of the wish: "un western des années 60", not "un western avec des trains". */
  isConstraintsOnly: boolean;
};

const KIND_PATTERNS = [
  { kind: 'movie', pattern: wholeWords('films?|long metrages?') },
  { kind: 'series', pattern: wholeWords('(?:mini )?series?|feuilletons?') },
  { kind: 'channel', pattern: wholeWords('chaines?|en direct') },
] as const;

const LANGUAGE = wholeWords(
  `(?:en version|en|version) (${[...LANGUAGE_WORDS.keys()].join('|')})|(?:en )?vf[fq]?`,
);

const FILLERS = [
  wholeWords(
    'en ce moment|ce (?:soir|week(?: ?end)?|matin|midi)|cet apres midi|cette nuit|aujourd hui|tout de suite|maintenant',
  ),
  wholeWords(
    'je? (?:voudrais|veux|souhaite|aimerais|cherche|recherche)(?: (?:voir|regarder|trouver|visionner))?',
  ),
  /\bj ai envie (?:de? )?(?:(?:voir|regarder) )?/,
  wholeWords('(?:propose|donne|trouve|montre|recommande|conseille) moi'),
  wholeWords('quelque chose'),
  wholeWords('un truc'),
  wholeWords('s il (?:te|vous) plait|svp|stp'),
  /^(?:bonjour|bonsoir|salut)\b|\bmerci(?=[ #]*$)/,
  wholeWords('a nouveau|de nouveau(?= (?:une?|des|les?|la)\\b)'),
];

const NEW_WORDS = 'derniers?|dernieres?|nouveaux?|nouvel|nouvelles?|nouveautes?';
const NEW = new RegExp(`(?<!\\bpas (?:trop |tres )?)\\b(?:${NEW_WORDS})\\b`);
const NEW_YEARS = 2;
// "Quelles sont les nouveautés de la semaine ?" names nobody, nor does "les dernières comédies françaises".
const BESIDE_NEW = new RegExp(
  `^(?:quel(?:le)?s?|sont|semaine|mois|moment|ajoutee?s?|\\d\\d?|(?:${[...LANGUAGE_WORDS.keys()].join('|')})s?)$`,
);

// "Un bon" and "le dernier" tell nothing of the work that is meant. As free text, "bon" would find "Jambon".
const PRAISE = wholeWords('bon(?:ne)?s?|meilleure?s?|sortie?s?', NEW_WORDS);

// "Un film drôle avec ma femme" tells who watches it, not who plays in it.
const COMPANY = /^avec (?:mon|ma|mes|notre|nos)$/;

/** Splits a French query into constraints and free text. */
export function parseNaturalQuery(
  raw: string,
  { currentYear = new Date(systemClock()).getFullYear() }: { currentYear?: number } = {},
): NaturalQuery {
  const scan = new Scan(raw);
  takeRefusedGenres(scan, raw);
  // The order decides who gets a word: "pas trop long" and "long métrage" go before "long".
  const statedDurations = readDurations(scan);
  const years = readYears(scan, currentYear);
  const kinds = readKinds(scan);
  const languages = readLanguages(scan);
  readFiller(scan);
  const durations = readShortAndLong(scan, statedDurations);
  const constraints = {
    kinds,
    ...durations,
    ...years,
    genres: readGenres(scan),
    audience: readAudience(scan),
    languages,
  };

  const unread = scan.tokens.filter(({ consumed }) => !consumed);
  const isForNew = scan.has(NEW);
  takeGenresAndPraise(scan);
  const subjects = unread.filter(({ consumed }) => !consumed);
  // "Le dernier Dupontel" may be some years old.
  const namesNobody = subjects.every((token) => saysNothing(token) || BESIDE_NEW.test(token.folded));
  if (isForNew && namesNobody && years.yearFrom === null && years.yearTo === null)
    constraints.yearFrom = currentYear - NEW_YEARS;

  const hasConstraints = Object.values(constraints).some((value) =>
    Array.isArray(value) ? value.length > 0 : value !== null,
  );
  const isConstraintsOnly = hasConstraints && subjects.every(saysNothing);
  const leftover = withoutEdgeStopwords(
    isConstraintsOnly ? unread.filter(({ folded }) => !PRAISE.test(folded)) : unread,
  );
  const named = firstNamed(scan, subjects) ?? (constraints.genres.length > 0 ? subjects.length : 0);
  return {
    raw,
    constraints,
    // "Un très long film" leaves "très", which many titles hold.
    semanticText: hasConstraints && leftover.every(saysNothing) ? '' : asTyped(leftover),
    keywords: phrasesOf(leftover),
    subjects: phrasesOf(subjects.slice(named)),
    asides: phrasesOf(subjects.slice(0, named)),
    isForCast: subjects.some(({ folded }) => folded === 'avec'),
    hasConstraints,
    isConstraintsOnly,
  };
}

function readKinds(scan: Scan): EmbeddingKind[] {
  return inOrderOfMention(KIND_PATTERNS, ({ pattern }) => scan.takeAll(pattern)[0]).map(({ kind }) => kind);
}

function readLanguages(scan: Scan): string[] {
  return [
    ...new Set(scan.takeAll(LANGUAGE).flatMap(([, word = 'francais']) => LANGUAGE_WORDS.get(word) ?? [])),
  ];
}

function readFiller(scan: Scan): void {
  for (const filler of FILLERS) scan.takeAll(filler);
}

/** Genre and audience words are not consumed: they also tell the embedding search what is meant. */
function readGenres(scan: Scan): GenreConstraint[] {
  return inOrderOfMention(GENRE_RULES, ({ pattern }) => scan.find(pattern)).map(({ label, matches }) => ({
    label,
    matches,
  }));
}

function readAudience(scan: Scan): QueryConstraints['audience'] {
  if (scan.has(KIDS_PATTERN)) return 'kids';
  return scan.has(FAMILY_PATTERN) ? 'family' : null;
}

/** What then remains are the people and things that were asked for. */
function takeGenresAndPraise(scan: Scan): void {
  const patterns = [...GENRE_RULES.map(({ pattern }) => pattern), KIDS_PATTERN, FAMILY_PATTERN, PRAISE];
  for (const match of patterns.flatMap((pattern) => scan.findAll(pattern))) scan.take(match);
}

/** "Avec", or else the first word that leads to a name, but not the "d’" of "un film d’action américain". */
function firstNamed({ tokens }: Scan, subjects: readonly QueryToken[]): number | null {
  const leading = subjects.filter((token, index) => {
    // "Un Chabrol de plus" names nobody there.
    if (!LEADS_TO_NAME.has(token.folded) || phrasesOf(subjects.slice(index)).length === 0) return false;
    const next = tokens[tokens.indexOf(token) + 1];
    return !next?.consumed && !COMPANY.test(`${token.folded} ${next?.folded}`);
  });
  const first = leading.find(({ folded }) => folded === 'avec') ?? leading[0];
  return first ? subjects.indexOf(first) : null;
}

function saysNothing({ folded }: QueryToken): boolean {
  return PHRASE_STOPWORDS.has(folded) && !TITLE_STOPWORDS.has(folded);
}

function inOrderOfMention<Rule>(
  rules: readonly Rule[],
  firstMatchOf: (rule: Rule) => RegExpExecArray | null | undefined,
): Rule[] {
  return rules
    .map((rule) => ({ rule, position: firstMatchOf(rule)?.index ?? -1 }))
    .filter(({ position }) => position >= 0)
    .sort((a, b) => a.position - b.position)
    .map(({ rule }) => rule);
}

function withoutEdgeStopwords(tokens: readonly QueryToken[]): QueryToken[] {
  const isMeaningful = tokens.map(({ folded }) => !EDGE_STOPWORDS.has(folded));
  return tokens.slice(isMeaningful.indexOf(true), isMeaningful.lastIndexOf(true) + 1);
}

function phrasesOf(tokens: readonly QueryToken[]): string[] {
  const runs: QueryToken[][] = [[]];
  for (const token of tokens) {
    if (PHRASE_STOPWORDS.has(token.folded)) runs.push([]);
    else runs.at(-1)?.push(token);
  }
  return runs.filter((run) => run.length > 0).map((run) => asTyped(run).toLowerCase());
}

function asTyped(tokens: readonly QueryToken[]): string {
  return tokens
    .map(({ text }) => text)
    .join(' ')
    .replace(/(['’]) /g, '$1');
}
