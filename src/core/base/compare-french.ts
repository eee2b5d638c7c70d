// One collator for all: `localeCompare` with a locale builds a new one at every call.
const FRENCH = new Intl.Collator('fr');

export function compareFrench(a: string, b: string): number {
  return FRENCH.compare(a, b);
}
