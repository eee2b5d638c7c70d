import type { WordRows } from '@/core/catalogue/tables/word-lists';

export type WordMatch<Value> = { value: Value; text: string };

type Row<Value> = { value: Value; position: number };
type RowMatch<Value> = Row<Value> & { text: string };

// "+" and letters outside ASCII end a word, and keep it from forming a pair with the next one.
const WORD_BREAKS = /[^a-z\d ]+/g;

/** Finds a table's items in a folded text by looking its words up, however long the table is. */
export class WordTable<Value> {
  private readonly rowsByItem = new Map<string, Row<Value>>();
  private readonly pairOpeners = new Set<string>();
  private readonly stemsByInitial = new Map<string, [stem: string, row: Row<Value>][]>();

  constructor(rows: WordRows<Value>) {
    rows.forEach(([value, items], position) => {
      for (const item of items.split(',')) this.add(item.trim(), { value, position });
    });
  }

  /** The earliest row that matches, with its leftmost match. */
  first(folded: string): WordMatch<Value> | null {
    let first: RowMatch<Value> | null = null;
    for (const match of this.matches(folded)) {
      if (!first || match.position < first.position) first = match;
    }
    return first;
  }

  /** The value of every row that matches, in table order. */
  all(folded: string): Value[] {
    const matches = this.matches(folded).sort((a, b) => a.position - b.position);
    return [...new Set(matches.map((match) => match.value))];
  }

  private add(item: string, row: Row<Value>): void {
    if (item.endsWith('*')) {
      const stems = this.stemsByInitial.get(item.charAt(0)) ?? [];
      this.stemsByInitial.set(item.charAt(0), [...stems, [item.slice(0, -1), row]]);
      return;
    }
    this.rowsByItem.set(item, row);
    if (item.includes(' ')) this.pairOpeners.add(item.slice(0, item.indexOf(' ')));
  }

  private matches(folded: string): RowMatch<Value>[] {
    const matches: RowMatch<Value>[] = [];
    const note = (text: string, row: Row<Value> | undefined) => {
      if (row) matches.push({ value: row.value, position: row.position, text });
    };
    const words = folded.replace(WORD_BREAKS, '  ').split(' ');
    words.forEach((word, index) => {
      note(word, this.rowsByItem.get(word) ?? this.rowOfStem(word));
      if (!this.pairOpeners.has(word)) return;
      const pair = `${word} ${words[index + 1] ?? ''}`;
      note(pair, this.rowsByItem.get(pair));
    });
    return matches;
  }

  private rowOfStem(word: string): Row<Value> | undefined {
    return this.stemsByInitial.get(word.charAt(0))?.find(([stem]) => word.startsWith(stem))?.[1];
  }
}
