/*
 * Drives one lock through creating, changing, unlocking and removing a PIN. The steps share its
 * state, so their order matters.
 */
import { openTestServices } from '@test/support/services';
import { expect, test } from 'vitest';
import { type PinMode, submitPinForm } from './pin-form';

test('each form changes the lock only when it is filled in rightly', async () => {
  const { adult } = await openTestServices();
  // `confirmation` defaults to `next`, so only calls with a fourth argument can mismatch.
  const submit = (mode: PinMode, current: string, next = '', confirmation = next) =>
    submitPinForm(adult, mode, { current, next, confirmation });

  // Both texts are also too short, which shows that the mismatch is reported first.
  expect(await submit('create', '', '12', '13')).toBe('Les deux codes ne correspondent pas.');
  expect(await submit('create', '', '123')).toBe('Le code doit contenir 4 à 6 chiffres.');
  expect(await submit('create', '', '1234')).toBeNull();
  expect(await submit('create', '', '0000')).toMatch(/^Un code existe déjà/);
  expect(await submit('change', '0000', '5678')).toBe('Code incorrect.');
  expect(await submit('change', '1234', '5678')).toBeNull();
  // The PIN is 5678 by now, so the former one is refused.
  expect(await submit('remove', '1234')).toBe('Code incorrect.');
  // Setting or changing the PIN hasn't opened the lock.
  expect(await adult.status()).toMatchObject({ enabled: true, unlocked: false });
  expect(await submit('unlock', '5678')).toBeNull();
  expect(adult.isUnlocked()).toBe(true);
  expect(await submit('remove', '5678')).toBeNull();
  expect(await adult.status()).toMatchObject({ enabled: false, unlocked: false });
});
