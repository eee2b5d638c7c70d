import { allOf, anyOf, type Condition, containsFolded, containsWhole } from './conditions';

const ROWS = [
  ['2', 'deux', 'deuxieme', 'ii'],
  ['3', 'trois', 'troisieme', 'iii'],
  ['4', 'quatre', 'iv'],
  ['5', 'cinq', 'v'],
  ['6', 'six', 'vi'],
  ['7', 'sept', 'vii'],
  ['8', 'huit', 'viii'],
  ['9', 'neuf', 'ix'],
  ['10', 'dix', 'x'],
  ['11', 'onze', 'xi'],
  ['12', 'douze', 'xii'],
];

// A Roman figure comes last, and isn't looked up: typed, "v" is rather a letter.
const FORMS = new Map(ROWS.flatMap((forms) => forms.slice(0, -1).map((form) => [form, forms] as const)));

type NumberedSearch = {
  /** How a column holds a word as it was typed. */
  holds?: (column: string, word: string) => Condition;
  formsOf?: (word: string) => readonly string[];
};

/** The other ways in which titles write a number that was typed, folded: "deux", "deuxieme" and "ii" for "2". */
export function otherNumerals(word: string): readonly string[] {
  return FORMS.get(word)?.filter((form) => form !== word) ?? [];
}

/** The folded words with their number in each of its other forms: "les trois freres" for "les 3 freres". */
export function withOtherNumerals(words: readonly string[]): string[][] {
  const number = words.find((word) => otherNumerals(word).length > 0) ?? '';
  return otherNumerals(number).map((other) => words.map((word) => (word === number ? other : word)));
}

/** Whether a folded column holds every word. Beside others, a number may also be a whole word there in another form. */
export function containsAllNumbered(
  column: string,
  words: readonly string[],
  { holds = containsFolded, formsOf = otherNumerals }: NumberedSearch = {},
): Condition {
  // A pasted text may repeat a number many times, and each has several forms.
  const distinct = [...new Set(words)];
  // Alone, "7" would find every "Sept…".
  const otherForms = (word: string) => (distinct.length > 1 ? formsOf(word) : []);
  return allOf(
    ...distinct.map((word) =>
      anyOf(holds(column, word), ...otherForms(word).map((form) => containsWhole(column, form))),
    ),
  );
}
