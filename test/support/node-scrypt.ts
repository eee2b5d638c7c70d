import { scryptSync } from 'node:crypto';
import type { KdfParams, Scrypt } from '@/core/sync';

/** The cheapest derivation that a backup may ask for. */
export const QUICK_KDF: KdfParams = { logN: 12, r: 1, p: 1 };

export const nodeScrypt: Scrypt = async (password, salt, { logN, r, p }) =>
  scryptSync(password, salt, 32, { N: 2 ** logN, r, p, maxmem: 2 ** 28 });
