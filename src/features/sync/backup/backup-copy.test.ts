/*
 * Pins down the French sentences for a refused passphrase and a finished restore.
 */
import { expect, test } from 'vitest';
import { passphraseRefusal, restoredMessage } from './backup-copy';

// In the first row both rules are broken and the length wins. In the second a single accent is
// enough for a mismatch.
test.each([
  ['1234567', 'autre', expect.stringContaining('8 caractères')],
  ['marée haute', 'marée hauté', 'Les deux phrases de passe ne correspondent pas.'],
  ['marée haute', 'marée haute', null],
])('the passphrase "%s" confirmed as "%s"', (passphrase, confirmation, refusal) => {
  expect(passphraseRefusal(passphrase, confirmation)).toEqual(refusal);
});

test.each([
  [[], 'none', 'Configuration restaurée.'],
  [
    ['a'],
    'kept',
    'Configuration restaurée. Synchronisation des sources… Code adulte de cet appareil conservé.',
  ],
] as const)('a restore with the new sources %j and the PIN outcome "%s"', (ids, adultPin, message) => {
  // `as const` makes the ids a readonly tuple, so they are copied into a mutable array.
  expect(restoredMessage({ newSourceIds: [...ids], adultPin })).toBe(message);
});
