/**
 * Checks the form of a PIN, derives its hash and converts between bytes and the hex text in which
 * salts and hashes are kept.
 */
const HASH_BITS = 256;

export function isPin(text: string): boolean {
  return /^[0-9]{4,6}$/.test(text);
}

export async function pbkdf2Sha256Hex(
  pin: string,
  salt: Uint8Array<ArrayBuffer>,
  iterations: number,
): Promise<string> {
  const key = await crypto.subtle.importKey('raw', new TextEncoder().encode(pin), 'PBKDF2', false, [
    'deriveBits',
  ]);
  const bits = await crypto.subtle.deriveBits(
    { name: 'PBKDF2', hash: 'SHA-256', salt, iterations },
    key,
    HASH_BITS,
  );
  return bytesToHex(new Uint8Array(bits));
}

/** Throws where the platform has no secure random source. */
export function randomSaltHex(length = 16): string {
  return bytesToHex(crypto.getRandomValues(new Uint8Array(length)));
}

export function bytesToHex(bytes: Uint8Array): string {
  // Without the padding, 10 would give "a" rather than "0a" and shift the pairs that `hexToBytes`
  // reads.
  return Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
}

export function hexToBytes(hex: string): Uint8Array<ArrayBuffer> {
  // An odd last digit is dropped: "abc" gives one byte, 0xab.
  return Uint8Array.from(hex.match(/../g) ?? [], (pair) => Number.parseInt(pair, 16));
}

/** Compares in constant time. */
export function hashesEqual(a: string, b: string): boolean {
  // Starting from the lengths makes texts of unequal length differ, whatever the loop finds.
  let difference = a.length ^ b.length;
  for (let index = 0; index < Math.max(a.length, b.length); index++) {
    difference |= a.charCodeAt(index) ^ b.charCodeAt(index);
  }
  return difference === 0;
}
