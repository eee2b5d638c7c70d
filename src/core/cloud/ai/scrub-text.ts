import { collapseSpaces } from '@/core/base';

// Texts come from strangers' panels, so each pattern reads a stretch of text once, whatever it holds.
// biome-ignore lint/suspicious/noControlCharactersInRegex: they are what it looks for
const CONTROL = /[\u0000-\u001f\u007f]/g;
// The group takes a word that turns out not to be a scheme, so that its letters aren't tried one by one.
const LINK_OR_WORD = /\b(?:www\.\S*|[a-z][a-z0-9+.-]*:\/\/\S*|([a-z](?:(?!\bwww\.)[a-z0-9+.-])*))/gi;
const ADDRESS_PIECE = /[^\s@/]+@?/g;
const USER_NAME = /\b[\w.-]+(:?)/g;
const WORD = /\S+/g;
const ASSIGNMENT = /\b(?:user(?:name)?|pass(?:word)?|pwd|token|secret|api[_-]?key)\s*[=:]\s*\S+/gi;

/** The text without links, mail addresses, credentials and control characters. */
export function scrubText(text: string): string {
  return collapseSpaces(
    text
      .replace(CONTROL, ' ')
      .replace(LINK_OR_WORD, (_, word?: string) => word ?? ' ')
      .replace(ADDRESS_PIECE, withoutCredentials)
      .replace(WORD, (word) => (isMailAddress(word) ? ' ' : word))
      .replace(ASSIGNMENT, ' '),
  );
}

/** Blanks "name:password@" at the end of a piece. */
function withoutCredentials(piece: string): string {
  if (!piece.endsWith('@')) return piece;
  for (const { 0: name, 1: colon, index } of piece.matchAll(USER_NAME)) {
    const hasPassword = index + name.length < piece.length - 1;
    if (colon && hasPassword) return `${piece.slice(0, index)} `;
  }
  return piece;
}

function isMailAddress(word: string): boolean {
  const at = word.indexOf('@', 1);
  return at > 0 && word.lastIndexOf('.', word.length - 2) > at + 1;
}
