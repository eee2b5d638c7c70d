import { chunk, forEachSliced, type TimeSlicer } from '@/core/base';
import { type Condition, condition } from './conditions';
import type { Database } from './database';
import type { SqlDriver, SqlParams, SqlReader } from './sql-driver';
import { placeholders } from './statements';

export const IDS_PER_STATEMENT = 400;
const ROWS_PER_PAGE = 2000;
const ROWS_PER_STRETCH = 1000;
const KEY_PREFIX_LENGTH = 7;

/** About as many rows as are written in ten milliseconds. */
export const ROWS_PER_STEP = 400;

// Each commit writes out again every index page it touched, so fewer commits are much faster; but a
// write that arrives meanwhile has to wait for the whole commit.
const MAX_STEPS_PER_TRANSACTION = 12;
const LARGE_TRANSACTION_STEPS = 4;

export type WriteStep = (driver: SqlDriver) => Promise<unknown>;

/** Runs a query for each slice of the ids, repeats removed. `sqlFor` receives the "?" marks of a slice. */
export async function selectByIds<Row>(
  reader: SqlReader,
  ids: readonly string[],
  sqlFor: (marks: string) => string,
  paramsAfter: SqlParams = [],
): Promise<Row[]> {
  const slices: Row[][] = [];
  for (const slice of chunk([...new Set(ids)], IDS_PER_STATEMENT)) {
    slices.push(await reader.all<Row>(sqlFor(placeholders(slice.length)), [...slice, ...paramsAfter]));
  }
  return slices.flat();
}

/** The same for a statement that writes. */
export async function runByIds(
  driver: SqlDriver,
  ids: readonly string[],
  sqlFor: (marks: string) => string,
  paramsAfter: SqlParams = [],
): Promise<void> {
  for (const slice of chunk([...new Set(ids)], IDS_PER_STATEMENT)) {
    await driver.run(sqlFor(placeholders(slice.length)), [...slice, ...paramsAfter]);
  }
}

/**
 * Reads a long result page by page, yielding to the event loop in between. The query is ordered by a unique
 * text column, and its last "?" receives that of the last row read.
 */
export async function selectInPages<Row, Item>(
  reader: SqlReader,
  slicer: TimeSlicer,
  query: { sql: string; params?: SqlParams; cursorOf: (row: Row) => string; toItem: (row: Row) => Item },
): Promise<Item[]> {
  const items: Item[] = [];
  let cursor = '';
  for (;;) {
    const page = await reader.all<Row>(`${query.sql} LIMIT ${ROWS_PER_PAGE}`, [
      ...(query.params ?? []),
      cursor,
    ]);
    for (const row of page) items.push(query.toItem(row));
    const last = page[ROWS_PER_PAGE - 1];
    if (last === undefined) return items;
    cursor = query.cursorOf(last);
    await slicer.maybeYield();
  }
}

/**
 * Walks a table in storage order. `read` receives the condition that selects one stretch of it, so a
 * statement stays short however few rows it keeps, and other reads on the connection get in between.
 */
export async function forEachStretch(
  reader: SqlReader,
  slicer: TimeSlicer,
  table: string,
  read: (stretch: Condition) => Promise<void>,
): Promise<void> {
  const last = await reader.get<{ position: number | null }>(`SELECT MAX(rowid) AS position FROM ${table}`);
  for (let after = 0; after < (last?.position ?? 0); after += ROWS_PER_STRETCH) {
    await read(condition(`${table}.rowid > ? AND ${table}.rowid <= ?`, after, after + ROWS_PER_STRETCH));
    await slicer.maybeYield();
  }
}

/**
 * Brings neighbouring canonical keys, or their rows, together: a transaction then touches a few pages of the
 * indexes rather than all of them, which halves the time. Unlike a full sort, it can yield to the event loop.
 */
export async function roughlyInKeyOrder<Row extends string | { canonicalKey: string }>(
  rows: readonly Row[],
  slicer: TimeSlicer,
): Promise<Row[]> {
  const buckets = new Map<string, Row[]>();
  await forEachSliced(rows, slicer, (row) => {
    const prefix = (typeof row === 'string' ? row : row.canonicalKey).slice(0, KEY_PREFIX_LENGTH);
    const bucket = buckets.get(prefix);
    if (bucket) bucket.push(row);
    else buckets.set(prefix, [row]);
  });
  return [...buckets.keys()].sort().flatMap((prefix) => buckets.get(prefix) ?? []);
}

/** One step for each slice of the items. */
export function stepsOver<Item>(
  items: readonly Item[],
  write: (driver: SqlDriver, slice: Item[]) => Promise<unknown>,
  itemsPerStep = ROWS_PER_STEP,
): WriteStep[] {
  return chunk(items, itemsPerStep).map((slice) => (driver) => write(driver, slice));
}

/**
 * Long work that never keeps another write waiting for more than a step. Each step is all or nothing,
 * the whole is not: only for work whose half-done state does no harm.
 */
export async function writeInSteps(
  database: Database,
  slicer: TimeSlicer,
  steps: readonly WriteStep[],
): Promise<void> {
  let doneCount = 0;
  const nextSteps = async (driver: SqlDriver) => {
    for (const step of steps.slice(doneCount, doneCount + MAX_STEPS_PER_TRANSACTION)) {
      await step(driver);
      doneCount++;
      await slicer.maybeYield();
      if (database.hasWaitingWrites) return;
    }
  };
  // The last transaction of long work may be small, but its commit would also checkpoint what is left.
  const isLarge = steps.length >= LARGE_TRANSACTION_STEPS;
  while (doneCount < steps.length) {
    await (isLarge ? database.largeTransaction(nextSteps, slicer) : database.transaction(nextSteps));
    await slicer.maybeYield();
  }
}
