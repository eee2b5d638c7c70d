import { withKey } from './key-derivation';

export const NONCE_BYTES = 12;
export const TAG_BYTES = 16;

type Cipher = { key: Uint8Array; nonce: Uint8Array; associatedData: Uint8Array };

/** The ciphertext, followed by its tag. */
export function encrypt(plaintext: Uint8Array, cipher: Cipher): Promise<Uint8Array> {
  return run('encrypt', plaintext, cipher);
}

/** Rejects when the tag doesn't verify. */
export function decrypt(sealed: Uint8Array, cipher: Cipher): Promise<Uint8Array> {
  return run('decrypt', sealed, cipher);
}

// Every input is copied: the standard functions take no view of a buffer that might be shared.
async function run(operation: 'encrypt' | 'decrypt', data: Uint8Array, cipher: Cipher): Promise<Uint8Array> {
  const rawKey = new Uint8Array(cipher.key);
  return withKey(rawKey, async () => {
    const key = await crypto.subtle.importKey('raw', rawKey, 'AES-GCM', false, [operation]);
    const algorithm = {
      name: 'AES-GCM',
      iv: new Uint8Array(cipher.nonce),
      additionalData: new Uint8Array(cipher.associatedData),
    };
    return new Uint8Array(await crypto.subtle[operation](algorithm, key, new Uint8Array(data)));
  });
}
