import { chunk } from '@/core/base';
import type { SqlDriver, SqlParams, SqlValue } from './sql-driver';

const MAX_BOUND_PARAMETERS = 900;
const ROWS_PER_PACK = 1000;
// How JSON writes a NUL and half a surrogate pair, which SQLite would not read back as a bound text.
const UNPACKABLE_ESCAPE = /\\u(?:0000|d)/;

type Insert = { head: string; columnCount: number; tail: string };

/** "?,?,?" for an IN list. */
export function placeholders(count: number): string {
  return '?,'.repeat(count).slice(0, -1);
}

/** Inserts with as few statements as possible. All or nothing only through a transaction's driver. */
export async function insertMany(
  driver: SqlDriver,
  head: string,
  columnCount: number,
  rows: readonly SqlParams[],
  tail = '',
): Promise<void> {
  const insert = { head, columnCount, tail };
  if (!driver.isBridged) return insertBound(driver, insert, rows);
  for (const slice of chunk(rows, ROWS_PER_PACK)) {
    const pack = packOf(slice);
    await (pack === null ? insertBound(driver, insert, slice) : driver.run(unpackingSql(insert), [pack]));
  }
}

export async function inTransaction<T>(driver: SqlDriver, work: () => Promise<T>): Promise<T> {
  await driver.exec('BEGIN IMMEDIATE');
  try {
    const result = await work();
    await driver.exec('COMMIT');
    return result;
  } catch (error) {
    return rollbackAndRethrow(driver, error);
  }
}

async function rollbackAndRethrow(driver: SqlDriver, error: unknown): Promise<never> {
  try {
    await driver.exec('ROLLBACK');
  } catch {
    // After some failures (a full disk) SQLite has rolled back by itself; the first error is the one to
    // throw.
  }
  throw error;
}

async function insertBound(driver: SqlDriver, insert: Insert, rows: readonly SqlParams[]): Promise<void> {
  const { head, columnCount, tail } = insert;
  const rowsPerStatement = Math.max(1, Math.floor(MAX_BOUND_PARAMETERS / columnCount));
  const group = `(${placeholders(columnCount)})`;
  const statementFor = (rowCount: number) =>
    `${head} VALUES ${Array(rowCount).fill(group).join(',')} ${tail}`;
  const fullStatement = statementFor(Math.min(rowsPerStatement, rows.length));
  for (let start = 0; start < rows.length; start += rowsPerStatement) {
    const slice = rows.slice(start, start + rowsPerStatement);
    const sql = slice.length === rowsPerStatement ? fullStatement : statementFor(slice.length);
    await driver.run(sql, ([] as SqlValue[]).concat(...slice));
  }
}

/** The rows as one JSON text, which crosses a bridge far faster than its values; null when JSON can't carry them. */
function packOf(rows: readonly SqlParams[]): string | null {
  if (rows.some((row) => row.some((value) => typeof value === 'object' && value !== null))) return null;
  const pack = JSON.stringify(rows);
  return UNPACKABLE_ESCAPE.test(pack) ? null : pack;
}

function unpackingSql({ head, columnCount, tail }: Insert): string {
  // Named as the columns of VALUES are.
  const columns = Array.from(
    { length: columnCount },
    (_, place) => `packed ->> ${place} AS column${place + 1}`,
  );
  // The OFFSET has each row parsed once, not once a column. The WHERE keeps a tail's ON from reading as a join.
  const packedRows = 'SELECT jsonb(value) AS packed FROM json_each(?) LIMIT -1 OFFSET 0';
  return `${head} SELECT ${columns.join(', ')} FROM (${packedRows}) WHERE true ${tail}`;
}
