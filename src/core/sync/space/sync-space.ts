import { isRecord, parseJson } from '@/core/base';
import { bytesToHex, hexToBytes } from '@/core/device';
import { toUtf8 } from '@/core/sync/crypto/bytes';
import { deriveSubkey, type KdfParams, type Scrypt, withKey } from '@/core/sync/crypto/key-derivation';
import { openBlob, type SealedBlob, sealBlob } from '@/core/sync/crypto/sealed-blob';
import { normalizeSyncSecret } from './sync-secret';

// Two devices only find each other when they agree on all five: they must never change.
const DEFAULT_SYNC_KDF: KdfParams = { logN: 15, r: 8, p: 1 };
const SALT = 'kavu/mesh/r7';
const SPACE_ID_LABEL = 'ivro/sync/space-id/v1';
const KEY_LABEL = 'ivro/sync/aes-key/v1';
const BLOB_PREFIX = 'ivro/blob/v1:';

/** The id addresses the mailbox; the key never leaves the user's devices. */
export type SpaceKeys = { spaceId: string; keyHex: string };

/** What the devices of one user share. */
export type SyncSpace = { secret: string } & SpaceKeys;

export async function deriveSyncSpace(
  secret: string,
  scrypt: Scrypt,
  kdf = DEFAULT_SYNC_KDF,
): Promise<SpaceKeys> {
  const masterKey = await scrypt(toUtf8(normalizeSyncSecret(secret)), toUtf8(SALT), kdf);
  return withKey(masterKey, () => ({
    spaceId: bytesToHex(deriveSubkey(masterKey, SPACE_ID_LABEL)),
    keyHex: bytesToHex(deriveSubkey(masterKey, KEY_LABEL)),
  }));
}

export function spaceText({ secret, spaceId, keyHex }: SyncSpace): string {
  return JSON.stringify({ secret, spaceId, keyHex });
}

export function parseSpace(text: string | null): SyncSpace | null {
  const json = parseJson(text);
  if (!isRecord(json)) return null;
  const { secret, spaceId, keyHex } = json;
  const isWhole = typeof secret === 'string' && typeof spaceId === 'string' && typeof keyHex === 'string';
  return isWhole ? { secret, spaceId, keyHex } : null;
}

export function sealSyncBlob(plaintext: Uint8Array, { spaceId, keyHex }: SpaceKeys): Promise<SealedBlob> {
  return sealBlob(plaintext, hexToBytes(keyHex), BLOB_PREFIX + spaceId);
}

/** null for a blob that is damaged, or was sealed for another space. */
export function openSyncBlob(blob: string, { spaceId, keyHex }: SpaceKeys): Promise<Uint8Array | null> {
  return openBlob(blob, hexToBytes(keyHex), BLOB_PREFIX + spaceId);
}
