/*
 * Pins down the numbers behind the motion: the hash, the paths it selects, the time left in a leg
 * and the staggered entrance. The expected values depend on the motion tokens, so a change to
 * those can fail these tests with the logic untouched.
 */
import { expect, test } from 'vitest';
import { hashString } from '@/core/base';
import { kenBurnsPath, kenBurnsPose, remainingLeg } from './ken-burns';
import { entranceWindow, motionPlan, shouldEnter } from './motion-plan';

// Seeds pick their paths through this hash, so another result would send pictures along other
// ways.
test('the hash never changes', () => {
  expect(['', 'a', 'abc'].map(hashString)).toEqual([2166136261, 3826002220, 440920331]);
});

test('a seed chooses the way a picture drifts', () => {
  expect(kenBurnsPath('')).toEqual({
    fromScale: 1.1,
    toScale: 1.02,
    fromX: 0.025,
    toX: 0,
    fromY: -0.015,
    toY: 0,
  });
  // The hash of 'a', 3826002220, ends in binary 100: zoom in, positive x, negative y. The vertical
  // 0.015 is 0.6 of 0.025.
  expect(kenBurnsPath('a')).toEqual({
    fromScale: 1.02,
    toScale: 1.1,
    fromX: 0,
    toX: 0.025,
    fromY: 0,
    toY: -0.015,
  });
});

test('no drift ever bares an edge of its frame', () => {
  for (const seed of 'abcdefgh') {
    for (const progress of [0, 0.5, 1]) {
      const { x, y, scale } = kenBurnsPose(kenBurnsPath(seed), progress);
      // A picture scaled about its centre overhangs each side by half of what it gained: 0.05 of
      // the box at 1.1, but just 0.01 at 1.02.
      expect(Math.max(Math.abs(x), Math.abs(y))).toBeLessThanOrEqual((scale - 1) / 2);
    }
  }
});

test('an interrupted leg goes on at its speed', () => {
  // A quarter done leaves 9000 of 12,000 ms. The other two values lie outside the range and test
  // the clamp.
  expect([0.25, 1.4, -0.2].map((progress) => remainingLeg(progress, 12_000))).toEqual([9000, 0, 12_000]);
});

test('only the first seven items enter, once, one after the other', () => {
  const enters = (index: number, played = false, reduced = false) => shouldEnter({ index, played, reduced });
  expect([enters(0), enters(6), enters(7), enters(0, true), enters(0, false, true)]).toEqual([
    true,
    true,
    false,
    false,
    false,
  ]);
  // Indexes -1 and 9 fall outside the stagger's range and get the delays of its two ends.
  expect([-1, 3, 9].map((index) => motionPlan(false).stagger(index))).toEqual([0, 135, 270]);
  expect(entranceWindow()).toBe(590);
});
