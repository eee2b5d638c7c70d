/*
 * Checks the stepping of the subtitle delay and its label.
 */
import { expect, test } from 'vitest';
import { stepSubtitleDelay, subtitleDelayLabel } from './subtitle-settings';

// 9950 first snaps to 10,000; one more step would pass the limit and is held there.
test.each([
  [9950, 1, 10_000],
  [-10_000, -1, -10_000],
  [250, -1, 200],
  [Number.NaN, 1, 0],
])('%d ms moved by %i steps is %i ms', (ms, steps, expected) => {
  expect(stepSubtitleDelay(ms, steps)).toBe(expected);
});

test.each([
  [1500, '+1,5 s'],
  [-300, '−0,3 s'],
  [-50, '0,0 s'],
  [50, '+0,1 s'],
])('a delay of %i ms reads %s', (ms, label) => {
  expect(subtitleDelayLabel(ms)).toBe(label);
});
