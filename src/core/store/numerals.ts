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

/** The other ways in which titles write a number that was typed, folded: "deux", "deuxieme" and "ii" for "2". */
export function otherNumerals(word: string): readonly string[] {
  return FORMS.get(word)?.filter((form) => form !== word) ?? [];
}
