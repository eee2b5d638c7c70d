import { concatBytes } from '@noble/hashes/utils.js';
import { orNull } from '@/core/base';
import { decrypt, encrypt, NONCE_BYTES, TAG_BYTES } from './aes-gcm';
import { fromBase64, randomBytes, toBase64, toUtf8 } from './bytes';

const VERSION = 1;
const BODY_OFFSET = 1 + NONCE_BYTES;

/** The Base64 of a version byte, a nonce, an AES-256-GCM ciphertext and its tag. */
export type SealedBlob = string;

/** The blob only opens with the same key and for the same `purpose`. */
export async function sealBlob(plaintext: Uint8Array, key: Uint8Array, purpose: string): Promise<SealedBlob> {
  const nonce = randomBytes(NONCE_BYTES);
  const body = await encrypt(plaintext, { key, nonce, associatedData: toUtf8(purpose) });
  return toBase64(concatBytes(Uint8Array.of(VERSION), nonce, body));
}

export async function openBlob(blob: string, key: Uint8Array, purpose: string): Promise<Uint8Array | null> {
  const bytes = fromBase64(blob);
  if (!bytes || bytes.length < BODY_OFFSET + TAG_BYTES || bytes[0] !== VERSION) return null;
  const cipher = { key, nonce: bytes.subarray(1, BODY_OFFSET), associatedData: toUtf8(purpose) };
  return orNull(() => decrypt(bytes.subarray(BODY_OFFSET), cipher));
}
