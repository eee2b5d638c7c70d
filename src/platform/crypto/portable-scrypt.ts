import { scryptAsync } from '@noble/hashes/scrypt.js';
import { KEY_BYTES, type Scrypt } from '@/core/sync';

/** In plain JavaScript, yielding to the event loop: quick in a browser, over ten seconds on a phone. */
export const portableScrypt: Scrypt = (password, salt, { logN, r, p }, onProgress) =>
  scryptAsync(password, salt, { N: 2 ** logN, r, p, dkLen: KEY_BYTES, onProgress });
