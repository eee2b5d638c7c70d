/*
 * Cuts a query into folded words and lets patterns claim them. The joined line and the tokens hold
 * the same words at matching positions, and take updates both together, so a later pattern no
 * longer sees what an earlier one took.
 */
import { fold } from '@/core/base';

export type QueryToken = { text: string; folded: string; consumed: boolean };

const TOKEN = /[\p{L}\p{N}+]+['’]?/gu;

/**
 * A query being read. Patterns match its folded words, joined by spaces. Consumed words are overwritten with
 * "#", so that positions stay valid and no word is used twice.
 */
export class Scan {
  readonly tokens: QueryToken[];
  private line: string;

  constructor(raw: string) {
    // A word that folds to nothing is dropped, as it would leave two spaces in a row in the line.
    this.tokens = (raw.match(TOKEN) ?? [])
      .map((text) => ({ text, folded: fold(text), consumed: false }))
      .filter(({ folded }) => folded !== '');
    this.line = this.tokens.map(({ folded }) => folded).join(' ');
  }

  get tokenCount(): number {
    return this.tokens.length;
  }

  find(pattern: RegExp): RegExpExecArray | null {
    return pattern.exec(this.line);
  }

  findAll(pattern: RegExp): RegExpExecArray[] {
    return [...this.line.matchAll(new RegExp(pattern, 'g'))];
  }

  has(pattern: RegExp): boolean {
    return pattern.test(this.line);
  }

  take({ index: from, 0: matched }: RegExpExecArray): void {
    const to = from + matched.length;
    let tokenStart = 0;
    for (const token of this.tokens) {
      const tokenEnd = tokenStart + token.folded.length;
      // A token that the match touches even in part is consumed whole.
      if (tokenStart < to && from < tokenEnd) token.consumed = true;
      tokenStart = tokenEnd + 1;
    }
    this.line = this.line.slice(0, from) + '#'.repeat(matched.length) + this.line.slice(to);
  }

  takeAll(pattern: RegExp): RegExpExecArray[] {
    const taken: RegExpExecArray[] = [];
    // The loop ends because take blanks what find returned, so the pattern must need at least one
    // character other than "#".
    for (let match = this.find(pattern); match; match = this.find(pattern)) {
      this.take(match);
      taken.push(match);
    }
    return taken;
  }
}
