// One collator for all: on the phone, `localeCompare` builds a new one at every call.
const FRENCH = new Intl.Collator('fr');

export function compareFrench(a: string, b: string): number {
  return FRENCH.compare(a, b);
}

let numbered: Intl.Collator | undefined;

/** Numbers count by their value: "Live 2" comes before "Live 10". */
export function compareFrenchNumbered(a: string, b: string): number {
  numbered ??= new Intl.Collator('fr', { numeric: true });
  return numbered.compare(a, b);
}
