/*
 * Checks how many columns the poster grid gets and how wide they are.
 */
import { expect, test } from 'vitest';
import { posterGrid } from './poster-sizes';

// At 240, 208 remain inside the margins; the minimum of two columns then gives (208 - 22) / 2 =
// 93.
test.each([
  [240, 16, 2, 93],
  [390, 16, 2, 168],
  [640, 20.48, 4, 133.26],
  [800, 25.6, 5, 132.16],
])('a page %d wide with margins of %d has %d columns of %d', (contentWidth, pad, cols, cell) => {
  expect(posterGrid({ contentWidth, pad, poster: 118, gap: 22 })).toEqual({
    cols,
    cell: expect.closeTo(cell),
  });
});
