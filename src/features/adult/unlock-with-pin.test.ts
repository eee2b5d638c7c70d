/*
 * These tests run unlockWithPin against a real AdultLock over an in-memory secret store, so each
 * outcome is checked both in the returned value and in the lock itself. They cover refused
 * entries, a first code, a code that appeared after the form was drawn, and a store that can't be
 * read.
 */
import { expect, test } from 'vitest';
import { AdultLock, memorySecretStore } from '@/core/device';
import { unlockWithPin } from './unlock-with-pin';

/**
 * With null no PIN is stored, so the lock starts with status().enabled false; setPin alone doesn't
 * open it in these cases.
 */
async function lockWith(pin: string | null): Promise<AdultLock> {
  const lock = new AdultLock({ secrets: memorySecretStore() });
  if (pin) await lock.setPin(pin);
  return lock;
}

// Columns: stored PIN, then the form's hasPin, pin and confirmation, then the expected message.
// '123' twice passes the mismatch check and is refused by setPin, while the hasPin rows skip
// straight to unlock, which is why their confirmation can stay empty.
test.each([
  ['two different codes', null, false, '1234', '4321', 'Les deux codes ne correspondent pas.'],
  ['a code too short', null, false, '123', '123', 'Le code doit contenir 4 à 6 chiffres.'],
  ['a wrong code', '1234', true, '9999', '', 'Code incorrect.'],
  ['a code while none is stored', null, true, '1234', '', 'Définissez d’abord un code.'],
])('%s leaves the lock as it was', async (_, stored, hasPin, pin, confirmation, message) => {
  const lock = await lockWith(stored);
  expect(await unlockWithPin(lock, { hasPin, pin, confirmation })).toEqual({
    isUnlocked: false,
    hasPin,
    message,
  });
  expect(await lock.status()).toMatchObject({ enabled: stored !== null, unlocked: false });
});

test('the first code is stored and opens the lock', async () => {
  const lock = await lockWith(null);
  expect(await unlockWithPin(lock, { hasPin: false, pin: '123456', confirmation: '123456' })).toEqual({
    isUnlocked: true,
  });
  expect([lock.isUnlocked(), await lock.verify('123456')]).toEqual([true, 'ok']);
});

test('a code set since the form was shown is asked for, not replaced', async () => {
  const lock = await lockWith('1234');
  const outcome = await unlockWithPin(lock, { hasPin: false, pin: '9999', confirmation: '9999' });
  expect(outcome).toEqual({ isUnlocked: false, hasPin: true, message: null });
  expect([lock.isUnlocked(), await lock.verify('1234')]).toEqual([false, 'ok']);
});

// Both entries match, so the rejection comes from reading the lock, before setPin could store
// anything.
test('no code is set when the lock cannot tell whether it has one', async () => {
  const secrets = { ...memorySecretStore(), get: () => Promise.reject(new Error('unreadable')) };
  const entry = { hasPin: false, pin: '9999', confirmation: '9999' };
  await expect(unlockWithPin(new AdultLock({ secrets }), entry)).rejects.toThrow('unreadable');
});
