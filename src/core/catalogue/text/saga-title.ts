import { fold } from '@/core/base';
import { ARTICLES, NUMBER_WORDS, ORDINAL_WORDS, PART_WORDS, ROMAN_NUMERALS, SAGA_WORDS } from './saga-tables';

export type SagaTitle = {
  /** The words of the first segment, then of the first two, and so on. */
  heads: string[];
  /** The last head, or an empty text. */
  base: string;
  part: number | null;
};

const MAX_PART = 30;
// Each head repeats the one before, and two titles are compared head by head.
const MAX_HEADS = 8;
const MIN_KEY_LENGTH = 3;
const BRACKETED_YEAR = /[([]\s*(?:19|20)\d\d\s*[)\]]/g;
const SEGMENT_BREAK = /[:–—]|\s-\s/;
const SMALL_NUMBER = /^\d\d?$/;
const DIGITS_ONLY = /^\d+$/;

export function sagaParts(title: string): SagaTitle {
  const heads: string[] = [];
  let base = '';
  let part: number | null = null;
  for (const segment of title.replace(BRACKETED_YEAR, ' ').split(SEGMENT_BREAK)) {
    const words = fold(segment)
      .split(' ')
      .filter((word) => word && !SAGA_WORDS.has(word));
    const ending = partEnding(words);
    part ??= ending?.part ?? null;
    const kept = words
      .slice(0, words.length - (ending?.wordCount ?? 0))
      .filter((word) => !ARTICLES.has(word));
    if (kept.length === 0) continue;
    base = base ? `${base} ${kept.join(' ')}` : kept.join(' ');
    if (heads.length === MAX_HEADS) heads.pop();
    heads.push(base);
  }
  return { heads, base, part };
}

/** The words under which the catalogue is searched for the other works of a title's saga. */
export function sagaTerms(title: string): string[] {
  const [head = ''] = sagaParts(title).heads;
  return isUsableSagaKey(head) ? head.split(' ') : [];
}

export function isUsableSagaKey(key: string): boolean {
  return key.length >= MIN_KEY_LENGTH && !DIGITS_ONLY.test(key);
}

function partEnding(words: readonly string[]): { part: number; wordCount: number } | null {
  if (words.length < 2) return null;
  const [beforeLast = '', last = ''] = words.slice(-2);
  const numeral = readNumeral(last);
  const afterPartWord = PART_WORDS.has(beforeLast) ? (numeral ?? NUMBER_WORDS.get(last)) : undefined;
  const beforePartWord = PART_WORDS.has(last) ? ORDINAL_WORDS.get(beforeLast) : undefined;
  const named = afterPartWord ?? beforePartWord;
  if (named) return { part: named, wordCount: 2 };
  return numeral ? { part: numeral, wordCount: 1 } : null;
}

function readNumeral(word: string): number | undefined {
  if (!SMALL_NUMBER.test(word)) return ROMAN_NUMERALS.get(word);
  const number = Number(word);
  return number >= 1 && number <= MAX_PART ? number : undefined;
}
