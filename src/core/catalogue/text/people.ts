/*
 * Extracts people's names from free credits text. Labels, "n/a" and bracketed parts are removed
 * first, then the text is cut at conjunctions and separators, and each piece is trimmed, checked
 * for the look of a name and stored under its folded key. The Map gives both the order of
 * appearance and the removal of duplicates.
 */
import { fold } from '@/core/base';
import { NAME_PARTICLES, PLACEHOLDER_NAMES, ROLE_LABELS } from './people-tables';

const MAX_PEOPLE = 40;
const MAX_NAME_LENGTH = 48;
const MAX_NAME_WORDS = 6;

/**
 * The lookahead demands that the label ends there, so "dir" doesn't eat the start of "Dirk", nor
 * "cast" that of "Castor".
 */
const ROLE_LABEL = new RegExp(
  `^(?:${ROLE_LABELS.map(labelPattern).join('|')})(?![\\p{L}\\p{N}])\\s*[:.\\-–—]?\\s*`,
  'iu',
);
/**
 * Captures the character before it so that the replacement can put it back. Requiring a non-letter
 * there leaves "Ken/Ann" alone.
 */
const NOT_AVAILABLE = /(^|[^\p{L}\p{N}])n\s*\/\s*a(?![\p{L}\p{N}])/giu;
const CONJUNCTION = /\s(?:et|and|&)\s/gi;
const SEPARATORS = /[,;/|·•\r\n]+/;
const EDGE_CHARACTER = /[\s"'“”«».:\-–—*]/;
const WHITESPACE = /\s+/g;
const LETTER = /\p{L}/u;
// "d’Ormesson" and "al-Mansour" are names.
const LOWER_CASE_START = /^\p{Ll}(?!\p{Ll}*['’-]\p{Lu})/u;
const OPENING_BRACKET = /[([]/;

/** The distinct names in a panel's free credits text, in order. */
export function parsePeople(text: string | null | undefined, max = MAX_PEOPLE): string[] {
  if (!text) return [];
  // "n/a" must go before the split, since "/" is a separator and would leave two stray letters.
  const credits = withoutRoleLabels(text.trim()).replace(NOT_AVAILABLE, '$1,');
  const people = new Map<string, string>();
  for (const piece of withoutBracketedParts(credits).replace(CONJUNCTION, ',').split(SEPARATORS)) {
    if (people.size >= max) break;
    // The first trim uncovers a label behind quotes or dashes; the second cleans what remains once
    // it is gone.
    const name = trimEdges(withoutRoleLabels(trimEdges(piece))).replace(WHITESPACE, ' ');
    if (!looksLikeName(name)) continue;
    const key = personKey(name);
    // The first spelling wins: "LEA SEYDOUX" is dropped after "Léa Seydoux".
    if (key.length >= 2 && !PLACEHOLDER_NAMES.has(key) && !people.has(key)) people.set(key, name);
  }
  return [...people.values()];
}

export function personKey(name: string): string {
  return fold(name);
}

function looksLikeName(name: string): boolean {
  if (name.length > MAX_NAME_LENGTH || !LETTER.test(name)) return false;
  const words = name.split(' ');
  if (words.length > MAX_NAME_WORDS) return false;
  // In text of a single case, capitals say nothing about names, so the check on lower-case words
  // is skipped.
  const hasOneCase = name === name.toLowerCase() || name === name.toUpperCase();
  return hasOneCase || words.every((word) => !LOWER_CASE_START.test(word) || NAME_PARTICLES.has(fold(word)));
}

function withoutRoleLabels(text: string): string {
  // Runs twice because labels can follow each other, as in "Casting: avec".
  return text.replace(ROLE_LABEL, '').replace(ROLE_LABEL, '');
}

// Scanned by hand, like the edges below: a pattern would start over at every bracket that is never closed.
function withoutBracketedParts(text: string): string {
  if (!OPENING_BRACKET.test(text)) return text;
  const lastParenthesis = text.lastIndexOf(')');
  const lastBracket = text.lastIndexOf(']');
  let kept = '';
  let from = 0;
  for (let at = 0; at < text.length; at++) {
    // Only a bracket with a closing one somewhere after it counts, so the indexOf below can't
    // return -1 and send the loop back.
    const isParenthesis = text[at] === '(' && at < lastParenthesis;
    if (!isParenthesis && !(text[at] === '[' && at < lastBracket)) continue;
    kept += `${text.slice(from, at)} `;
    // Jumps to the first closing bracket, so nested brackets of the same kind are not balanced.
    at = text.indexOf(isParenthesis ? ')' : ']', at);
    from = at + 1;
  }
  return kept + text.slice(from);
}

function trimEdges(text: string): string {
  let from = 0;
  let to = text.length;
  while (from < to && EDGE_CHARACTER.test(text.charAt(from))) from++;
  while (to > from && EDGE_CHARACTER.test(text.charAt(to - 1))) to--;
  return text.slice(from, to);
}

function labelPattern(label: string): string {
  // Lets each accented letter also match a plain "e": "réalisé par" becomes "r[eé]alis[eé]\s+par".
  return label.replace(/[éè]/g, '[e$&]').replace(/ /g, '\\s+');
}
