import type { SqlDriver, SqlParams } from '@/core/store';

let readingMs = 0;

/** A clock that stands still during reads: on the phone, SQLite works off the script thread. */
export function timeOutsideReads(): number {
  return performance.now() - readingMs;
}

export function withTimedReads(driver: SqlDriver): SqlDriver {
  const reader = driver.reader ?? driver;
  const all = <Row>(sql: string, params?: SqlParams) => timed(() => reader.all<Row>(sql, params));
  const get = <Row>(sql: string, params?: SqlParams) => timed(() => reader.get<Row>(sql, params));
  return { ...driver, reader: { all, get } };
}

/** Node's SQLite has done its work by the time it hands back the promise. */
function timed<T>(read: () => T): T {
  const start = performance.now();
  const answer = read();
  readingMs += performance.now() - start;
  return answer;
}
