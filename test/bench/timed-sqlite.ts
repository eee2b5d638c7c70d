import type { SqlDriver, SqlParams } from '@/core/store';

let sqliteMs = 0;

/** A clock that stands still during the timed calls: on the phone, SQLite works off the script thread. */
export function timeOutsideSqlite(): number {
  return performance.now() - sqliteMs;
}

export function withTimedReads(driver: SqlDriver): SqlDriver {
  const reader = driver.reader ?? driver;
  const all = <Row>(sql: string, params?: SqlParams) => timed(() => reader.all<Row>(sql, params));
  const get = <Row>(sql: string, params?: SqlParams) => timed(() => reader.get<Row>(sql, params));
  return { ...driver, reader: { all, get } };
}

export function withTimedWrites(driver: SqlDriver): SqlDriver {
  return {
    ...driver,
    exec: (sql) => timed(() => driver.exec(sql)),
    run: (...statement) => timed(() => driver.run(...statement)),
  };
}

/** Node's SQLite has done its work by the time it hands back the promise. */
function timed<T>(call: () => T): T {
  const start = performance.now();
  const answer = call();
  sqliteMs += performance.now() - start;
  return answer;
}
