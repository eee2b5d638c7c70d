/*
 * Adapts Node's synchronous SQLite to the store's asynchronous driver. Writes and the plain reads
 * share one connection, while a database file also gets a second one for reads outside a
 * transaction. Both bind parameters the same way and keep their own prepared statements.
 */
import { DatabaseSync, type StatementSync } from 'node:sqlite';
import {
  NEW_FILE_PRAGMAS,
  type SqlDriver,
  type SqlParams,
  type SqlReader,
  WAL_WRITER_PRAGMAS,
} from '@/core/store/sql-driver';

const IN_MEMORY = ':memory:';
const MAX_CACHED_STATEMENTS = 200;

/** The store's driver over Node's SQLite. A file gets a second, reading connection, as on the phone. */
export function openNodeSqlite(path = IN_MEMORY): SqlDriver {
  const writer = connect(path);
  // Zero pages means a new file; these settings have to come before the first write creates any.
  if (writer.prepare('PRAGMA page_count').get()?.page_count === 0) writer.db.exec(NEW_FILE_PRAGMAS);
  writer.db.exec(WAL_WRITER_PRAGMAS);
  // A second connection to an in-memory database would open another, empty one.
  const reader = path === IN_MEMORY ? undefined : connect(path);
  return {
    ...writer.reads,
    reader: reader?.reads,
    exec: async (sql) => writer.db.exec(sql),
    run: async (sql, params = []) => ({ changes: Number(writer.prepare(sql).run(...bound(params)).changes) }),
    close: async () => {
      reader?.db.close();
      writer.db.close();
    },
  };
}

/** Node.js binds every number as a real, the phone whole ones as integers: `? / 2` and `? || ''` differ. */
export function bound(params: SqlParams) {
  // 3 is bound as the integer 3n, so 3 / 2 gives 1 in SQL; 1.5 passes unchanged.
  return params.map((value) => (Number.isSafeInteger(value) ? BigInt(value as number) : value));
}

function connect(path: string) {
  const db = new DatabaseSync(path);
  const statements = new Map<string, StatementSync>();
  const prepare = (sql: string) => {
    // Empties the whole cache rather than tracking use; a dropped statement is simply prepared
    // again.
    if (statements.size > MAX_CACHED_STATEMENTS) statements.clear();
    const statement = statements.get(sql) ?? db.prepare(sql);
    statements.set(sql, statement);
    return statement;
  };
  const reads: SqlReader = {
    all: async <Row>(sql: string, params: SqlParams = []) => prepare(sql).all(...bound(params)) as Row[],
    get: async <Row>(sql: string, params: SqlParams = []) =>
      prepare(sql).get(...bound(params)) as Row | undefined,
  };
  return { db, prepare, reads };
}
