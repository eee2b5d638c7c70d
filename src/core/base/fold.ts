const BEYOND_ASCII = /[\u0080-\uffff]/;
const BEYOND_PLAIN_LATIN = /[\u0080-\u2018\u201a-\uffff]/;
const DIACRITICS = /[\u0300-\u036f]/g;
const SEPARATORS = /[^\p{L}\p{N}+]+/gu;
const ASCII_SEPARATORS = /[^a-z0-9+]+/g;
const SPACES = / /g;

/**
 * The form in which texts are searched and matched: "L’Équipe TV" is "l equipe tv".
 * Stored ids are built on it, so its result must never change.
 */
export function fold(text: string): string {
  if (!BEYOND_ASCII.test(text)) return text.toLowerCase().replace(ASCII_SEPARATORS, ' ').trim();
  const plain = text.normalize('NFD').replace(DIACRITICS, '').toLowerCase();
  // Unicode classes are slow, and French text no longer needs them once its accents are gone.
  return plain.replace(BEYOND_PLAIN_LATIN.test(plain) ? SEPARATORS : ASCII_SEPARATORS, ' ').trim();
}

export function compactKey(text: string): string {
  return fold(text).replace(SPACES, '');
}
