import { type Attributes, COMMA_BEFORE_ATTRIBUTE, type ExtinfLine, parseExtinf } from './extinf';

/** Matches a whole number, these attributes in this order with their values in double quotes, and a comma. */
type Layout = { names: string[]; pattern: RegExp };

const RECENT_LAYOUTS = 4;
// Bounds the number and size of the patterns, for a playlist whose lines all differ or are very long.
const MAX_LAYOUTS = 64;
const MAX_NAMES_LENGTH = 256;

/**
 * `parseExtinf` for a whole playlist. A line is nearly always laid out like one just before it, and one
 * match then reads it several times faster than a walk through its characters.
 */
export function createExtinfReader(): (text: string) => ExtinfLine {
  const layouts = new Map<string, Layout>();
  let recent: Layout[] = [];

  return (text) => {
    for (const { names, pattern } of recent) {
      const match = pattern.exec(text);
      if (match) return lineOf(text, match, names);
    }

    const line = parseExtinf(text);
    const names = Object.keys(line.attrs);
    const key = names.join();
    const canLearn = layouts.size < MAX_LAYOUTS && key.length <= MAX_NAMES_LENGTH;
    if (canLearn && !layouts.has(key)) layouts.set(key, layoutOf(names));
    const layout = layouts.get(key);
    if (layout && !recent.includes(layout)) recent = [layout, ...recent].slice(0, RECENT_LAYOUTS);
    return line;
  };
}

function layoutOf(names: string[]): Layout {
  // The dot is the only character of a name that means something in a pattern.
  const attributes = names.map((name) => ` ${name.replace(/\./g, '\\.')}="([^"]*)"`).join('');
  return { names, pattern: new RegExp(`^(-?\\d{1,9})${attributes} ?(?!${COMMA_BEFORE_ATTRIBUTE}),`, 'i') };
}

function lineOf(text: string, match: RegExpExecArray, names: readonly string[]): ExtinfLine {
  const attrs: Attributes = {};
  let group = 2;
  for (const name of names) attrs[name] = match[group++]?.trim() ?? '';
  // Nearly every entry has this duration, and V8 converts a negative number slowly.
  const duration = match[1] === '-1' ? -1 : Number(match[1]);
  return { duration, attrs, title: text.slice(match[0].length).trim() };
}
