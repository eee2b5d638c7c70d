/*
 * Pins the sums behind the dock's layout, and the tab that a path falls under.
 */
import { expect, test } from 'vitest';
import { contentInsets, nowPlayingControls, nowPlayingFrame } from './shell-geometry';
import { tabOf } from './tabs';

// The second case adds up to 16 + 10 + 64 below, 8 + 68 for the mini bar and 16 of room, so 182.
test.each([
  [0, 0, false, { top: 18, left: 0, bottom: 90 }],
  [24, 16, true, { top: 42, left: 0, bottom: 182 }],
])('content clears safe areas of %i and %i, mini bar %s', (safeTop, safeBottom, playing, expected) => {
  expect(contentInsets({ mode: 'dock', safeTop, safeBottom, playing })).toEqual(expected);
});

test('the mini bar floats above the dock, with the controls that its width and its item allow', () => {
  expect(nowPlayingFrame({ mode: 'dock', width: 360, safeBottom: 20 })).toEqual({
    left: 12,
    width: 336,
    bottom: 102,
  });
  expect(nowPlayingControls(399, { seekable: true })).toEqual(['back', 'toggle', 'forward', 'close']);
  expect(nowPlayingControls(400, { seekable: false })).toEqual(['toggle', 'expand', 'close']);
});

// "/service/abc" shares its first letters with "/serie" but matches no prefix, so it falls back to
// the home tab.
test.each([
  ['/person/Ana', '/movies'],
  ['/channel/abc', '/live'],
  ['/series', '/series'],
  ['/service/abc', '/'],
  ['/pronostics', '/scores'],
  ['/badges', '/settings'],
])('%s belongs to the tab %s', (path, tab) => {
  expect(tabOf(path)).toBe(tab);
});
