/*
 * Supplies the folded words for reading sagas and part numbers in titles: plain sets for words,
 * and maps from a numeral or ordinal to its number.
 */
import { wordSet } from '@/core/catalogue/tables/word-lists';

// Every word here is folded.

export const SAGA_WORDS = wordSet('saga collection trilogie trilogy integrale');

export const PART_WORDS = wordSet('partie part chapitre chapter volume vol episode tome opus');

export const ARTICLES = wordSet('le la les l un une des de du d et the a an of and');

/**
 * Starts at 2 because "i" is listed with the ambiguous number words below.
 */
export const ROMAN_NUMERALS = numbered({
  2: 'ii',
  3: 'iii',
  4: 'iv',
  5: 'v',
  6: 'vi',
  7: 'vii',
  8: 'viii',
  9: 'ix',
});

/** Too common to be read as numbers anywhere but after a part word. */
export const NUMBER_WORDS = numbered({
  1: 'i un une one',
  2: 'deux two',
  3: 'trois three',
  4: 'quatre four',
  5: 'cinq five',
});

export const ORDINAL_WORDS = numbered({
  1: 'premier premiere first 1er 1re',
  2: 'deuxieme second seconde 2e 2eme 2nd',
  3: 'troisieme third 3e 3eme',
  4: 'quatrieme fourth 4e',
});

/**
 * The tables above call this while the module loads, which works only because function
 * declarations are hoisted. Object keys are strings, hence the conversion back with Number.
 */
function numbered(wordsByNumber: Record<number, string>): ReadonlyMap<string, number> {
  return new Map(
    Object.entries(wordsByNumber).flatMap(([number, words]) =>
      words.split(' ').map((word) => [word, Number(number)] as const),
    ),
  );
}
