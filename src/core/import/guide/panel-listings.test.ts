/*
 * Checks how a panel's short guide becomes programmes: first whether titles are decoded or left
 * alone, which depends on all texts of the answer together, then how times are read, sorted and
 * filtered.
 */
import { expect, test } from 'vitest';
import { parseXtreamListings } from './panel-listings';

const base64 = (text: string) => Buffer.from(text).toString('base64');

test.each([
  ['encoded titles', [base64('Météo'), base64(' Man '), base64('Fin')], ['Météo', 'Man', 'Fin']],
  ['one plain title among what could be codes', ['TWFu', 'Le journal'], ['TWFu', 'Le journal']],
  ['a word that is no UTF-8 as a code', ['TWFu', 'News'], ['TWFu', 'News']],
  ['a word that decodes to control characters', ['TWFu', 'Film'], ['TWFu', 'Film']],
  ['a word that happens to decode', ['Kids', 'Kids'], ['Kids', 'Kids']],
  ['a badly converted apostrophe', [base64('L\u0092info')], ['L\u0092info']],
  ['one spoilt code', [base64('Le journal'), 'VOls6Q==', base64('Fin')], ['Le journal', 'VOls6Q==', 'Fin']],
  ['blank titles, plain or encoded', [' ', base64(' '), null, base64('A\nB')], ['A\nB']],
])('an answer with %s', (_, titles, expected) => {
  // Starts of 1, 2, 3 and so on keep the order and avoid duplicates, and the end of 9 lies after
  // them all, so only the title can drop a listing.
  const epg_listings = titles.map((title, index) => ({
    title,
    start_timestamp: index + 1,
    stop_timestamp: 9,
  }));
  expect(parseXtreamListings({ epg_listings }, 'g').map((program) => program.title)).toEqual(expected);
});

test('listings are sorted, and those without proper times dropped', () => {
  // Covers times as strings and numbers, and both names of the end field. "Same start" loses to
  // "Second", which comes before it.
  const epg_listings = [
    {
      title: 'Second',
      description: ' Suite du film ',
      start_timestamp: '1700003600',
      end_timestamp: 1700007200,
    },
    { title: 'Same start', start_timestamp: 1700003600, stop_timestamp: 1700009000 },
    { title: 'First', description: '', start_timestamp: 1700000000, stop_timestamp: '1700003600' },
    { title: 'No start', start_timestamp: 0, stop_timestamp: 5 },
    { title: 'No length', start_timestamp: 5, stop_timestamp: 5 },
    'noise',
  ];
  const common = { epgChannelId: 'g', category: null };
  expect(parseXtreamListings({ epg_listings }, 'g')).toEqual([
    { ...common, title: 'First', description: null, start: 1700000000_000, end: 1700003600_000 },
    { ...common, title: 'Second', description: 'Suite du film', start: 1700003600_000, end: 1700007200_000 },
  ]);
  // An answer without a list of listings gives no programmes instead of an error.
  expect(parseXtreamListings([], 'g')).toEqual([]);
});
