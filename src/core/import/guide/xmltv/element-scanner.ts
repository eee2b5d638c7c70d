import { closingTag, indexOfMatch } from './markup';

export type GuideElement = { name: 'channel' | 'programme'; attributes: string; body: string };

/** An element that is still open after this much text is broken, and is skipped. */
export const MAX_ELEMENT_LENGTH = 262_144;

const TAG_OF_INTEREST = /<(channel|programme|\/tv)(?=\W)/gi;
const LONGEST_TAG_LENGTH = '</programme>'.length;

/**
 * Finds the channels and programmes of a document that comes in slices. What it finds doesn't depend on where
 * the slices end, and it searches no stretch of text twice.
 */
export class ElementScanner {
  /** Whether the closing tag of the root came after the last element: a document without it was cut. */
  isClosed = false;

  private buffer = '';
  private readonly searches = {
    tagEnd: new ForwardSearch(/>/g),
    channel: new ForwardSearch(closingTag('channel')),
    programme: new ForwardSearch(closingTag('programme')),
  };

  /** The elements that this slice completes. After the last slice, it no longer waits for unclosed elements. */
  scan(slice: string, isLast: boolean): GuideElement[] {
    this.buffer += slice;
    const elements: GuideElement[] = [];
    let at = 0;
    for (;;) {
      TAG_OF_INTEREST.lastIndex = at;
      const tag = TAG_OF_INTEREST.exec(this.buffer);
      if (!tag) {
        this.dropBefore(Math.max(at, this.buffer.length - LONGEST_TAG_LENGTH));
        return elements;
      }
      at = TAG_OF_INTEREST.lastIndex;
      const name = tag[1]?.toLowerCase();
      if (name !== 'channel' && name !== 'programme') {
        this.isClosed = true;
        continue;
      }

      this.isClosed = false;
      const found = this.readElement(name, at);
      if (found) {
        elements.push(found.element);
        at = found.end;
      } else if (!isLast && this.buffer.length - at <= MAX_ELEMENT_LENGTH + LONGEST_TAG_LENGTH) {
        this.dropBefore(tag.index);
        return elements;
      }
    }
  }

  private readElement(
    name: GuideElement['name'],
    from: number,
  ): { element: GuideElement; end: number } | null {
    const limit = from + MAX_ELEMENT_LENGTH;
    const tagEnd = this.searches.tagEnd.find(this.buffer, from);
    if (tagEnd > limit) return null;
    const attributes = this.buffer.slice(from, tagEnd);
    if (attributes.endsWith('/')) return { element: { name, attributes, body: '' }, end: tagEnd };
    const end = this.searches[name].find(this.buffer, tagEnd);
    return end > limit
      ? null
      : { element: { name, attributes, body: this.buffer.slice(tagEnd + 1, end) }, end };
  }

  private dropBefore(index: number): void {
    this.buffer = this.buffer.slice(index);
    for (const search of Object.values(this.searches)) search.shift(index);
  }
}

/** A search through a growing text that remembers how far it has searched without a match. */
class ForwardSearch {
  private searchedTo = 0;

  constructor(private readonly pattern: RegExp) {}

  /** The first match at or after `from`, which must never go back; infinity when there is none yet. */
  find(text: string, from: number): number {
    const index = indexOfMatch(text, this.pattern, Math.max(from, this.searchedTo));
    this.searchedTo = index < 0 ? text.length - LONGEST_TAG_LENGTH : index;
    return index < 0 ? Number.POSITIVE_INFINITY : index;
  }

  shift(dropped: number): void {
    this.searchedTo -= dropped;
  }
}
