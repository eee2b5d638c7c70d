import { cleanText, isFiniteNumber, parseUrl } from '@/core/base';

export const MAX_NAME_LENGTH = 80;
export const MAX_TITLE_LENGTH = 220;
export const MAX_TEXT_LENGTH = 400;

/** The normalised form of an https address without credentials; null for anything else. */
export function safeLink(value: unknown): string | null {
  const url = typeof value === 'string' ? parseUrl(value) : null;
  return url?.protocol === 'https:' && !url.username && !url.password ? url.href : null;
}

/** The cleaned text, which may be empty; null when it is too long or no text. */
export function textWithin(value: unknown, maxLength: number): string | null {
  const text = typeof value === 'string' ? cleanText(value) : null;
  return text !== null && text.length <= maxLength ? text : null;
}

export function positiveNumber(value: unknown): number | null {
  return isFiniteNumber(value) && value > 0 ? value : null;
}
