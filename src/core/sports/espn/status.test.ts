/*
 * Tables of inputs and expected results for the three functions that word a match's status, period
 * and clock. The expected labels are in French, as they are shown.
 */
import { expect, test } from 'vitest';
import { clockOf, periodLabel, statusOf } from './status';

// The same name can give different results by state: a delay is an interruption once play has
// begun, and a postponement before. "constructor" checks that a name found on every plain object
// isn't taken for a known status.
test.each([
  ['STATUS_CANCELLED', 'in', { status: 'postponed', note: 'Annulé' }],
  ['STATUS_DELAYED', 'in', { status: 'live', note: 'Interrompu' }],
  ['STATUS_DELAYED', 'pre', { status: 'postponed', note: 'Retardé' }],
  ['STATUS_HALFTIME', 'in', { status: 'halftime' }],
  ['STATUS_FINAL_PEN', 'in', { status: 'live' }],
  ['STATUS_FINAL_PEN', 'post', { status: 'finished', note: 'Aux tirs au but' }],
  ['STATUS_RETIRED', 'post', { status: 'finished' }],
  ['constructor', '', { status: 'upcoming' }],
])('%s in the state %j', (name, state, expected) => {
  expect(statusOf(name, state)).toStrictEqual(expected);
});

// Period 5 differs by sport: a shoot-out in football, extra time in rugby, an ordinary set in
// tennis.
test.each([
  ['football', 1, '1re mi-temps'],
  ['football', 4, 'Prolongation'],
  ['football', 5, 'Tirs au but'],
  ['rugby', 5, 'Prolongation'],
  ['basket', 1, '1er quart-temps'],
  ['american-football', 5, 'Prolongation'],
  ['hockey', 3, '3e période'],
  ['hockey', 4, 'Prolongation'],
  ['hockey', 5, 'Tirs au but'],
  ['tennis', 5, '5e set'],
  ['volley', 1, '1re période'],
  ['football', 0, undefined],
  ['football', 1.5, undefined],
] as const)('in %s, period %d is %j', (sport, period, label) => {
  expect(periodLabel(sport, period)).toBe(label);
});

// Text that isn't a time, such as "HT" or "Q4", gives no clock.
test.each([
  ['football', "45'+2'", "45'+2"],
  ['rugby', '80+4', "80'+4"],
  ['football', ' 67 ', "67'"],
  ['football', 'HT', undefined],
  ['basket', '7:42', '7:42'],
  ['basket', '0.4', '0.4'],
  ['basket', 'Q4', undefined],
  ['tennis', '7:42', undefined],
] as const)('in %s, the clock %j reads %j', (sport, written, clock) => {
  expect(clockOf(sport, written)).toBe(clock);
});
