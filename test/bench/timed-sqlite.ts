import { deserialize, serialize } from 'node:v8';
import type { SqlDriver, SqlParams } from '@/core/store';

let sqliteMs = 0;

/**
 * The processor time of this thread, without that of SQLite: on the phone, it works on another thread. What is
 * left counts the turning of its rows into objects.
 */
export function timeOutsideSqlite(): number {
  return threadMs() - sqliteMs;
}

export function withTimedReads(driver: SqlDriver): SqlDriver {
  const reader = driver.reader ?? driver;
  const all = <Row>(sql: string, params?: SqlParams) => handedOver(() => reader.all<Row>(sql, params));
  const get = <Row>(sql: string, params?: SqlParams) => handedOver(() => reader.get<Row>(sql, params));
  return { ...driver, reader: { all, get } };
}

export function withTimedWrites(driver: SqlDriver): SqlDriver {
  return {
    ...driver,
    exec: (sql) => uncounted(() => driver.exec(sql)),
    run: (...statement) => uncounted(() => driver.run(...statement)),
  };
}

/** Node's SQLite makes the objects while it reads, so they are made again for the script's account. */
async function handedOver<T>(read: () => Promise<T>): Promise<T> {
  const rows = await uncounted(read);
  return deserialize(uncounted(() => serialize(rows)));
}

/** Node's SQLite has done its work by the time it hands back the promise. */
function uncounted<T>(work: () => T): T {
  const start = threadMs();
  const answer = work();
  sqliteMs += threadMs() - start;
  return answer;
}

function threadMs(): number {
  const { user, system } = process.threadCpuUsage();
  return (user + system) / 1000;
}
