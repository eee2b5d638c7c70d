import { KEEP_UPPER, MINOR_WORDS, SHORT_WORDS } from '@/core/catalogue/tables/name-words';

const LOWER_CASE = /[a-z]/;
const DIGIT = /\d/;
const OUTSIDE_CORE = /\W/g;
const MAX_ACRONYM_LENGTH = 3;

/** Converts an all-capitals name to mixed case; a name in mixed case is trusted as it is. */
export function smartCase(text: string): string {
  return LOWER_CASE.test(text) ? text : text.split(' ').map(caseWord).join(' ');
}

function caseWord(word: string, position: number): string {
  const core = word.replace(OUTSIDE_CORE, '');
  const isMinor = MINOR_WORDS.has(core);
  if (isMinor && position > 0) return word.toLowerCase();
  const isAcronym = word.length <= MAX_ACRONYM_LENGTH && !isMinor && !SHORT_WORDS.has(core);
  if (isAcronym || KEEP_UPPER.has(core) || DIGIT.test(word)) return word;
  return word.charAt(0) + word.slice(1).toLowerCase();
}
