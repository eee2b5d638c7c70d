import { withoutDiacritics } from './fold';

export const NO_BREAK_SPACE = '\u00a0';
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
  return joinWith('et', items);
}

export function joinWith(conjunction: string, items: readonly string[]): string {
  return items.length > 1
    ? `${items.slice(0, -1).join(', ')} ${conjunction} ${items.at(-1)}`
    : items.join('');
}

type Optional = string | number | false | null | undefined;

export function joinPresent(parts: readonly Optional[], separator: string): string {
  return parts.filter(Boolean).join(separator);
}

/** The parts that exist, joined by middle dots. */
export function dottedLine(...parts: Optional[]): string {
  return joinPresent(parts, ' · ');
}

/** "0 jour", "1 jour", "2 jours" */
export function counted(count: number, one: string, many = `${one}s`): string {
  return `${count} ${count > 1 ? many : one}`;
}

/** Like `counted`, with the digits grouped: "12 000 films". */
export function plural(count: number, one: string, many = `${one}s`): string {
  return `${groupDigits(count)} ${count > 1 ? many : one}`;
}

/** "1er", "2e" */
export function ordinal(rank: number): string {
  return rank === 1 ? '1er' : `${rank}e`;
}

/** "de Haaland", "d’Ali": no elision before H or Y, as most names that begin so refuse it. */
export function withDe(name: string): string {
  return `${/^[aeiouœæø]/i.test(withoutDiacritics(name)) ? 'd’' : 'de '}${name}`;
}

/** In French quotation marks, with narrow no-break spaces. */
export function quoted(text: string): string {
  return `«${NARROW_NO_BREAK_SPACE}${text}${NARROW_NO_BREAK_SPACE}»`;
}

/** Like `collapseSpaces`, and control characters count as spaces. */
export function cleanText(text: string): string {
  return collapseSpaces(text.replace(/\p{Cc}/gu, ' '));
}

/** Trimmed, with one plain space for each run of white space. */
export function collapseSpaces(text: string): string {
  return text.replace(/\s+/g, ' ').trim();
}

/** At most `maxLength` long, the ellipsis included. An emoji is never cut in two. */
export function ellipsize(text: string, maxLength: number): string {
  if (text.length <= maxLength) return text;
  return `${text.slice(0, maxLength - 1).replace(/[\ud800-\udbff]$/, '')}…`;
}
