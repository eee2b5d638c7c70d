/*
 * Fixes the exact French wording of counts, times and punctuation, mostly at the values where one
 * form gives way to the next.
 */
import { expect, test } from 'vitest';
import { countAt } from './count-at';
import { formatCount, plural, progressOf, relativeTime, whenLabel } from './format';
import { typeset } from './typeset';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;

// Rounding comes before grouping, so 999.5 gains a separator, and -0.2 loses its minus sign.
test.each([
  [999, '999'],
  [999.5, '1\u202F000'],
  [1_000_000.4, '1\u202F000\u202F000'],
  [-1000, '-1\u202F000'],
  [-100, '-100'],
  [-0.2, '0'],
])('%d is written %s', (n, expected) => expect(formatCount(n)).toBe(expected));

test('the plural starts above one', () => {
  expect([0, 1, 1.2, 2].map((n) => plural(n, 'film', 'films'))).toEqual([
    '0 film',
    '1 film',
    '1 films',
    '2 films',
  ]);
});

// Rounding carries into the next unit: 59.6 minutes become 60, so 1 h, and 23.5 hours become 24,
// so a day.
test.each([
  [null, 'jamais'],
  [-HOUR, 'à l’instant'],
  [30_000, 'à l’instant'],
  [31_000, 'il y a 1 min'],
  [59.6 * MINUTE, 'il y a 1 h'],
  [23.5 * HOUR, 'hier'],
  [72 * HOUR, 'il y a 3 jours'],
])('%s ms ago reads "%s"', (agoMs, expected) => {
  expect(relativeTime(agoMs === null ? null : -agoMs, 0)).toBe(expected);
});

// Without a zone, these strings are read as local time. Twenty minutes back is already yesterday,
// six days back has a weekday, and seven days back has a date.
test.each([
  ['2026-03-31T07:05', 'Aujourd’hui · 07:05'],
  ['2026-03-30T23:50', 'Hier · 23:50'],
  ['2026-03-25T00:00', 'Mercredi · 00:00'],
  ['2026-03-24T23:59', '24 mars · 23:59'],
])('%s, read just after midnight on 31 March, is "%s"', (at, expected) => {
  expect(whenLabel(Date.parse(at), Date.parse('2026-03-31T00:10'))).toBe(expected);
});

test('progress stays within its programme, and an empty one has none', () => {
  expect([0, 15, 30].map((at) => progressOf(10, 20, at))).toEqual([0, 0.5, 1]);
  expect(progressOf(10, 10, 10)).toBe(0);
});

// At half time, 1 - 0.5³ gives 875 of 1000.
test('a count-up starts fast and ends exactly on its target', () => {
  expect([-5, 0, 700, 1399, 1400, 9000].map((ms) => countAt(ms, 1000))).toEqual([0, 0, 875, 999, 1000, 1000]);
});

test('no line of a text can break between a word and its punctuation', () => {
  expect(typeset(['Lire « ', 'Marées', ' » à 89 % : oui ; non ! Pourquoi ? · Aide › Son', 12])).toEqual([
    'Lire «\u202F',
    'Marées',
    '\u202F» à 89\u202F%\u00A0: oui\u00A0; non\u00A0! Pourquoi\u00A0?\u00A0· Aide\u00A0› Son',
    12,
  ]);
});
