import type { SQLiteDatabase, SQLiteStatement } from 'expo-sqlite';

const CAPACITY = 48;

/** An import sends the same long statement thousands of times; compiling it takes as long as running it. */
export class StatementCache {
  /** Least recently used first. */
  private readonly statements = new Map<string, SQLiteStatement>();

  constructor(private readonly database: SQLiteDatabase) {}

  /** For one caller at a time. `work` must leave the statement at its end, or reset. */
  async lend<T>(sql: string, work: (statement: SQLiteStatement) => Promise<T>): Promise<T> {
    const statement = this.statements.get(sql) ?? (await this.prepare(sql));
    this.statements.delete(sql);
    try {
      const result = await work(statement);
      this.statements.set(sql, statement);
      return result;
    } catch (error) {
      // Finalizing a failed statement fails too, with a message that no longer says why.
      await statement.finalizeAsync().catch(() => {});
      throw error;
    }
  }

  async shrinkTo(size: number): Promise<void> {
    for (const [sql, statement] of this.statements) {
      if (this.statements.size <= size) return;
      this.statements.delete(sql);
      await statement.finalizeAsync();
    }
  }

  private async prepare(sql: string): Promise<SQLiteStatement> {
    await this.shrinkTo(CAPACITY - 1);
    return this.database.prepareAsync(sql);
  }
}
