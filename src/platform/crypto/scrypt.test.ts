/*
 * Checks that native and JavaScript scrypt derive the same key, so that a backup sealed on one
 * host opens on the other. One test uses a published vector, the other costs near the native
 * limits.
 */
import { expect, test, vi } from 'vitest';
import { bytesToHex } from '@/core/device';
import { hostScrypt } from './host-scrypt';
import { portableScrypt } from './portable-scrypt';

// Node's scrypt has the limits of the phone's: 32 MiB unless told otherwise, and N below 2^(16r).
vi.mock('react-native-quick-crypto', () => import('@test/platform/native/react-native-quick-crypto'));

const utf8 = (text: string) => new TextEncoder().encode(text);

test.each([
  ['the phone', hostScrypt],
  ['the browser', portableScrypt],
])('the scrypt of %s gives the third vector of RFC 7914, and tells when it is done', async (_, scrypt) => {
  const onProgress = vi.fn();
  const key = await scrypt(
    utf8('pleaseletmein'),
    utf8('SodiumChloride'),
    { logN: 14, r: 8, p: 1 },
    onProgress,
  );
  expect(bytesToHex(key)).toBe('7023bdcb3afd7348461c06cd81fd38ebfda8fbba904f8e3ea9b543f6545da1f2');
  expect(onProgress).toHaveBeenLastCalledWith(1);
});

// The first needs 128 MiB, above the default limit. With r = 1, logN 15 still runs natively, but
// 16 isn't below 16 and falls back.
test.each([
  { logN: 17, r: 8, p: 1 },
  { logN: 15, r: 1, p: 4 },
  { logN: 16, r: 1, p: 1 },
])('both hosts open a backup sealed with %j', async (kdf) => {
  const derive = async (scrypt: typeof hostScrypt) =>
    bytesToHex(await scrypt(utf8('phrase'), utf8('sel'), kdf));
  expect(await derive(hostScrypt)).toBe(await derive(portableScrypt));
});
