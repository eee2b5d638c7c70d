// The browser's SQLite hands out a BLOB as a view of its own memory, which the next row overwrites.
// Metro puts this module in the place of the one that it wraps.

// @ts-expect-error It has no types.
import * as api from '../../../node_modules/expo-sqlite/web/wa-sqlite/sqlite-api.js';

// @ts-expect-error
export * from '../../../node_modules/expo-sqlite/web/wa-sqlite/sqlite-api.js';

type Sqlite = { column_blob(statement: number, column: number): Uint8Array };

export function Factory(wasm: unknown): Sqlite {
  const sqlite: Sqlite = api.Factory(wasm);
  const viewBlob = sqlite.column_blob;
  sqlite.column_blob = (statement, column) => viewBlob(statement, column).slice();
  return sqlite;
}
