const BEYOND_ASCII = /[\u0080-\uffff]/;
const COMMON_SIGNS = /[À-ÿ’]/g;
const DIACRITICS = /[\u0300-\u036f]/g;
const SEPARATORS = /[^\p{L}\p{N}+]+/gu;
// Any run of separators but a lone space, which would only be replaced by itself.
const ASCII_SEPARATORS = /[^a-z0-9+ ][^a-z0-9+]*| [^a-z0-9+]+/g;
const SPACES = / /g;
const LIGATURES = /œ/g;

const plainSigns = new Map([['’', ' ']]);
// A title is folded several times in a row: for its key, its category, its search text.
let last = { text: '', folded: '' };

/**
 * The form in which texts are searched and matched: "L’Équipe TV" is "l equipe tv".
 * Stored ids are built on it, so its result must never change.
 */
export function fold(text: string): string {
  if (text !== last.text) last = { text, folded: foldAnew(text) };
  return last.folded;
}

export function compactKey(text: string): string {
  return fold(text).replace(SPACES, '');
}

/** Folding keeps the "œ" of "cœur", which most people type as two letters: a search compares this form. */
export function spellOut(folded: string): string {
  return folded.replace(LIGATURES, 'oe');
}

/** The form in which searches compare texts. */
export function searchForm(text: string): string {
  return spellOut(fold(text));
}

/** A pattern that matches any of these folded words or phrases as whole words. They are not escaped. */
export function wholeWords(...phrases: string[]): RegExp {
  return new RegExp(`\\b(?:${phrases.join('|')})\\b`);
}

function foldAnew(text: string): string {
  // Normalising and Unicode classes are slow, and most names need neither.
  const plain = text.replace(COMMON_SIGNS, toPlainSign);
  if (!BEYOND_ASCII.test(plain)) return plain.toLowerCase().replace(ASCII_SEPARATORS, ' ').trim();
  return withoutDiacritics(text).toLowerCase().replace(SEPARATORS, ' ').trim();
}

function toPlainSign(sign: string): string {
  let plain = plainSigns.get(sign);
  if (plain === undefined) {
    plain = withoutDiacritics(sign);
    plainSigns.set(sign, plain);
  }
  return plain;
}

export function withoutDiacritics(text: string): string {
  return text.normalize('NFD').replace(DIACRITICS, '');
}
