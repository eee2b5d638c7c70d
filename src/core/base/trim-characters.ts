/** Removes the `leading` characters from the start of a text and the `trailing` ones from its end. */
export function trimCharacters(text: string, leading: string, trailing = leading): string {
  // A pattern anchored at the end would take quadratic time on a long run in the middle.
  let start = 0;
  let end = text.length;
  while (start < end && leading.includes(text.charAt(start))) start++;
  while (end > start && trailing.includes(text.charAt(end - 1))) end--;
  return text.slice(start, end);
}
