/*
 * Checks the encryption, key derivation and Base64 helpers against published vectors and Node's
 * own crypto. Sealing and opening with the same code would not notice a change of format made on
 * both sides.
 */
import { createDecipheriv, hkdfSync, scryptSync } from 'node:crypto';
import { nodeScrypt } from '@test/support/node-scrypt';
import { expect, test } from 'vitest';
import { bytesToHex, hexToBytes } from '@/core/device';
import { deriveSyncSpace, openSyncBlob, sealSyncBlob } from '@/core/sync/space/sync-space';
import { encrypt } from './aes-gcm';
import { fromBase64, toUtf8 } from './bytes';
import { deriveSubkey } from './key-derivation';

test('AES-256-GCM gives test case 16 of its published vectors', async () => {
  const plaintext = hexToBytes(
    'd9313225f88406e5a55909c5aff5269a86a7a9531534f7da2e4c303d8a318a721c3c0c95956809532fcf0e2449a6b525b16aedf5aa0de657ba637b39',
  );
  // The 16 bytes of hex are repeated to make the 32-byte key that selects AES-256.
  const sealed = await encrypt(plaintext, {
    key: hexToBytes('feffe9928665731c6d6a8f9467308308'.repeat(2)),
    nonce: hexToBytes('cafebabefacedbaddecaf888'),
    associatedData: hexToBytes('feedfacedeadbeeffeedfacedeadbeefabaddad2'),
  });
  // The first string is the ciphertext, 60 bytes like the plaintext; the second is the 16-byte tag
  // that follows it.
  expect(bytesToHex(sealed)).toBe(
    '522dc1f099567d07f47f37a32a84427d643a8cdcbfe5c0c97598a2bd2555d1aa8cb08e48590dbb3da7b08b1056828838c5f61e6393ba7a0abcc9f662' +
      '76fc6ece0f4e1768cddf8853bb2d551b',
  );
});

test('HKDF-SHA256 gives test case 3 of RFC 5869', () => {
  // The RFC lists a longer output; a subkey is its first 32 bytes.
  expect(bytesToHex(deriveSubkey(new Uint8Array(22).fill(0x0b), ''))).toBe(
    '8da4e775a563c18f715f802a063c5a31b8a11f5c5ee1879ec3454e5f3c738d2d',
  );
});

test('a space and its blobs keep the format that installed devices rely on', async () => {
  // With Node's default r of 8, this cost needs about 128 × 32,768 × 8 bytes, or 32 MiB, which
  // reaches Node's default limit. Hence the higher `maxmem`.
  const master = scryptSync('code:ABCDEFGHJKMNPQRSTUVWXYZ2', 'kavu/mesh/r7', 32, {
    N: 32_768,
    maxmem: 2 ** 26,
  });
  const subkey = (label: string) => Buffer.from(hkdfSync('sha256', master, '', label, 32)).toString('hex');
  // The same code as above, in lower case and with separators: both spellings must lead to the
  // same space.
  const space = await deriveSyncSpace('abcd-efgh jkmn-pqrs-tuvw-xyz2', nodeScrypt);
  expect(space).toEqual({ spaceId: subkey('ivro/sync/space-id/v1'), keyHex: subkey('ivro/sync/aes-key/v1') });

  const blob = await sealSyncBlob(toUtf8('été'), space);
  const bytes = Buffer.from(blob, 'base64');
  // Byte 0 is the version, bytes 1 to 12 the nonce and the last 16 the tag. For the 5 bytes of
  // "été", the blob has 34.
  const decipher = createDecipheriv('aes-256-gcm', hexToBytes(space.keyHex), bytes.subarray(1, 13))
    .setAAD(toUtf8(`ivro/blob/v1:${space.spaceId}`))
    .setAuthTag(bytes.subarray(-16));
  expect([bytes[0], `${decipher.update(bytes.subarray(13, -16))}${decipher.final()}`]).toEqual([1, 'été']);

  // The key is right, but the space id is part of the associated data, so the tag doesn't verify.
  expect(await openSyncBlob(blob, { ...space, spaceId: 'f'.repeat(64) })).toBeNull();
  bytes[0] = 2;
  expect(await openSyncBlob(bytes.toString('base64'), space)).toBeNull();
});

// "QR==" has leftover bits set after its only byte, and is still read as 65.
test.each([
  ['', []],
  ['+/8=', [251, 255]],
  ['QR==', [65]],
  ['QQ', null],
  ['Q=Q=', null],
  ['Q===', null],
  ['-_8=', null],
  ['QQ =', null],
])('the Base64 text "%s" reads as %j', (text, bytes) => {
  expect(fromBase64(text)).toEqual(bytes && Uint8Array.from(bytes));
});
