import { chunk, spellOut } from '@/core/base';
import type { SqlValue } from './sql-driver';
import { placeholders } from './statements';

/** A boolean SQL expression and the values of its "?" marks, in order. */
export type Condition = { sql: string; params: readonly SqlValue[] };

const LAST_CODE_POINT = '\u{10FFFF}';
const MAX_CHAIN_LENGTH = 100;
const TWO_LETTERS = /oe/g;

export function condition(sql: string, ...params: SqlValue[]): Condition {
  return { sql, params };
}

/** True when there is no condition. Those given as `false` are left out. */
export function allOf(...conditions: (Condition | false)[]): Condition {
  return joined(conditions, ' AND ', '1');
}

/** False when there is no condition. Those given as `false` are left out. */
export function anyOf(...conditions: (Condition | false)[]): Condition {
  return joined(conditions, ' OR ', '0');
}

export function isAmong(column: string, values: readonly SqlValue[]): Condition {
  return { sql: `${column} IN (${placeholders(values.length)})`, params: values };
}

export function containsAll(column: string, terms: readonly string[]): Condition {
  return allOf(...terms.map((term) => anySpelling(term, (spelling) => contains(column, spelling))));
}

export function containsAny(column: string, terms: readonly string[]): Condition {
  return anyOf(...terms.map((term) => contains(column, term)));
}

/** The same for a column and terms that are all folded. LIKE is slow on a term whose first letter is common. */
export function containsAllFolded(column: string, terms: readonly string[]): Condition {
  // A pasted text may repeat a word many times.
  const distinct = [...new Set(terms)];
  return allOf(...distinct.map((term) => containsFolded(column, term)));
}

export function containsFolded(column: string, term: string): Condition {
  return anySpelling(term, (spelling) => condition(`instr(${column}, ?) > 0`, spelling));
}

/** A folded phrase, as whole words: "as roma" isn't in "pas romantique". */
export function containsWhole(column: string, phrase: string): Condition {
  return allOf(
    // Adding the spaces is slow, so most texts are left out before.
    containsFolded(column, phrase),
    containsFolded(`' ' || ${column} || ' '`, ` ${phrase} `),
  );
}

/** A folded text may hold "cœur" or "coeur", whichever was typed. */
export function anySpelling(term: string, test: (spelling: string) => Condition): Condition {
  const spellings = new Set([term, spellOut(term), term.replace(TWO_LETTERS, 'œ')]);
  return anyOf(...[...spellings].map(test));
}

/** A range rather than a pattern: it is exact about "_" and letter case, and an index serves it. */
export function startsWith(column: string, prefix: string): Condition {
  return condition(`${column} >= ? AND ${column} < ?`, prefix, prefix + LAST_CODE_POINT);
}

function contains(column: string, term: string): Condition {
  return condition(`${column} LIKE ? ESCAPE '\\'`, `%${term.replace(/[\\%_]/g, '\\$&')}%`);
}

function joined(conditions: (Condition | false)[], operator: string, whenEmpty: string): Condition {
  const present = conditions.filter((part) => part !== false);
  const parts = present.map(({ sql }) => sql);
  return {
    sql: parts.length === 0 ? whenEmpty : chained(parts, operator),
    params: present.flatMap(({ params }) => params),
  };
}

/** SQLite refuses a plain chain of a thousand, and a text pasted into a search has as many words. */
function chained(parts: readonly string[], operator: string): string {
  if (parts.length <= MAX_CHAIN_LENGTH) return `(${parts.join(operator)})`;
  const links = chunk(parts, MAX_CHAIN_LENGTH).map((link) => chained(link, operator));
  return chained(links, operator);
}
