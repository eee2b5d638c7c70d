import { parseJson } from '@/core/base';

const GAP_TO_NEXT_OBJECT = /^\s*,\s*\{/;
const GAP_LOOKAHEAD = 64;
const CUTS_PER_ATTEMPT = 4;

/**
 * Reads a JSON text piece by piece. When it is a list of objects, they come out as they arrive, so that a
 * list of 100 MB is never held or parsed in one go.
 *
 * Finding where an item ends takes no scanner: the text is cut at a "},{", and the cut was between two items
 * exactly when what precedes it parses as a list.
 */
export class JsonListReader {
  /** What is still to be read, as a JSON text of its own: "[" is put back after every cut. */
  private text = '';
  private nextAttemptLength = 0;

  push(piece: string): unknown[] {
    this.text = this.text === '' ? piece.trimStart() : this.text + piece;
    if (this.text.length < this.nextAttemptLength) return [];
    const items = this.text.startsWith('[') ? this.takeItems() : null;
    // Doubling keeps the time linear for a text that can never be cut.
    this.nextAttemptLength = items ? 0 : this.text.length * 2;
    return items ?? [];
  }

  /** The items that `push` has not returned, as a JSON list; the whole text when it is not a list. */
  rest(): string {
    return this.text;
  }

  private takeItems(): unknown[] | null {
    const { text } = this;
    let cuts = 0;
    for (let end = text.lastIndexOf('}'); end > 0; end = text.lastIndexOf('}', end - 1)) {
      const gap = GAP_TO_NEXT_OBJECT.exec(text.slice(end + 1, end + GAP_LOOKAHEAD))?.[0];
      if (gap === undefined) continue;
      const items = parseJson(`${text.slice(0, end + 1)}]`);
      if (Array.isArray(items)) {
        this.text = `[${text.slice(end + gap.length)}`;
        return items;
      }
      if (++cuts === CUTS_PER_ATTEMPT) break;
    }
    return null;
  }
}
