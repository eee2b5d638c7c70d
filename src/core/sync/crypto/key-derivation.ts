import { hkdf } from '@noble/hashes/hkdf.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { toUtf8 } from './bytes';

export const KEY_BYTES = 32;

/** The parameters of scrypt, whose cost N is 2^logN. */
export type KdfParams = { logN: number; r: number; p: number };

/** Receives a fraction from 0 to 1. */
export type OnKdfProgress = (fraction: number) => void;

/** Derives `KEY_BYTES` bytes without blocking the event loop. The host provides it. */
export type Scrypt = (
  password: Uint8Array,
  salt: Uint8Array,
  kdf: KdfParams,
  onProgress?: OnKdfProgress,
) => Promise<Uint8Array>;

/** HKDF-SHA256: each label gives a key of its own, which reveals nothing about the others. */
export function deriveSubkey(material: Uint8Array, label: string, salt?: Uint8Array): Uint8Array {
  return hkdf(sha256, material, salt, toUtf8(label), KEY_BYTES);
}

/** Overwrites the key once `use` has ended, however it ends. */
export async function withKey<T>(key: Uint8Array, use: (key: Uint8Array) => T | Promise<T>): Promise<T> {
  try {
    return await use(key);
  } finally {
    key.fill(0);
  }
}
