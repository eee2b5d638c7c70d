import { fold, wholeWords } from '@/core/base';
import type { Scan } from './scan';
import { GENRE_RULES } from './word-tables';

// From the last: "comédie musicale" comes after "comédie", and is to be tried before it.
const ANY_GENRE = GENRE_RULES.map(({ pattern }) => pattern.source)
  .reverse()
  .join('|');
const GENRES = `(?: (?:${ANY_GENRE}))+`;
/** "D’horreur", "de la science-fiction", "un film policier". */
const GENRE_PHRASE = `(?: (?:de la|de l|d une?|d[eu]?|des|une?|l[ae]?|les))?(?: (?:films?|series?)(?: de?)?)?${GENRES}`;
/** "Mais pas", "je n’aime pas", "pas envie de voir". Unlike "pourquoi pas" and "t’as pas", which ask for something. */
const REFUSAL = [
  '(?:\\b(?:mais|surtout|j (?:ai|aime)|ne? \\w+) )*',
  '(?<!\\b(?:pourquoi(?: ne)?|sais|as|avez|aurais|auriez) )',
  '\\b(?:pas|sans|ni)(?: (?:envie(?: de?)?|voir|regarder))*',
].join('');
const REFUSED_GENRES = new RegExp(
  `${REFUSAL}${GENRE_PHRASE}(?: ou${GENRE_PHRASE}|(?: et)? de?${GENRES})*`,
  'g',
);
/** In a question, a mere "pas" is polite: "il n’y aurait pas un western ?" */
const REFUSED_IN_QUESTION = /^(?:mais|surtout|sans|ni)\b/;
// "Pas d’horreur, un western" asks for one, but "pas d’horreur, de guerre ou de drame" goes on refusing, and so does
// "sans horreur, guerre ni drame".
const PAUSE = /[;:.!?]|,(?! (?:d(?:e |['’])|[\p{L}-]+ ni ))/u;

/** Takes the genres behind "pas", "sans" and "ni", which are neither asked for nor compared by meaning. */
export function takeRefusedGenres(scan: Scan, raw: string): void {
  const found = raw.split(PAUSE).flatMap((clause) => fold(clause).match(REFUSED_GENRES) ?? []);
  const refused = raw.includes('?') ? found.filter((words) => REFUSED_IN_QUESTION.test(words)) : found;
  for (const words of refused) scan.takeAll(wholeWords(words));
}
