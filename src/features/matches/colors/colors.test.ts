/*
 * Checks the contrast maths and the choice of side colours by calling the pure functions with
 * literal hex values. The tables fix the exact colours and wash strengths, so changing a threshold
 * or step in either module can show up here.
 */
import { expect, test, vi } from 'vitest';
import { contrastRatio, lift, readableOn } from './contrast';
import { matchLook, sideColors } from './side-colors';

// `contrast.ts` imports its colour helpers from `@/ui`, and Vitest applies this mock before those
// imports, so the tests load the rgb module alone.
vi.mock('@/ui', () => import('@/ui/color/rgb'));

const PITCH = '#0b4a28';

test.each([
  ['#ffffff', 21],
  ['#FFF', 21],
  ['white', 1],
  ['ffffff', 1],
  ['rgb(255, 255, 255)', 1],
])('"%s" against black has the contrast %d', (color, ratio) => {
  expect(contrastRatio(color, '#000000')).toBeCloseTo(ratio);
});

test.each([
  ['#2f6fb5', '#f1f4f6'],
  ['#ffd84d', '#0b0f14'],
  ['#b5532f', '#ffffff'],
  ['#777777', '#000000'],
])('on %s, text is %s', (background, ink) => {
  expect(readableOn(background)).toBe(ink);
});

test('a colour is lightened only as far as it must be', () => {
  expect(lift('#2f6fb5', '#062a15')).toBe('#2f6fb5');
  // At 40 % white the result, #666666, has a ratio of about 2.7, and at 50 % #808080 passes 3.
  expect(lift('#000000', '#062a15')).toBe('#808080');
});

test.each([
  [
    'its alternate when too close',
    { color: '#ff0000' },
    { color: '#ee1111', altColor: '#ffffff' },
    '#ffffff',
    0.26,
  ],
  [
    'the home alternate next',
    { color: '#ff0000', altColor: '#ffd84d' },
    { color: '#ee1111' },
    '#ffd84d',
    0.32,
  ],
  ['the default after those', { color: '#ff0000' }, { color: '#ee1111' }, '#b5532f', 0.7],
  ['grey when nothing is far enough', { color: '#b5532f' }, {}, '#8a96a6', 0.58],
])('the away side takes %s', (_, home, away, source, alpha) => {
  // #ff0000 and #ee1111 are only about 29 apart, below the minimum of 80.
  expect(sideColors(home, away, PITCH).away).toEqual({ source, alpha });
});

test('a malformed colour gives way to the alternate, and none to the default', () => {
  expect(matchLook({ sport: null, home: { color: 'red', altColor: '#123' }, away: {} })).toMatchObject({
    home: { source: '#123', alpha: 0.7 },
    away: { source: '#b5532f', alpha: 0.7 },
  });
});
