/*
 * Seals a payload under a passphrase and opens it again. Sealing writes a header with fresh random
 * salt and nonce, derives the key from it and encrypts. Opening reads the parameters back from
 * that header, checks them before any derivation, and decrypts with the same header as associated
 * data, so a change to either part makes it fail.
 */
import { concatBytes } from '@noble/hashes/utils.js';
import { dayKey } from '@/core/base';
import { decrypt, encrypt, NONCE_BYTES, TAG_BYTES } from '@/core/sync/crypto/aes-gcm';
import { fromUtf8, randomBytes, toUtf8 } from '@/core/sync/crypto/bytes';
import { type KdfParams, type OnKdfProgress, type Scrypt, withKey } from '@/core/sync/crypto/key-derivation';
import { BackupError } from './backup-error';

const BACKUP_FILE_EXTENSION = 'ivro';

const BACKUP_MAGIC = 'IVRO1';
const BACKUP_FORMAT_VERSION = 1;
const SCRYPT_AES_GCM = 1;
const DEFAULT_KDF: KdfParams = { logN: 15, r: 8, p: 1 };
// Whatever a file asks for, its derivation stays within 128 MiB.
const MAX_KDF_BLOCKS = 2 ** 20;

// The header: the magic, a byte each for the version, the algorithm, logN, r and p, the salt, the nonce.
const SALT_OFFSET = BACKUP_MAGIC.length + 5;
const SALT_BYTES = 16;
const NONCE_OFFSET = SALT_OFFSET + SALT_BYTES;
const HEADER_BYTES = NONCE_OFFSET + NONCE_BYTES;

/** The header, then the ciphertext and a tag that covers both. */
export type BackupFile = Uint8Array<ArrayBuffer>;

type Derivation = { scrypt: Scrypt; onProgress?: OnKdfProgress };

export function backupFileName(time: number): string {
  return `Ivro-${dayKey(time)}.${BACKUP_FILE_EXTENSION}`;
}

export async function sealBackup(
  plaintext: Uint8Array,
  passphrase: string,
  { kdf = DEFAULT_KDF, ...derivation }: Derivation & { kdf?: KdfParams },
): Promise<BackupFile> {
  // The limits of reading apply to writing too, so no file is made that `openBackup` would refuse.
  if (!isAcceptedKdf(kdf)) throw new BackupError('format');
  const header = concatBytes(
    toUtf8(BACKUP_MAGIC),
    Uint8Array.of(BACKUP_FORMAT_VERSION, SCRYPT_AES_GCM, kdf.logN, kdf.r, kdf.p),
    randomBytes(SALT_BYTES),
    randomBytes(NONCE_BYTES),
  );
  const body = await withKey(await deriveKey(passphrase, header, kdf, derivation), (key) =>
    encrypt(plaintext, cipherOf(header, key)),
  );
  return concatBytes(header, body);
}

export async function openBackup(
  file: Uint8Array,
  passphrase: string,
  derivation: Derivation,
): Promise<Uint8Array> {
  const kdf = readKdf(file);
  const header = file.subarray(0, HEADER_BYTES);
  return withKey(await deriveKey(passphrase, header, kdf, derivation), (key) =>
    decrypt(file.subarray(HEADER_BYTES), cipherOf(header, key)).catch((error) => {
      // A wrong passphrase and damaged bytes both end here, as the tag cannot tell them apart.
      throw new BackupError('decrypt', error);
    }),
  );
}

function readKdf(file: Uint8Array): KdfParams {
  const hasMagic = fromUtf8(file.subarray(0, BACKUP_MAGIC.length)) === BACKUP_MAGIC;
  // The shortest valid file is a header and a tag around an empty ciphertext.
  if (file.length < HEADER_BYTES + TAG_BYTES || !hasMagic) throw new BackupError('format');
  const [version = 0, algorithm, logN = 0, r = 0, p = 0] = file.subarray(BACKUP_MAGIC.length, SALT_OFFSET);
  // This comes before the other checks so that a newer file, whose remaining bytes may mean
  // something else, asks for an update.
  if (version > BACKUP_FORMAT_VERSION) throw new BackupError('version');
  const kdf = { logN, r, p };
  if (version !== BACKUP_FORMAT_VERSION || algorithm !== SCRYPT_AES_GCM || !isAcceptedKdf(kdf)) {
    throw new BackupError('format');
  }
  return kdf;
}

function isAcceptedKdf({ logN, r, p }: KdfParams): boolean {
  const isWithin = (value: number, min: number, max: number) =>
    Number.isInteger(value) && value >= min && value <= max;
  // The last condition bounds the product: logN 17 with r 8 gives exactly 2^20 blocks and passes,
  // while logN 17 with r 16 is refused although each is in range.
  return isWithin(logN, 12, 30) && isWithin(r, 1, 16) && isWithin(p, 1, 4) && 2 ** logN * r <= MAX_KDF_BLOCKS;
}

function deriveKey(
  passphrase: string,
  header: Uint8Array,
  kdf: KdfParams,
  { scrypt, onProgress }: Derivation,
) {
  const salt = new Uint8Array(header.subarray(SALT_OFFSET, NONCE_OFFSET));
  // Keyboards may compose accents differently, so the text is normalized before it becomes bytes.
  return scrypt(toUtf8(passphrase.normalize('NFC')), salt, kdf, onProgress);
}

function cipherOf(header: Uint8Array, key: Uint8Array) {
  // The nonce runs to the end of the header, which must therefore be cut at `HEADER_BYTES` by the
  // caller.
  return { key, nonce: header.subarray(NONCE_OFFSET), associatedData: header };
}
