import { spellOut } from '@/core/base';
import {
  allOf,
  anyOf,
  type Condition,
  condition,
  containsAllFolded,
  containsWhole,
  startsWith,
} from '@/core/store/conditions';
import { containsAllNumbered, withOtherNumerals } from '@/core/store/numerals';
import { WORK_TABLES } from './tables';
import type { VodKind } from './work';

const TITLE_WITHOUT_SPACES = `replace(f.title_key, ' ', '')`;
// Folding drops the "&" of "Astérix & Obélix", for which many type a word.
const AMPERSANDS = new Set(['et', 'and']);
const YEAR = /^(?:18|19|20)\d\d$/;

/**
 * Whether a facet row `f` holds every folded word, or its title begins with them once neither has spaces:
 * many type "spiderman" for "Spider-Man". Further on in a title, "tele" would be found in "Petit Éléphant".
 * Unless they count `asTyped`, a number may be written in another way, and a year at their end may be the work's own.
 */
export function holdsWords(words: readonly string[], asTyped = false): Condition {
  if (words.length === 0) return allOf();
  const needed = words.filter((word, index) => index === 0 || !AMPERSANDS.has(word));
  if (asTyped) return anyOf(containsAllFolded('f.search_text', needed), titleBeginsWith(words));
  return anyOf(containsAllNumbered('f.search_text', needed), titleBeginsWith(words), isOfYear(needed));
}

/** "Dune 2021": the year is stored apart from the title. Whole words, since "om 2026" doesn't ask for "Roman". */
function isOfYear(words: readonly string[]): Condition | false {
  if (!endsWithYear(words)) return false;
  const title = words.slice(0, -1);
  const inText = containsAllNumbered('f.search_text', title, { holds: containsWhole });
  return allOf(ofLastYear(words), anyOf(inText, isTitled(title)));
}

function endsWithYear(words: readonly string[]): boolean {
  return words.length > 1 && YEAR.test(words.at(-1) ?? '');
}

function ofLastYear(words: readonly string[]): Condition {
  return condition('f.year = ?', Number(words.at(-1)));
}

/** 0 for the title that was typed, 1 for one that begins with those words, 2 for one that only begins with their letters. */
export function titleDistance(words: readonly string[]): Condition {
  const begins = titleBeginsWith(words);
  const isOtherwise = isTitledOtherwise(words);
  const isTyped = isTitled(words);
  return condition(
    `CASE WHEN ${isOtherwise.sql} THEN 0 WHEN NOT ${begins.sql} THEN 3 WHEN ${isTyped.sql} THEN 0
       WHEN instr(f.title_key, ?) = 1 THEN 1 ELSE 2 END`,
    ...isOtherwise.params,
    ...begins.params,
    ...isTyped.params,
    `${words.map(spellOut).join(' ')} `,
  );
}

/** The nearest titles among those that begin with the words, without the adult ones. */
export function firstTitles(kind: VodKind, words: readonly string[], count: number): Condition {
  const begins = titleBeginsWith(words);
  const distance = titleDistance(words);
  // The inner query reads no more than the index of titles.
  return condition(
    `f.canonical_key IN (SELECT canonical_key FROM ${WORK_TABLES[kind]} WHERE rowid IN (
       SELECT f.rowid FROM ${WORK_TABLES[kind]} f WHERE f.adult = 0 AND ${begins.sql}
       ORDER BY ${distance.sql}, f.title_key LIMIT ?))`,
    ...begins.params,
    ...distance.params,
    count,
  );
}

function titleBeginsWith(words: readonly string[]): Condition {
  const typed = withoutSpaces(words);
  const [firstLetter = ''] = typed;
  const [, secondWord] = words;
  // Most titles fail at the first letter, which takes far less time than to remove their spaces.
  const sharesLetter = startsWith('f.title_key', firstLetter);
  const begins = condition(`instr(${TITLE_WITHOUT_SPACES}, ?) = 1`, typed);
  if (secondWord === undefined) return allOf(sharesLetter, begins);
  // "La mer" doesn't ask for "L’Américain", but "spider man" for "Spiderman".
  const startsWord = condition('instr(f.title_key, ?) > 0', ` ${spellOut(secondWord)}`);
  return allOf(sharesLetter, anyOf(allOf(startsWord, begins), isTitled(words)));
}

function isTitled(words: readonly string[]): Condition {
  return condition(`${TITLE_WITHOUT_SPACES} = ?`, withoutSpaces(words));
}

/** With its number or its year written otherwise: "Les trois frères" for "les 3 frères", "Dune" for "dune 2021". */
function isTitledOtherwise(words: readonly string[]): Condition {
  const title = words.slice(0, -1);
  return anyOf(
    ...withOtherNumerals(words).map(isTitled),
    endsWithYear(words) &&
      allOf(ofLastYear(words), anyOf(...[title, ...withOtherNumerals(title)].map(isTitled))),
  );
}

function withoutSpaces(words: readonly string[]): string {
  return words.map(spellOut).join('');
}
