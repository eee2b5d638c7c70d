import { join } from 'node:path';
import { DatabaseSync, type SQLInputValue } from 'node:sqlite';
import { setImmediate as nativeCall } from 'node:timers/promises';
import { storage } from './storage';

export const openConnections = new Set<DatabaseSync>();

/** Like the real one, a statement stays open from its first row until it is finalized. */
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
      let rows: NodeJS.Iterator<unknown> | undefined;
      return {
        async executeAsync(params: SQLInputValue[]) {
          if (statement.columns().length === 0) return { changes: statement.run(...params).changes };
          const cursor = statement.iterate(...params);
          const first = cursor.next();
          rows = cursor;
          return {
            changes: 0,
            getFirstAsync: async () => first.value ?? null,
            getAllAsync: async () => (first.done ? [] : [first.value, ...cursor]),
          };
        },
        async finalizeAsync() {
          await nativeCall();
          rows?.return?.();
        },
      };
    },
  };
}
