/*
 * Checks that confetti plans are repeatable, bounded in number and right in their use of emojis.
 */
import { expect, test } from 'vitest';
import { confettiPlan, planDurationMs } from './confetti-plan';

// Both modes draw the same random numbers, only over other ranges: about 0.61 gives a delay of 159
// out of 260 and 857 out of 1400.
test.each([
  ['burst', [159, 127, 76]],
  ['rain', [857, 684, 412]],
] as const)('a seed always gives the same %s', (mode, delays) => {
  const pieces = confettiPlan({ seed: 1, count: 3, mode });
  expect(pieces.map(({ color }) => color)).toEqual(['#FFD166', '#8B5CF6', '#9CC6FF']);
  expect(pieces.map(({ delay }) => delay)).toEqual(delays);
});

// Counts are cut to whole numbers and held between 0 and 120.
test.each([
  [500, 120],
  [2.9, 2],
  [-3, 0],
])('a count of %d gives %d pieces', (count, length) => {
  expect(confettiPlan({ seed: 1, count, mode: 'burst' })).toHaveLength(length);
});

test('a rain carries its emojis in turn, larger than plain pieces', () => {
  const rain = (emojis: string[]) => confettiPlan({ seed: 7, count: 4, mode: 'rain', emojis });
  expect(rain(['🎂', '🎈']).map(({ emoji }) => emoji)).toEqual(['🎂', '🎈', '🎂', '🎈']);
  expect(rain(['🎂']).every(({ size }) => size >= 22)).toBe(true);
  // An empty list of emojis must behave like none at all.
  expect(rain([]).every(({ emoji, size }) => emoji === null && size < 13)).toBe(true);
});

test('an empty plan lasts no time', () => {
  expect(planDurationMs([])).toBe(0);
});
