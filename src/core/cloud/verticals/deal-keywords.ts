import { collapseSpaces, uniqueBy } from '@/core/base';

export const MAX_DEAL_KEYWORDS = 10;
const MAX_KEYWORD_LENGTH = 40;

/** The keywords as written, without blanks, overlong ones and repeats. */
export function normalizeKeywords(list: readonly string[]): string[] {
  const usable = list
    .map(collapseSpaces)
    .filter((text) => text.length <= MAX_KEYWORD_LENGTH && dealFold(text));
  return uniqueBy(usable, dealFold).slice(0, MAX_DEAL_KEYWORDS);
}

/** Whole words only: "ps5" is in "PS5 Slim", "ps" is not. */
export function matchesKeyword(title: string, keyword: string): boolean {
  const words = dealFold(keyword);
  return words !== '' && ` ${dealFold(title)} `.includes(` ${words} `);
}

// Narrower than the search's fold: "+" and the letters of other scripts separate words here.
function dealFold(text: string): string {
  return text
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, ' ')
    .trim();
}
