/** Items set apart by "|" or by line ends, so that a long list takes few lines. */
export function list(text: string): string[] {
  return text
    .split(/[|\n]/)
    .map((item) => item.trim())
    .filter(Boolean);
}
