/*
 * Runs the PIN lock on an in-memory secret store and a clock that moves only when a test moves it.
 * `setUp` gives a test its own lock, and `restart` builds another one on the same store and clock,
 * as a new start of the app would. Spies make the store or the random source fail. Hashing is
 * real, so what is stored can be checked against the derivation too.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { AdultLock } from './adult-lock';
import { pbkdf2Sha256Hex } from './pin-hash';
import { PARENTAL_PIN_SECRET_KEY } from './pin-record';
import { memorySecretStore } from './secret-store';

// The spy on `crypto.getRandomValues` sits on a global object: left in place, it would make later
// calls of `setPin` fail.
afterEach(() => {
  vi.restoreAllMocks();
});

function setUp() {
  const clock = { now: 1_000 };
  const secrets = memorySecretStore();
  // Only what was saved carries over, as the end of an unlock is held in memory.
  const restart = () => new AdultLock({ secrets, now: () => clock.now });
  return { clock, secrets, restart, lock: restart() };
}

test('the PIN opens the lock, which closes by itself, also after a restart', async () => {
  const { clock, lock, restart } = setUp();
  expect(await lock.unlock('1234')).toBe('missing');
  // Started together on purpose: the queue lets `setTimeoutMin` load the record that `setPin` has
  // saved, so the new delay keeps the hash.
  await Promise.all([lock.setPin('1234'), lock.setTimeoutMin(5)]);

  for (const current of [lock, restart()]) {
    expect(await current.status()).toEqual({ enabled: true, timeoutMin: 5, unlocked: false });
    expect(await current.unlock('0000')).toBe('wrong');
    expect(current.isUnlocked()).toBe(false);
    expect(await current.unlock('1234')).toBe('ok');
    // 5 minutes are 300,000 ms: the lock is still open at 299,999 and closed one later. Closing
    // resets the end, so the second `consumeExpired` finds nothing.
    clock.now += 299_999;
    expect([current.isUnlocked(), current.consumeExpired()]).toEqual([true, false]);
    clock.now += 1;
    expect([current.isUnlocked(), current.consumeExpired(), current.consumeExpired()]).toEqual([
      false,
      true,
      false,
    ]);
  }
});

test('a new delay counts from now, and 0 lasts until the lock is closed', async () => {
  const { clock, lock } = setUp();
  await lock.setPin('1234');
  await lock.unlock('1234');
  await lock.setTimeoutMin(0);
  // A delay of 0 puts the end at `Number.MAX_SAFE_INTEGER`, about 9e15, which this jump doesn't
  // reach.
  clock.now += 1e12;
  expect(lock.isUnlocked()).toBe(true);
  lock.reload();
  expect(lock.isUnlocked()).toBe(false);
});

test.each(['123', '1234567', '12 34', '12a4', '1234\n', '١٢٣٤'])(
  '%j is no PIN, and leaves the old one in place',
  async (pin) => {
    const { lock } = setUp();
    await lock.setPin('0012');
    expect([await lock.changePin('0012', pin), await lock.verify(pin), await lock.verify('0012')]).toEqual([
      'format',
      'format',
      'ok',
    ]);
  },
);

test('only the right PIN changes or removes it', async () => {
  const { lock, secrets } = setUp();
  await lock.setPin('1234');
  expect([await lock.changePin('0000', '5678'), await lock.clear('0000')]).toEqual(['wrong', 'wrong']);
  expect([await lock.changePin('1234', '5678'), await lock.clear('5678')]).toEqual(['ok', 'ok']);
  expect(secrets.size()).toBe(0);
});

test('what the secret store refused has not happened', async () => {
  const { lock, secrets, restart } = setUp();
  await lock.setPin('1234');
  const broken = new Error('keystore');
  vi.spyOn(secrets, 'set').mockRejectedValue(broken);
  vi.spyOn(secrets, 'delete').mockRejectedValue(broken);

  await expect(lock.changePin('1234', '5678')).rejects.toBe(broken);
  await expect(lock.clear('1234')).rejects.toBe(broken);
  // `save` replaces the record in memory only after the store has accepted it, and `clear` drops
  // it only after the deletion, so the old PIN still counts.
  expect([await lock.verify('5678'), await lock.verify('1234')]).toEqual(['wrong', 'ok']);

  const restarted = restart();
  // A failed read leaves the record undefined, so the next `status` reads the store again.
  vi.spyOn(secrets, 'get').mockRejectedValueOnce(broken);
  await expect(restarted.status()).rejects.toBe(broken);
  expect((await restarted.status()).enabled).toBe(true);
});

test('without secure random bytes no PIN is set', async () => {
  const { lock, secrets } = setUp();
  vi.spyOn(crypto, 'getRandomValues').mockImplementation(() => {
    throw new Error('no entropy');
  });
  await expect(lock.setPin('1234')).rejects.toThrow('no entropy');
  // The salt is drawn before anything is saved.
  expect(secrets.size()).toBe(0);
});

test('a record moves from its old key and keeps its own iteration count', async () => {
  const { lock, secrets } = setUp();
  const hash = await pbkdf2Sha256Hex('1234', Uint8Array.of(0xab), 50);
  const record = JSON.stringify({ v: 1, salt: 'ab', hash, iter: 50, timeoutMin: 7 });
  await secrets.set('ivro.adult.pin', record);

  expect(await lock.verify('1234')).toBe('ok');
  // 7 isn't one of the delays on offer, so 15 applies, though the moved text still says 7.
  expect((await lock.status()).timeoutMin).toBe(15);
  expect([await secrets.get(PARENTAL_PIN_SECRET_KEY), secrets.size()]).toEqual([record, 1]);
});

// Each count is refused before any hashing: 1,000,001 is one above the maximum, and "10" is a
// string.
test.each([0, -1, 1.5, 1_000_001, '10'])(
  'a record with the iteration count %j holds no PIN',
  async (iter) => {
    const { lock, secrets } = setUp();
    await secrets.set(
      PARENTAL_PIN_SECRET_KEY,
      JSON.stringify({ v: 1, salt: 'ab', hash: 'cd', iter, timeoutMin: 5 }),
    );
    expect(await lock.verify('1234')).toBe('missing');
  },
);

// A fixed expected value reveals a change in the derivation, after which stored hashes would no
// longer match their PINs.
test('the hash is PBKDF2-HMAC-SHA256', async () => {
  expect(await pbkdf2Sha256Hex('password', new TextEncoder().encode('salt'), 4096)).toBe(
    'c5e478d59288c841aa530db6845c4c8d962893a001ce4e11a4963873aa98134a',
  );
});
