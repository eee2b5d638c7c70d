/*
 * Runs the app's asynchronous SQLite calls on a real database file under `storage.root`, through
 * Node's synchronous driver. `executeAsync` steps a prepared statement to its first row, and the
 * getters serve that row and the rest from one cursor, which a reset ends. `openConnections` shows
 * which databases haven't been closed.
 */
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { setImmediate as nativeCall } from 'node:timers/promises';
import { bound } from '@test/support/node-sqlite';
import type { SqlParams } from '@/core/store';
import { storage } from './storage';

export const openConnections = new Set<DatabaseSync>();

/** Like the real one, a statement stays open from its first row until its last, or until it is reset. */
export async function openDatabaseAsync(name: string) {
  const database = new DatabaseSync(join(storage.root, name));
  openConnections.add(database);
  return {
    execAsync: async (sql: string) => database.exec(sql),
    async closeAsync() {
      database.close();
      openConnections.delete(database);
    },
    async prepareAsync(sql: string) {
      const statement = database.prepare(sql);
      let cursor: NodeJS.Iterator<unknown> | undefined;
      async function reset() {
        await nativeCall();
        cursor?.return?.();
      }
      return {
        finalizeAsync: reset,
        async executeAsync(params: SqlParams) {
          // What returns no columns is run as a write. An INSERT with RETURNING has columns, so it
          // goes through the cursor and reports 0 changes.
          const isWrite = statement.columns().length === 0;
          const changes = isWrite ? statement.run(...bound(params)).changes : 0;
          const rows = isWrite ? [].values() : statement.iterate(...bound(params));
          const first = rows.next();
          cursor = rows;
          return {
            changes,
            getFirstAsync: async () => first.value ?? null,
            // The first row has already left the cursor, so it is put back in front: of rows 1, 2
            // and 3, `rows` still yields 2 and 3.
            getAllAsync: async () => (first.done ? [] : [first.value, ...rows]),
            resetAsync: reset,
          };
        },
      };
    },
  };
}
