// Metro puts this module in the place of the one that it wraps.
import * as api from '../../../node_modules/expo-sqlite/web/wa-sqlite/sqlite-api.js';

export * from '../../../node_modules/expo-sqlite/web/wa-sqlite/sqlite-api.js';

/** The browser's SQLite hands out a BLOB as a view of its own memory, which the next row overwrites. */
export function Factory(wasm) {
  const sqlite = api.Factory(wasm);
  const viewBlob = sqlite.column_blob;
  sqlite.column_blob = (statement, column) => viewBlob(statement, column).slice();
  return sqlite;
}
