import { withoutDiacritics } from './fold';

// One collator for all: on the phone, `localeCompare` builds a new one at every call.
const FRENCH = new Intl.Collator('fr');

export function compareFrench(a: string, b: string): number {
  return FRENCH.compare(a, b);
}

const SIGNS = ' _-–—,;:!?.\'’"“”«»()[]{}@*/&#%+=$';
const LIGATURES = { œ: 'oe', æ: 'ae', ß: 'ss' };
const BEYOND_ASCII_WORDS = /[^a-z\d]/g;
const UNKNOWN_SIGN = '\uffff';

/** A text that is compared many times. The key is null when the text has signs that French titles don't use. */
export type FrenchSortable = { text: string; key: string | null };

let keyParts: Map<string, string> | undefined;

export function frenchSortable(text: string): FrenchSortable {
  const key = text.toLowerCase().replace(BEYOND_ASCII_WORDS, toKeyPart);
  return { text, key: key.includes(UNKNOWN_SIGN) ? null : key };
}

function toKeyPart(sign: string): string {
  keyParts ??= new Map([...Object.entries(LIGATURES), ...rankedSigns()]);
  let part = keyParts.get(sign);
  if (part === undefined) {
    const plain = withoutDiacritics(sign);
    part = /^[a-z]?$/.test(plain) ? plain : UNKNOWN_SIGN;
    keyParts.set(sign, part);
  }
  return part;
}

/** The order of `compareFrench`, nearly always without the collator: on the phone, each call goes through Java. */
export function compareSortables(a: FrenchSortable, b: FrenchSortable): number {
  if (a.key === null || b.key === null || a.key === b.key) return compareFrench(a.text, b.text);
  return a.key < b.key ? -1 : 1;
}

/** Signs come before digits, and digits before letters. The two apostrophes count as one sign. */
function rankedSigns(): [string, string][] {
  const { compare } = new Intl.Collator('fr', { sensitivity: 'base' });
  let rank = 0;
  return [...SIGNS].sort(compare).map((sign, index, signs) => {
    if (compare(signs[index - 1] ?? sign, sign) !== 0) rank++;
    return [sign, String.fromCharCode(rank)];
  });
}

let numbered: Intl.Collator | undefined;

/** Numbers count by their value: "Live 2" comes before "Live 10". */
export function compareFrenchNumbered(a: string, b: string): number {
  numbered ??= new Intl.Collator('fr', { numeric: true });
  return numbered.compare(a, b);
}
