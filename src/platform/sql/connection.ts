import { openDatabaseAsync, type SQLiteDatabase, type SQLiteExecuteAsyncResult } from 'expo-sqlite';
import { TaskQueue } from '@/core/base';
import type { SqlDriver, SqlParams } from '@/core/store';
import { StatementCache } from './statement-cache';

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
    // The first failure is the one that explains.
    await driver.close().catch(() => {});
    throw error;
  }
}

function driverOver(database: SQLiteDatabase): SqlDriver {
  // One statement is several native calls. While it is open, SQLite shows the connection's other
  // reads the same snapshot, so they would miss a commit made before they were asked.
  const queue = new TaskQueue();
  const statements = new StatementCache(database);
  /** The single-row reads that wait for their turn with no write behind them. */
  const waitingReads = new Map<string, Promise<unknown>>();
  let closing: Promise<void> | undefined;

  function execute<Row, Result>(
    sql: string,
    params: SqlParams = [],
    read: (cursor: SQLiteExecuteAsyncResult<Row>) => Promise<Result>,
  ): Promise<Result> {
    return statements.lend(sql, async (statement) => read(await statement.executeAsync<Row>([...params])));
  }

  function enqueueWrite<Result>(write: () => Promise<Result>): Promise<Result> {
    waitingReads.clear();
    return queue.enqueue(write);
  }

  /** A page asks for the same preferences dozens of times at once. Those who ask before the read starts share it. */
  async function get<Row>(sql: string, params?: SqlParams): Promise<Row | undefined> {
    const key = JSON.stringify([sql, params]);
    const read =
      waitingReads.get(key) ??
      queue.enqueue(() => {
        waitingReads.delete(key);
        return execute(sql, params, firstRowOf);
      });
    waitingReads.set(key, read);
    const row = await read;
    return row ? ({ ...row } as Row) : undefined;
  }

  return {
    isBridged: true,
    exec: (sql) => enqueueWrite(() => database.execAsync(sql)),
    run: (sql, params) => enqueueWrite(() => execute(sql, params, changesOf)),
    all: <Row>(sql: string, params?: SqlParams) =>
      queue.enqueue(() => execute<Row, Row[]>(sql, params, (cursor) => cursor.getAllAsync())),
    get,
    close: () =>
      (closing ??= queue.enqueue(() => statements.shrinkTo(0).finally(() => database.closeAsync()))),
  };
}

async function changesOf(cursor: SQLiteExecuteAsyncResult<unknown>): Promise<{ changes: number }> {
  // A write that yields rows is only committed once they were all read.
  await cursor.getAllAsync();
  return { changes: cursor.changes };
}

async function firstRowOf<Row>(cursor: SQLiteExecuteAsyncResult<Row>): Promise<Row | undefined> {
  const row = await cursor.getFirstAsync();
  await cursor.resetAsync();
  return row ?? undefined;
}
