/*
 * Checks the layout on both sides of its width limits, and the sizes that follow the width at and
 * between their bounds.
 */
import { expect, test } from 'vitest';
import { computeLayout, fluid, gridColumns, railCardWidth } from './layout';

test.each([
  ['android', 640, { shell: 'tab-bar', compact: true, wide: false }],
  ['android', 641, { compact: false, wide: false }],
  ['android', 1000, { shell: 'tab-bar', narrowSidebar: false, wide: true }],
  ['ipad', 999, { shell: 'top-tabs', narrowSidebar: false }],
  ['ipad', 1000, { shell: 'sidebar', narrowSidebar: true }],
  ['ipad', 1080, { shell: 'sidebar', narrowSidebar: false }],
] as const)('%s at %d is laid out as %o', (formFactor, width, expected) => {
  expect(computeLayout(formFactor, width)).toMatchObject(expected);
});

// 3.2% of 360 is 11.52, raised to 16; 3.2% of 1400 is 44.8, lowered to 40.
test('the page margin follows the width between its bounds', () => {
  expect([360, 640, 1000, 1400].map(fluid.pad)).toEqual([16, 20.48, 32, 40]);
});

// 64% of 412 is 263.68, rounded to 264.
test.each([
  ['channel', 412, true, 264],
  ['tonight', 1000, true, 300],
  ['channel', 1000, false, 240],
  ['tonight', 1000, false, 260],
] as const)('a %s card in a window of %d (compact: %s) is %d wide', (kind, width, compact, expected) => {
  expect(railCardWidth(kind, width, compact)).toBe(expected);
});

// Two columns of 250 and the gap of 12 need exactly 512, so 511 holds one.
test('a grid has the columns that fit, and at least one', () => {
  expect([200, 511, 512, 1200].map((width) => gridColumns(width, 250, 12))).toEqual([1, 1, 2, 4]);
});
