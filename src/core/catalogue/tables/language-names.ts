/*
 * Maps language codes and names to a two-letter code, in a lookup built once at load. Matching is
 * exact and lower case, which is why "francais" and "français" are both listed.
 */
import { byWord } from './word-lists';

export const LANGUAGE_NAMES = byWord([
  ['fr', ['fr', 'fra', 'fre', 'french', 'francais', 'français']],
  ['en', ['en', 'eng', 'english', 'anglais']],
  ['es', ['es', 'spa', 'spanish', 'espanol']],
  ['de', ['de', 'deu', 'ger', 'german', 'deutsch']],
  ['it', ['it', 'ita', 'italian', 'italiano']],
  ['pt', ['pt', 'por', 'portuguese']],
  ['ar', ['ar', 'ara', 'arabic']],
  ['nl', ['nl', 'nld', 'dut', 'dutch']],
  ['tr', ['tr', 'tur', 'turkish']],
  ['ru', ['ru', 'rus', 'russian']],
  ['ko', ['ko', 'kor', 'korean']],
  ['ja', ['ja', 'jpn', 'japanese']],
  ['hi', ['hi', 'hin', 'hindi']],
]);
