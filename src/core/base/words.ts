export const NARROW_NO_BREAK_SPACE = '\u202f';

/** The rounded count, its digits grouped by three. */
export function groupDigits(count: number, separator: string = NARROW_NO_BREAK_SPACE): string {
  return String(Math.round(count)).replace(/\B(?=(?:\d{3})+$)/g, separator);
}

export function capitalise(text: string): string {
  return text.charAt(0).toUpperCase() + text.slice(1);
}

/** "a", "a et b", "a, b et c" */
export function joinWithEt(items: readonly string[]): string {
  return items.length > 1 ? `${items.slice(0, -1).join(', ')} et ${items.at(-1)}` : items.join('');
}
