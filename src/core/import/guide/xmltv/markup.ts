import { decodeEntities } from '@/core/base';

export type ChildTag = { opening: RegExp; closing: RegExp };

type Child = { attributes: string; content: string; end: number };

const CDATA_OPENING = '<![CDATA[';
const CDATA_CLOSING = ']]>';
const TAGS = /<[^>]*>/g;

export function attribute(name: string): RegExp {
  return new RegExp(`\\s${name}\\s*=\\s*(?:"([^"]*)"|'([^']*)')`, 'i');
}

export function childTag(name: string): ChildTag {
  return { opening: new RegExp(`<${name}\\b`, 'gi'), closing: closingTag(name) };
}

/** Matches the "<" alone, so that `indexOfMatch` can find it. */
export function closingTag(name: string): RegExp {
  return new RegExp(`<(?=/${name}[\\s>])`, 'gi');
}

/** Where a global pattern of one character next matches, or -1. Unlike `exec`, it leaves no garbage. */
export function indexOfMatch(text: string, pattern: RegExp, from: number): number {
  pattern.lastIndex = from;
  return pattern.test(text) ? pattern.lastIndex - 1 : -1;
}

export function attr(attributes: string, pattern: RegExp): string | null {
  const match = pattern.exec(attributes);
  return match && decodeEntities(match[1] ?? match[2] ?? '');
}

/** The text of the first such child; empty when there is none. */
export function textOf(body: string, tag: ChildTag): string {
  const child = findChild(body, tag, 0);
  return child ? plainText(child.content) : '';
}

/** The non-empty texts of all such children. */
export function textsOf(body: string, tag: ChildTag): string[] {
  const texts: string[] = [];
  for (let child = findChild(body, tag, 0); child; child = findChild(body, tag, child.end)) {
    const text = plainText(child.content);
    if (text) texts.push(text);
  }
  return texts;
}

/** The different texts of such children in the language of the first: it is the only attribute that they have. */
export function joinedTextOf(body: string, tag: ChildTag): string {
  const texts = new Set<string>();
  const first = findChild(body, tag, 0);
  for (let child = first; child; child = findChild(body, tag, child.end)) {
    if (child.attributes === first?.attributes) texts.add(plainText(child.content));
  }
  texts.delete('');
  return [...texts].join(', ');
}

/** The attribute text of the first such tag, whether or not it is ever closed. */
export function attributesOf(body: string, tag: ChildTag): string {
  return findOpening(body, tag, 0)?.attributes ?? '';
}

function findOpening(body: string, { opening }: ChildTag, from: number): Child | null {
  opening.lastIndex = from;
  if (!opening.test(body)) return null;
  const tagEnd = body.indexOf('>', opening.lastIndex);
  return tagEnd < 0
    ? null
    : { attributes: body.slice(opening.lastIndex, tagEnd), content: '', end: tagEnd + 1 };
}

/** Passes over self-closing tags: an empty title in one language may come before the one that has words. */
function findChild(body: string, tag: ChildTag, from: number): Child | null {
  let opened = findOpening(body, tag, from);
  while (opened?.attributes.endsWith('/')) opened = findOpening(body, tag, opened.end);
  if (!opened) return null;
  const end = indexOfMatch(body, tag.closing, opened.end);
  return end < 0 ? null : { attributes: opened.attributes, content: body.slice(opened.end, end), end };
}

function plainText(content: string): string {
  const text = content.trim();
  if (!text.includes('<')) return decodeEntities(text).trim();
  if (text.startsWith(CDATA_OPENING) && text.endsWith(CDATA_CLOSING)) {
    return text.slice(CDATA_OPENING.length, -CDATA_CLOSING.length).trim();
  }
  // Past the last ">" no tag can end, and the pattern would search to the end from every "<".
  const tagsEnd = text.lastIndexOf('>') + 1;
  return decodeEntities(text.slice(0, tagsEnd).replace(TAGS, '') + text.slice(tagsEnd)).trim();
}
