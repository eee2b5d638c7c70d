/*
 * Pins down the numbers and texts of the salon's pure helpers, without rendering anything.
 */
import { expect, test } from 'vitest';
import { dateLine, matchStatusText, minutesLeft } from './salon-lines';
import { posterSize, salonSizes } from './salon-sizes';

// The expected list follows the order of the properties in the object that `salonSizes` returns,
// so moving one there breaks this test. The third window is so narrow that the logo is held to 180
// - 2 × 20 = 140.
test.each([
  [400, 800, [false, 20, 248, 112, 14, 26, 15, 18, 60, 64]],
  [1280, 720, [true, 64, 410, 185, 26, 65, 30, 34, 162, 173]],
  [180, 400, [false, 20, 140, 63, 14, 26, 15, 18, 56, 64]],
])('a window of %d × %d has its sizes', (width, height, sizes) => {
  expect(Object.values(salonSizes(width, height))).toEqual(sizes);
});

// The heights are 800 × 0.62 = 496 and 800 × 0.34 = 272; 360 × 0.62 = 223 is cut to the room of
// 200.
test('a poster takes more of the height in a wide window, but no more than its room', () => {
  const sizeOf = (windowHeight: number, wide: boolean, room: number) =>
    posterSize({ windowHeight, wide, room });
  expect([sizeOf(800, true, 600), sizeOf(800, false, 600), sizeOf(360, true, 200)]).toEqual([
    { width: 350, height: 496 },
    { width: 192, height: 272 },
    { width: 141, height: 200 },
  ]);
});

test('the date has no year', () => {
  expect(dateLine(new Date(2026, 11, 17, 23, 30).getTime())).toBe('Jeudi 17 décembre');
});

// 90,000 ms is a minute and a half, which rounds up to 2.
test('a programme that is over has 0 minutes left', () => {
  expect([minutesLeft(90_000, 0), minutesLeft(0, 90_000)]).toEqual([2, 0]);
});

test.each([
  [{ status: 'live', clock: '67’', period: '2e' }, '67’'],
  [{ status: 'live', period: '2e' }, '2e'],
  [{ status: 'live' }, 'En cours'],
  [{ status: 'halftime', clock: '45’' }, 'Mi-temps'],
  [{ status: 'finished', clock: '90’' }, null],
] as const)('a match that is %o says %s', (match, text) => {
  expect(matchStatusText(match)).toBe(text);
});
