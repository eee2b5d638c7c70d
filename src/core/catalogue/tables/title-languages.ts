import { byWord } from './word-lists';

/** The words that, at the very end of a title, name its language. */
export const TITLE_LANGUAGES = byWord([
  ['de', ['GERMAN', 'DEUTSCH']],
  ['en', ['ENGLISH']],
  ['es', ['SPANISH', 'CASTELLANO']],
  ['it', ['ITALIAN', 'ITALIANO']],
  ['pt', ['PORTUGUESE']],
  ['nl', ['DUTCH']],
  ['tr', ['TURKISH']],
  ['ar', ['ARABIC']],
  ['ru', ['RUSSIAN']],
  ['pl', ['POLISH']],
  ['hi', ['HINDI']],
  ['ko', ['KOREAN']],
  ['ja', ['JAPANESE']],
]);
