/*
 * Checks the search from building the text to ranking: which tier a query reaches, which
 * categories it names and how ties are ordered. Expected scores are exact, so changing a tier
 * score or the popularity bonus breaks them.
 */
import { expect, test } from 'vitest';
import { parseQuery, rankResults } from './lexical-search';
import { buildSearchText } from './search-text';

/**
 * A popularity of 1000 earns a bonus of exactly 0, so scores show the bare tier unless a test
 * passes another rank.
 */
const channel = (name: string, popularity = 1000) => ({
  name,
  searchText: buildSearchText({ name, category: 'autres', altNames: ['La Chaîne Cryptée'] }),
  category: 'sport',
  popularity,
});

test('the search text holds each spelling once', () => {
  expect(buildSearchText({ name: 'Radio9', category: 'autres', altNames: ['RADIO 9', '***', 'R9'] })).toBe(
    'radio9 | radio 9 | r9 | autres',
  );
});

// "lachainecryptee" matches from the start of an alternative name, while "chainecryptee" begins in
// its middle and finds nothing.
test.each([
  ['tf 1', 'TF1', 'exact'],
  ['tf', 'TF1', 'prefix'],
  ['canal sport', 'Canal+ Sport 360', 'word-prefix'],
  ['port', 'Canal+ Sport', 'name'],
  ['cryptée', 'Canal+', 'alias'],
  ['lachainecryptee', 'Canal+', 'alias'],
  ['chainecryptee', 'Canal+', undefined],
  ['coeur', 'Bon Cœur TV', 'word-prefix'],
  ['foot', 'Eurosport 1', 'category'],
  ['zzz', 'TF1', undefined],
  [' ?! ', 'TF1', undefined],
])('"%s" finds %s as %s', (query, name, reason) => {
  expect(rankResults(parseQuery(query), [channel(name)])[0]?.reason).toBe(reason);
});

test('a query names categories as a whole and by its terms, each once', () => {
  expect(parseQuery('Dessins animés').categories).toEqual(['jeunesse']);
  expect(parseQuery('foot sport').categories).toEqual(['sport']);
});

// Rank 1 gives 5 - 1/200 = 4.995, hence 69.995 for a word prefix. Rank 5000 would go below zero
// and is held at 0, leaving the exact match at 100.
test('popularity orders within a tier, then the French alphabet', () => {
  const candidates = [
    channel('France TV'),
    channel('Éléphant TV'),
    channel('Zen TV', 1),
    channel('TV', 5000),
  ];
  expect(rankResults(parseQuery('tv'), candidates).map(({ item, score }) => [item.name, score])).toEqual([
    ['TV', 100],
    ['Zen TV', 69.995],
    ['Éléphant TV', 65],
    ['France TV', 65],
  ]);
});
