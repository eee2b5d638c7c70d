/*
 * Checks `isOnScreen` at both edges of a window 800 high, where 24 of a view is too little and 25
 * enough.
 */
import { expect, test } from 'vitest';
import { isOnScreen } from './viewport';

test.each([
  ['peeping in at the top', -76, 100, false],
  ['a little further in', -75, 100, true],
  ['peeping in at the bottom', 776, 100, false],
  ['a little further up', 775, 100, true],
  ['without a height', 400, 0, false],
])('a view %s', (_, top, height, expected) => expect(isOnScreen(top, height, 800)).toBe(expected));
