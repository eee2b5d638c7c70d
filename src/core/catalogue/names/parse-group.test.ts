/*
 * Checks how a group's title is split into a country prefix, folded words and an audio version,
 * with or without a separator after the country.
 */
import { expect, test } from 'vitest';
import { parseGroup } from './parse-group';

// "LA" alone is both the prefix and the words, while "XXX" is no country and stays among the
// words. "MULTI | Films VF" shows that audio in front wins over audio further on.
test.each([
  ['FRANCE', 'FRANCE', 'france', null],
  ['France Sports', 'FRANCE', 'sports', null],
  ['ESPAÑA DEPORTES', 'ESPAÑA', 'deportes', null],
  ['▎FR▎ CINÉMA', 'FR', 'cinema', null],
  ['|FR| CINÉMA ᴴᴰ', 'FR', 'cinema', null],
  ['FR: FILMS VOSTFR', 'FR', 'films', 'VOSTFR'],
  ['VOD - FR - FILMS', 'FR', 'vod films', null],
  ['XXX | ADULTES', undefined, 'xxx adultes', null],
  ['AU CINÉMA', undefined, 'au cinema', null],
  ['De Noël', undefined, 'de noel', null],
  ['VOD | EN FAMILLE', undefined, 'vod en famille', null],
  ['LA', 'LA', 'la', null],
  ['DE: KINO', 'DE', 'kino', null],
  ['DE-KINO', 'DE', 'kino', null],
  ['[NO] FILMER', 'NO', 'filmer', null],
  ['US MOVIES', 'US', 'movies', null],
  ['MULTI | Films VF', undefined, 'films', 'MULTI'],
])('%s has the prefix %s, the words "%s" and the audio %s', (title, prefix, words, audioVersion) => {
  const group = parseGroup(title);
  expect([group.prefix?.token, group.words, group.audioVersion]).toEqual([prefix, words, audioVersion]);
});
