/*
 * Checks that addresses are cut from titles and that media times are rounded and padded.
 */
import { expect, test } from 'vitest';
import { formatMediaTime, shownTitle } from './titles';

test.each([
  [['Le journal ·  · tv.example.com:8080/live/a · 20 h'], 'Le journal · 20 h'],
  [['HTTP://tv.test/a b', null, 'France 2'], 'France 2'],
  [['http://tv.test/ana/secret/1.ts', undefined, 'Mr.Robot'], 'Mr.Robot'],
  [['tv.test:8080/ana/secret/1', ' · '], ''],
])('the title shown of %j is "%s"', (texts, expected) => {
  expect(shownTitle(...texts)).toBe(expected);
});

// Half a second rounds up, the hour appears only once it is reached, and negative times read as
// zero.
test.each([
  [59_499, '00:59'],
  [59_500, '01:00'],
  [3_600_000, '1:00:00'],
  [-5000, '00:00'],
])('%i ms reads %s', (ms, text) => {
  expect(formatMediaTime(ms)).toBe(text);
});
