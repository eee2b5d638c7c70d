import { openDatabaseAsync, type SQLiteDatabase, type SQLiteExecuteAsyncResult } from 'expo-sqlite';
import { TaskQueue } from '@/core/base';
import type { SqlDriver, SqlParams } from '@/core/store';
import { SharedReads } from './shared-reads';
import { StatementCache } from './statement-cache';

const PLAIN_READ = /^\s*SELECT\b/;

type CursorReader<Row, Result> = (cursor: SQLiteExecuteAsyncResult<Row>) => Promise<Result>;

/** A connection of its own to the named database, set up by `pragmas` or else closed again. */
export async function openConnection(name: string, pragmas: string): Promise<SqlDriver> {
  const driver = driverOver(await openDatabaseAsync(name, { useNewConnection: true }));
  await closeOnFailure(driver, driver.exec(pragmas));
  return driver;
}

export async function closeOnFailure<T>(driver: SqlDriver, step: Promise<T>): Promise<T> {
  try {
    return await step;
  } catch (error) {
    // The first error is the one to report.
    await driver.close().catch(() => {});
    throw error;
  }
}

function driverOver(database: SQLiteDatabase): SqlDriver {
  // One statement is several native calls. While it is open, SQLite shows the connection's other reads the
  // same snapshot, so they would miss a commit made before they were issued.
  const queue = new TaskQueue();
  const statements = new StatementCache(database);
  const reads = new SharedReads(queue);
  let closing: Promise<void> | undefined;

  function change<Result>(task: () => Promise<Result>): Promise<Result> {
    reads.cutOff();
    return queue.enqueue(task);
  }

  function execute<Row, Result>(sql: string, params: SqlParams, read: CursorReader<Row, Result>) {
    return statements.lend(sql, async (statement) => read(await statement.executeAsync<Row>([...params])));
  }

  function rowsOf<Row>(sql: string, params: SqlParams, extent: 'all' | 'first'): Promise<Row[]> {
    const run = () => execute<Row, Row[]>(sql, params, extent === 'all' ? allRowsOf : firstRowOf);
    return PLAIN_READ.test(sql) ? reads.read(`${extent} ${sql}`, params, run) : change(run);
  }

  return {
    isBridged: true,
    exec: (sql) => change(() => database.execAsync(sql)),
    run: (sql, params = []) => change(() => execute(sql, params, changesOf)),
    all: (sql, params = []) => rowsOf(sql, params, 'all'),
    get: async <Row>(sql: string, params: SqlParams = []) => (await rowsOf<Row>(sql, params, 'first'))[0],
    close: () => (closing ??= change(() => statements.shrinkTo(0).finally(() => database.closeAsync()))),
  };
}

async function changesOf(cursor: SQLiteExecuteAsyncResult<unknown>): Promise<{ changes: number }> {
  // A write that yields rows is only committed once they were all read.
  await cursor.getAllAsync();
  return { changes: cursor.changes };
}

function allRowsOf<Row>(cursor: SQLiteExecuteAsyncResult<Row>): Promise<Row[]> {
  return cursor.getAllAsync();
}

async function firstRowOf<Row>(cursor: SQLiteExecuteAsyncResult<Row>): Promise<Row[]> {
  const row = await cursor.getFirstAsync();
  await cursor.resetAsync();
  return row ? [row] : [];
}
