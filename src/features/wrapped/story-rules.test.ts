/*
 * Checks the story's pure rules and the headline sizes with fixed inputs, mostly at the edges
 * where a rule changes its answer. Nothing is mocked and no state passes from one test to another.
 */
import { expect, test } from 'vitest';
import { headlineSize } from './cards/headline-size';
import { askedYear, barPercent, genreShare, heatLevel, monthName, peakPhrase } from './story-rules';

test('a link names a whole year after 2000, or none', () => {
  expect(askedYear('2024')).toBe(2024);
  expect(['2000', '2024.5', 'abc', '', undefined].map(askedYear)).toEqual(Array(5).fill(null));
});

test.each([
  [4, 21, 'le vendredi vers 21 h'],
  [6, 0, 'le dimanche vers minuit'],
  [9, 12, 'le lundi vers midi'],
])('day %d at %d reads "%s"', (weekday, hour, phrase) => {
  // Day 9 is outside the week and falls back to Monday.
  expect(peakPhrase({ weekday, hour })).toBe(phrase);
});

test('heat rises by quarters of the busiest hour', () => {
  // 50 of 100 is exactly two quarters and stays at level 2; 51 gives 2.04, which rounds up to 3.
  expect([0, 10, 30, 50, 51, 100].map((value) => heatLevel(value, 100))).toEqual([0, 1, 2, 2, 3, 4]);
});

test('shares of nothing are 0, and a small bar stays visible', () => {
  const favouriteGenre = { key: 'drame', label: 'Drame', watchedMs: 1, plays: 1 };
  expect([4, 0].map((totalMs) => genreShare({ favouriteGenre, totalMs }))).toEqual([25, 0]);
  // 2 of 200 is 1%, raised to the minimum of 4; with a best of 0 there is no bar.
  expect([barPercent(200, 200), barPercent(2, 200), barPercent(0, 0)]).toEqual([100, 4, 0]);
});

test('only the twelve months have a name', () => {
  expect(['2026-03', '2026-00', '2026-13', ''].map(monthName)).toEqual(['mars', '', '', '']);
});

test.each([
  ['follows the column', '2026', 312, 0.34, 106],
  ['has a ceiling', '2026', 520, 0.34, 112],
  ['has a floor', 'Arte', 312, 0.1, 44],
])('a headline %s', (_, text, width, share, size) => {
  expect(headlineSize(text, width, share)).toBe(size);
});

test.each(['Rendez-vous le dimanche vers minuit', 'Anticonstitutionnellement'])(
  '"%s" shrinks to fit',
  (text) => {
    // Below the usual floor of 44, since fitting wins over it. The single long word has no space
    // to break at, so it must fit on one line.
    expect(headlineSize(text, 312, 0.1)).toBeLessThan(36);
  },
);
