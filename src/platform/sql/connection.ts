import { openDatabaseAsync, type SQLiteExecuteAsyncResult } from 'expo-sqlite';
import { TaskQueue } from '@/core/base';
import type { SqlDriver, SqlParams } from '@/core/store';

/** A connection of its own to the named database, set up by `pragmas` or else closed again. */
export async function openConnection(name: string, pragmas: string): Promise<SqlDriver> {
  const database = await openDatabaseAsync(name, { useNewConnection: true });
  // One statement is several native calls. While it is open, SQLite shows the connection's other
  // reads the same snapshot, so they would miss a commit made before they were asked.
  const queue = new TaskQueue();
  let closing: Promise<void> | undefined;

  function execute<Row, Result>(
    sql: string,
    params: SqlParams = [],
    read: (result: SQLiteExecuteAsyncResult<Row>) => Result | Promise<Result>,
  ): Promise<Result> {
    return queue.enqueue(async () => {
      const statement = await database.prepareAsync(sql);
      let result: Result;
      try {
        result = await read(await statement.executeAsync<Row>([...params]));
      } catch (error) {
        // Finalizing a failed statement fails too, with a message that no longer says why.
        await statement.finalizeAsync().catch(() => {});
        throw error;
      }
      await statement.finalizeAsync();
      return result;
    });
  }

  const driver: SqlDriver = {
    exec: (sql) => queue.enqueue(() => database.execAsync(sql)),
    run: (sql, params) => execute(sql, params, ({ changes }) => ({ changes })),
    all: <Row>(sql: string, params?: SqlParams) =>
      execute<Row, Row[]>(sql, params, (rows) => rows.getAllAsync()),
    get: <Row>(sql: string, params?: SqlParams) =>
      execute<Row, Row | undefined>(sql, params, async (rows) => (await rows.getFirstAsync()) ?? undefined),
    close: () => (closing ??= queue.enqueue(() => database.closeAsync())),
  };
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
