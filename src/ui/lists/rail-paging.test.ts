/*
 * Checks the paging arithmetic on one base rail, of which each case changes a few numbers.
 */
import { expect, test } from 'vitest';
import { railEdges, railPage } from './rail-paging';

/**
 * A page here is 3 items: 960 / 262 is 3.66, rounded down, and 3 * 262 is 786.
 */
const RAIL = { offset: 0, viewport: 1000, content: 5000, step: 262, padding: 40 };

test.each([
  ['moves by the whole items that fit', {}, 1, 786],
  ['counts from the nearest item', { offset: 790 }, -1, 0],
  ['stops at the end', { offset: 786, content: 1500 }, 1, 500],
  ['moves by one item at least', { viewport: 200 }, 1, 262],
  ['stays when all fits', { content: 600 }, 1, 0],
] as const)('paging %s', (_, rail, direction, expected) => {
  expect(railPage({ ...RAIL, ...rail }, direction)).toBe(expected);
});

test('a few pixels from an end count as that end', () => {
  expect(railEdges({ ...RAIL, offset: 4, content: 1008 })).toEqual({ prev: false, next: false });
  // One pixel past the tolerance on both sides: 5 > 4, and 1005 < 1006.
  expect(railEdges({ ...RAIL, offset: 5, content: 1010 })).toEqual({ prev: true, next: true });
});
