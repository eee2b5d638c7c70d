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
/** What stands before a "pas" that asks for something. */
const ASKING = [
  // "Pourquoi pas", "t’as pas", "n’y a-t-il pas", "y a pas un".
  'pourquoi(?: ne)?|connais|sais|il|on|tu|vous|t?as|avez|y?a(?= pas une?\\b)',
  // "Il y aurait pas", "on pourrait pas", but not "elle aurait pas envie" and "je pourrais pas voir".
  't?aurais|auriez|y?aurait(?! pas envie)|(?<!\\bje (?:ne )?)(?:fe|pour)r(?:ai[st]|iez)',
  // "Tu me trouverais pas", "on se regarderait pas", "ça te dirait pas".
  '(?:tu|te|vous|on se?)(?: \\w{1,4}){0,2} \\w+r(?:ai[st]|iez)',
].join('|');
/** "Mais pas", "je n’aime pas", "pas envie de voir". */
const REFUSAL = [
  '(?:\\b(?:mais|surtout|j (?:ai|aime)|ne? \\w+) )*',
  `(?<!\\b(?:${ASKING}) )`,
  '\\b(?:pas|sans|ni)(?: (?:envie(?: de?)?|voir|regarder))*',
].join('');
const REFUSED_GENRES = new RegExp(
  `${REFUSAL}${GENRE_PHRASE}(?: ou${GENRE_PHRASE}|(?: et)? de?${GENRES})*`,
  'g',
);
/** In a question, a mere "pas" is polite: "il n’y aurait pas un western ?" */
const REFUSED_IN_QUESTION = /^(?:mais|surtout|sans|ni)\b/;
/** A comma before these doesn’t end the question: "y a pas de western, ce soir ?" */
const AFTERTHOUGHT = "(?:ce soir|par hasard|stp|svp|s['’]il (?:te|vous) pla[iî]t)\\s?\\?";
// "Pas d’horreur, un western" asks for one, but "pas d’horreur, de guerre ou de drame" goes on refusing, and so does
// "sans horreur, guerre ni drame".
const PAUSE = new RegExp(
  `(?<=[;:.…!?])(?!\\s?[;:.…!?])|(?<=,)(?! (?:d(?:e |['’])|[\\p{L}-]+ ni |${AFTERTHOUGHT}))`,
  'u',
);

/** Takes the genres behind "pas", "sans" and "ni", which are neither asked for nor compared by meaning. */
export function takeRefusedGenres(scan: Scan, raw: string): void {
  const clauses = raw.split(PAUSE);
  for (const [at, clause] of clauses.entries()) {
    const words = fold(clause);
    // "Un film, pas un drame ?" refuses all the same.
    const isContrast = words.startsWith('pas ') && /[,.…]$/.test(clauses[at - 1] ?? '');
    const isPolite = clause.includes('?') && !isContrast;
    for (const refused of words.match(REFUSED_GENRES) ?? [])
      if (!isPolite || REFUSED_IN_QUESTION.test(refused)) scan.takeAll(wholeWords(refused));
  }
}
