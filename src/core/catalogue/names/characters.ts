const COMBINING_MARKS = /[\u0300-\u036f]/g;
const NON_ASCII = /[\u0080-\uffff]/;
const UNTIDY_SPACE = /\s{2,}|[^\S ]/g;

export function upperWithoutAccents(text: string): string {
  return (NON_ASCII.test(text) ? text.normalize('NFD').replace(COMBINING_MARKS, '') : text).toUpperCase();
}

export function tidySpaces(text: string): string {
  return text.replace(UNTIDY_SPACE, ' ').trim();
}

/** Removes the `leading` characters from the start of a text and the `trailing` ones from its end. */
export function trimCharacters(text: string, leading: string, trailing = leading): string {
  // A pattern anchored at the end would take quadratic time on a long run in the middle.
  let start = 0;
  let end = text.length;
  while (start < end && leading.includes(text.charAt(start))) start++;
  while (end > start && trailing.includes(text.charAt(end - 1))) end--;
  return text.slice(start, end);
}
