const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/';
const SEXTETS = new Map([...ALPHABET].map((character, value) => [character, value]))
  .set('-', 62)
  .set('_', 63);
const IGNORED = /[\s=]/g;
const BASE64_SHAPE = /^[A-Za-z0-9+/]+={0,2}$/;
const PLAIN_WORD = /^[A-Z][a-z]+$/;
// Not those from U+0080 on: badly converted guides write an apostrophe as U+0092.
const CONTROL_CHARACTER = /[^\P{Cc}\t\n\r\u0080-\u009f]/u;
/** Hardly any word of this length happens to decode to a sound text. */
const TELLING_LENGTH = 12;

/**
 * A panel writes the texts of a response in Base64, or none. A short one alone doesn't tell ("Kids" decodes
 * to "*'l"), so the reader is made from all of them. It returns null for a blank or non-string value.
 */
export function panelTextReader(values: readonly unknown[]): (value: unknown) => string | null {
  const decoded = decodeAll(new Set(values.map(trimmedText).filter((text) => text !== '')));
  return (value) => {
    const text = trimmedText(value);
    return (decoded?.get(text) ?? text) || null;
  };
}

/** Null unless the text is Base64, in either alphabet, of valid UTF-8. */
function decodeBase64Text(text: string): string | null {
  const digits = text.replace(IGNORED, '');
  const bytes = new Uint8Array(Math.floor((digits.length * 6) / 8));
  let written = 0;
  let pending = 0;
  let pendingBits = 0;
  for (const digit of digits) {
    const sextet = SEXTETS.get(digit);
    if (sextet === undefined) return null;
    pending = ((pending << 6) | sextet) & 0xffff;
    pendingBits += 6;
    if (pendingBits < 8) continue;
    pendingBits -= 8;
    bytes[written++] = pending >> pendingBits;
  }
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    return null;
  }
}

function decodeAll(texts: ReadonlySet<string>): Map<string, string> | null {
  const decoded = new Map<string, string>();
  for (const text of texts) {
    const plain = text.length % 4 === 0 && BASE64_SHAPE.test(text) ? decodeBase64Text(text) : null;
    if (plain !== null && !CONTROL_CHARACTER.test(plain)) decoded.set(text, plain.trim());
  }
  // One spoilt text must not leave all the others encoded.
  const isMostlyCode = decoded.size > texts.size / 2;
  if (isMostlyCode && [...decoded.keys()].some((text) => text.length >= TELLING_LENGTH)) return decoded;
  const mayBePlain = decoded.size < texts.size || [...texts].every((text) => PLAIN_WORD.test(text));
  return mayBePlain ? null : decoded;
}

function trimmedText(value: unknown): string {
  return typeof value === 'string' ? value.trim() : '';
}
