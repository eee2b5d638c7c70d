/*
 * Checks the seek window arithmetic on plain numbers, without a player: first which window a
 * stream's ranges and duration give, then how positions and ratios are held inside one.
 */
import { expect, test } from 'vitest';
import { atLiveEdge, clampSeek, positionFromRatio, seekRatio, seekWindowFromRanges } from './seek-window';

const range = (startMs: number, endMs: number) => ({ startMs, endMs });

test.each([
  ['a short live span', true, null, [range(0, 19_999)], null],
  [
    'a timeshift',
    true,
    null,
    [range(20_000, 25_000), range(0, Infinity), range(5000, 9000)],
    range(5000, 25_000),
  ],
  ['a film with a duration', false, 600_000, [], range(0, 600_000)],
  ['a film with ranges only', false, Infinity, [range(100, 9000)], range(100, 9000)],
  ['a blink', false, null, [range(0, 400)], null],
])('the window of %s', (_, live, durationMs, ranges, expected) => {
  // A null expectation stays null; any other gets the row's live flag, so the rows need to list
  // only the bounds.
  expect(seekWindowFromRanges(live, durationMs, ranges)).toEqual(expected && { ...expected, live });
});

test('positions and ratios stay inside the window', () => {
  const window = { ...range(20_000, 100_000), live: true };
  expect([Number.NaN, 0, 200_000].map((ms) => clampSeek(window, ms))).toEqual([20_000, 20_000, 100_000]);
  expect([0, 40_000, 200_000].map((ms) => seekRatio(window, ms))).toEqual([0, 0.25, 1]);
  expect([-1, 0.25, 2].map((ratio) => positionFromRatio(window, ratio))).toEqual([20_000, 40_000, 100_000]);
  expect(seekRatio({ ...window, endMs: 20_000 }, 20_000)).toBe(0);
  // With the window's end at 100 000 and a tolerance of 45 000, 55 000 is the first position that
  // counts as live.
  expect([54_999, 55_000].map((ms) => atLiveEdge(window, ms))).toEqual([false, true]);
  expect(atLiveEdge({ ...window, live: false }, 100_000)).toBe(false);
});
