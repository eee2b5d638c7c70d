import { scrypt } from 'react-native-quick-crypto';
import { type KdfParams, KEY_BYTES, type Scrypt } from '@/core/sync';
import { portableScrypt } from './portable-scrypt';

const BLOCK_BYTES = 128;

/** Native and off the script thread, so it reports no progress until it ends. */
export const hostScrypt: Scrypt = async (password, salt, kdf, onProgress) => {
  if (!isAcceptedNatively(kdf)) return portableScrypt(password, salt, kdf, onProgress);
  const { logN, r, p } = kdf;
  const N = 2 ** logN;
  // The default limit is just short of what the default parameters need.
  const maxmem = 2 * BLOCK_BYTES * r * (N + p);
  const key = await new Promise<Uint8Array>((resolve, reject) => {
    scrypt(password, salt, KEY_BYTES, { N, r, p, maxmem }, (error, derived) =>
      derived ? resolve(derived) : reject(error),
    );
  });
  onProgress?.(1);
  return key;
};

/** The native scrypt wants N below 2^(16r), which a backup with r = 1 may exceed. */
function isAcceptedNatively({ logN, r }: KdfParams): boolean {
  return logN < 16 * r;
}
