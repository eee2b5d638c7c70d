/**
 * Turns the text of a directive into a duration, attributes and a title, in one walk from left to
 * right. An index moves over runs of name characters; at an equals sign the value reader stores
 * the value and returns where the walk goes on. The walk ends at the first comma that does not
 * introduce another attribute, and what follows is the title. Text that fits no rule is stepped
 * over rather than refused.
 */
export type Attributes = Record<string, string>;

export type ExtinfLine = { duration: number; attrs: Attributes; title: string };

const TAB = 0x09;
const SPACE = 0x20;
const DOUBLE_QUOTE = 0x22;
const SINGLE_QUOTE = 0x27;
const COMMA = 0x2c;
const EQUALS = 0x3d;

/** A comma that some playlists put before an attribute: '-1,tvg-id="tf1" group-title="TNT",TF1'. */
export const COMMA_BEFORE_ATTRIBUTE = ', *[\\w.:-]+="';
/**
 * The sticky flag tests the one comma at `lastIndex` instead of searching further on, so
 * `lastIndex` must be set before each test.
 */
const STRAY_COMMA = new RegExp(COMMA_BEFORE_ATTRIBUTE, 'y');

const IS_DURATION_CHARACTER = asciiTable(/[-+0-9.]/);
const IS_NAME_CHARACTER = asciiTable(/[\w.:-]/);

/** Reads the text that follows "#EXTINF:". */
export function parseExtinf(text: string): ExtinfLine {
  let index = 0;
  while (isBlank(text.charCodeAt(index))) index++;
  const durationEnd = endOfRun(text, index, IS_DURATION_CHARACTER);
  // The longest numeric start counts: "10.5.1" gives 10.5. An empty run gives NaN, which becomes
  // -1 in the result.
  const duration = Number.parseFloat(text.slice(index, durationEnd));
  const attrs: Attributes = {};

  index = durationEnd;
  while (index < text.length && !endsAttributes(text, index)) {
    const nameEnd = endOfRun(text, index, IS_NAME_CHARACTER);
    // Stepping over a character that cannot start a name keeps the loop from standing still.
    if (nameEnd === index) index++;
    else if (text.charCodeAt(nameEnd) !== EQUALS) index = nameEnd;
    else index = readValue(text, nameEnd + 1, attrs, text.slice(index, nameEnd).toLowerCase());
  }
  return { duration: Number.isFinite(duration) ? duration : -1, attrs, title: text.slice(index + 1).trim() };
}

/** Reads the text that follows "#EXTM3U". */
export function parseHeader(text: string): Attributes {
  // The duration keeps the header's own text from being read as one, and the comma closes the
  // attributes.
  return parseExtinf(`-1 ${text},`).attrs;
}

function endsAttributes(text: string, index: number): boolean {
  if (text.charCodeAt(index) !== COMMA) return false;
  STRAY_COMMA.lastIndex = index;
  return !STRAY_COMMA.test(text);
}

/** Stores the value that begins at `start`, and returns the position after it. */
function readValue(text: string, start: number, attrs: Attributes, name: string): number {
  const first = text.charCodeAt(start);
  const isQuoted = first === DOUBLE_QUOTE || first === SINGLE_QUOTE;
  const closingQuote = isQuoted ? text.indexOf(text.charAt(start), start + 1) : -1;
  let end = closingQuote;
  if (end < 0) end = isQuoted ? endOfUnclosedValue(text, start) : endOfBareValue(text, start);

  // Checking for a string keeps inherited properties, such as "constructor", from being taken for a value.
  if (typeof attrs[name] !== 'string') attrs[name] = text.slice(isQuoted ? start + 1 : start, end).trim();
  return closingQuote < 0 ? end : end + 1;
}

function endOfUnclosedValue(text: string, start: number): number {
  // The last comma is taken as the title's, so 'a="open, still,Title' gives "open, still" and
  // leaves "Title".
  const lastComma = text.lastIndexOf(',');
  return lastComma > start ? lastComma : text.length;
}

function endOfBareValue(text: string, start: number): number {
  let end = start;
  while (end < text.length && !isBlank(text.charCodeAt(end)) && text.charCodeAt(end) !== COMMA) end++;
  return end;
}

function endOfRun(text: string, start: number, belongs: Uint8Array): number {
  let end = start;
  // A code beyond the table reads as undefined, so a character outside ASCII ends the run.
  while (end < text.length && belongs[text.charCodeAt(end)] === 1) end++;
  return end;
}

function isBlank(code: number): boolean {
  return code === SPACE || code === TAB;
}

function asciiTable(pattern: RegExp): Uint8Array {
  return Uint8Array.from({ length: 128 }, (_, code) => Number(pattern.test(String.fromCharCode(code))));
}
