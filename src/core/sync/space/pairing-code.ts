import { sha256 } from '@noble/hashes/sha2.js';
import { concatBytes } from '@noble/hashes/utils.js';
import { chunk, systemClock } from '@/core/base';
import { randomBytes, toUtf8 } from '@/core/sync/crypto/bytes';

export const PAIRING_CODE_LENGTH = 24;

// Without 0, 1, I, L and O, which are misread.
const ALPHABET = '23456789ABCDEFGHJKMNPQRSTUVWXYZ';
const CODE = new RegExp(`^[${ALPHABET}]{${PAIRING_CODE_LENGTH}}$`);
const GROUP_LENGTH = 4;
// Higher bytes would make the first characters of the alphabet likelier than the others.
const FAIR_BYTE_LIMIT = 256 - (256 % ALPHABET.length);
const BLOCK_BYTES = 48;
const MIXING_BYTES = 32;
const JITTER_SAMPLES = 64;

export function generatePairingCode(): string {
  let code = '';
  while (code.length < PAIRING_CODE_LENGTH) {
    for (const byte of drawBlock()) {
      if (byte < FAIR_BYTE_LIMIT) code += ALPHABET.charAt(byte % ALPHABET.length);
    }
  }
  return code.slice(0, PAIRING_CODE_LENGTH);
}

export function formatPairingCode(code: string): string {
  return chunk([...code], GROUP_LENGTH)
    .map((group) => group.join(''))
    .join('-');
}

/** Only for the bare form: upper case, without separators. */
export function isPairingCode(text: string): boolean {
  return CODE.test(text);
}

/** The code that the user typed, whatever its case, spaces and hyphens; null when it isn't a valid code. */
export function typedPairingCode(typed: string): string | null {
  const code = typed.replace(/[\s-]/g, '').toUpperCase();
  return isPairingCode(code) ? code : null;
}

/** Secure random bytes. The extra noise doesn't weaken them, and keeps a faulty source from repeating. */
function drawBlock(): Uint8Array {
  const jitter = Array.from({ length: JITTER_SAMPLES }, (_, index) => [
    Math.random(),
    globalThis.performance?.now() ?? index,
  ]);
  const noise = sha256(concatBytes(randomBytes(MIXING_BYTES), toUtf8(`${jitter.join()}|${systemClock()}`)));
  return randomBytes(BLOCK_BYTES).map((byte, index) => byte ^ (noise[index % noise.length] ?? 0));
}
