/*
 * Pins the wording of ratings and fact lines, including the values that count as unknown.
 */
import { expect, test } from 'vitest';
import { ficheFacts, ratingCopy } from './facts';

test.each([
  [null, undefined],
  [0, undefined],
  [Number.NaN, undefined],
  [7.46, '★ 7,5 /10'],
  [8, '★ 8 /10'],
  [12.3, '★ 10 /10'],
])('a rating of %s shows %s', (rating, badge) => {
  expect(ratingCopy(rating)?.badge).toBe(badge);
});

// The fourth genre is cut, and 20 seconds round to 0 minutes, which drops the duration.
test.each([
  [
    2021,
    155 * 60_000,
    ['Action', 'Drame', 'Guerre', 'Histoire'],
    '2021 · 2\u00a0h\u00a035 · Action, Drame, Guerre',
  ],
  [0, 20_000, [], ''],
])('the facts of a film of %d leave out what is unknown', (year, durationMs, genres, line) => {
  expect(ficheFacts({ year, durationMs, genres })).toBe(line);
});
