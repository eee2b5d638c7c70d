/*
 * Pins the limits of the probing rules: how pauses grow, when a header is read again, and which
 * track's language stands for the file.
 */
import { expect, test } from 'vitest';
import { DAY_MS, HOUR_MS, MINUTE_MS } from '@/core/base';
import { headerLanguageOf, headerProbeDue, probePauseMs } from './probe-policy';

test('pauses double from a quarter of an hour to four hours', () => {
  // Pause 4 lasts 15 * 2^3 = 120 minutes. Pause 5 reaches the cap of 240.
  expect([0, 1, 2, 4, 5, 40].map((count) => probePauseMs(count) / MINUTE_MS)).toEqual([
    15, 15, 30, 120, 240, 240,
  ]);
});

// A negative age, from a clock that was set back, counts as due.
test.each([
  ['error', HOUR_MS - 1, false],
  ['error', HOUR_MS, true],
  ['error', -1, true],
  ['unsupported', 180 * DAY_MS - 1, false],
  ['no-tracks', 180 * DAY_MS, true],
  ['tracks', 1000 * DAY_MS, false],
] as const)('a header that gave "%s" %i ms ago is due: %s', (result, ageMs, isDue) => {
  expect(headerProbeDue({ result, at: 0 }, ageMs)).toBe(isDue);
});

// In the third row the default track has no known language, so the first known one decides.
test.each([
  [['en', 'fr'], 0, 'fr'],
  [['en', 'de'], 1, 'de'],
  [[null, 'it', 'es'], 0, 'it'],
  [[null], 0, null],
])('tracks %j with number %i as default speak %s', (languages, defaultPlace, expected) => {
  expect(
    headerLanguageOf(languages.map((language, place) => ({ language, isDefault: place === defaultPlace }))),
  ).toBe(expected);
});
