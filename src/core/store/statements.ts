import type { SqlDriver, SqlParams, SqlValue } from './sql-driver';

const MAX_BOUND_PARAMETERS = 900;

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

export async function rollbackAndRethrow(driver: SqlDriver, error: unknown): Promise<never> {
  try {
    await driver.exec('ROLLBACK');
  } catch {
    // After some failures (a full disk) SQLite has rolled back by itself; the first error is the one to tell.
  }
  throw error;
}
