/*
 * Checks the labels at both ends of the scrub bar, for a film and for a live window of two hours.
 */
import { expect, test } from 'vitest';
import { scrubLabels } from './scrub-labels';

// 45 seconds behind the end still reads as the live edge; 90 seconds behind reads "−01:30".
test.each([
  [false, 3_907_000, '1:05:07', '2:00:00'],
  [true, 7_155_000, '00:00', 'Direct'],
  [true, 7_110_000, '−01:30', 'Direct'],
])('two hours (live: %s) at %i ms read %s and %s', (live, positionMs, left, right) => {
  expect(scrubLabels({ startMs: 0, endMs: 7_200_000, live }, positionMs)).toEqual({ left, right });
});
