/*
 * Checks the wording of ages on each side of the limits, and for a date slightly ahead of the
 * clock.
 */
import { expect, test } from 'vitest';
import { inboxWhen } from './inbox-copy';

test.each([
  [-5000, 'À l’instant'],
  [60_000, 'Il y a 1 min'],
  [86_399_999, 'Il y a 23 h'],
  [172_799_999, 'Hier'],
  [172_800_000, 'Il y a 2 jours'],
])('an age of %i ms reads %s', (ageMs, text) => {
  expect(inboxWhen(0, ageMs)).toBe(text);
});
