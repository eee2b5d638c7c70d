/*
 * Checks the drawn path against worked numbers, and the null given when nothing can be drawn.
 */
import { expect, test } from 'vitest';
import { sparkPath } from './spark-path';

// In the first row the inner height is 30 - 3.2 = 26.8, and 12 lies 2/5 of the way from 10 to 15,
// so its y is 1.6 + 0.6 × 26.8 = 17.68.
test.each([
  [[10, 12, 11, 15], 30, 'M0,28.4 L28,17.68 L56,23.04 L84,1.6'],
  [[5, 5, 5], 30, 'M0,15 L42,15 L84,15'],
  [[5], 30, null],
  [[1, 2], 3.2, null],
])('%j in a box %d high', (values, height, path) => {
  expect(sparkPath(values, 84, height, 1.6)).toBe(path);
});
