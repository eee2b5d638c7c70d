/** A letter's width in a word of wide letters, in font sizes. */
const WIDE_LETTER = 0.6;

/** The greatest size up to `size` at which no word of the text is wider than `room`, and would be broken. */
export function fitWords(text: string, { size, room }: { size: number; room: number }): number {
  const longest = Math.max(1, ...text.split(/\s+/).map((word) => word.length));
  return Math.min(size, Math.floor(room / (longest * WIDE_LETTER)));
}
