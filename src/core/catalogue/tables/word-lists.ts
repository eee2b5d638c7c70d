/**
 * Rows of a value and the folded items that point to it, separated by commas.
 * An item is one word, two words, or the beginning of a word followed by "*".
 */
export type WordRows<Value> = readonly (readonly [value: Value, items: string])[];

export function wordSet(spacedWords: string): ReadonlySet<string> {
  return new Set(spacedWords.split(/\s+/));
}

/** Turns rows of a value and its words into a lookup by word. */
export function byWord<Value>(rows: [value: Value, words: string[]][]): ReadonlyMap<string, Value> {
  return new Map(rows.flatMap(([value, words]) => words.map((word) => [word, value] as const)));
}
