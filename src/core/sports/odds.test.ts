/*
 * Checks the path from American lines to decimal odds, then to whole percentages. The tables cover
 * written forms, the limit of 100 on either side of zero, and lines that must give nothing at all.
 */
import { expect, test } from 'vitest';
import { americanToDecimal, oddsFromAmerican, winProbability } from './odds';

test.each([
  [150, 2.5],
  [-200, 1.5],
  [-100, 2],
  [' +150 ', 2.5],
  ['−200', 1.5],
  ['Pick', 2],
  [-99, null],
  [Number.POSITIVE_INFINITY, null],
  ['OFF', null],
  ['1/2', null],
  [undefined, null],
])('the American line %j is %j in decimal', (line, decimal) => {
  expect(americanToDecimal(line)).toBe(decimal);
});

test.each([
  [
    { home: 150, draw: 220, away: 190 },
    { home: 38, draw: 29, away: 33 },
  ],
  [
    { home: 200, draw: 200, away: 200 },
    { home: 34, draw: 33, away: 33 },
  ],
  [
    { home: -200, draw: null, away: 170 },
    { home: 64, away: 36 },
  ],
  [{ home: 150, draw: 'OFF', away: 190 }, undefined],
  [{ home: 50, away: 190 }, undefined],
])('the lines %j give the chances %j', (lines, chances) => {
  // Three equal lines give 33.33 each; the floors add up to 99, and the point left over goes to
  // the first, home.
  const odds = oddsFromAmerican(lines, 'espn', 0);
  expect(odds && winProbability(odds)).toEqual(chances);
});

test('odds that pay nothing give no chances', () => {
  expect(winProbability({ homeWin: 1, awayWin: 9, source: 'espn', updatedAt: 0 })).toBeUndefined();
});
