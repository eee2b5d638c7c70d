import type { SqlDriver } from '@/core/store';

/** One run of the app on a database that outlives it. Once killed, it gets no more answers. */
export class KillableRun {
  readonly driver: SqlDriver;
  private readonly killed = Promise.withResolvers<void>();
  private isKilled = false;
  private writesLeft = Number.POSITIVE_INFINITY;

  constructor(private readonly database: SqlDriver) {
    this.driver = {
      ...database,
      all: (sql, params) => this.answer(() => database.all(sql, params)),
      get: (sql, params) => this.answer(() => database.get(sql, params)),
      exec: (sql) => this.write(() => database.exec(sql)),
      run: (sql, params) => this.write(() => database.run(sql, params)),
    };
  }

  /** Kills the run after so many writes. Returns whether the work was over before. */
  async survives(writeCount: number, work: () => Promise<unknown>): Promise<boolean> {
    this.writesLeft = writeCount;
    await Promise.race([work(), this.killed.promise]);
    this.writesLeft = Number.POSITIVE_INFINITY;
    // What SQLite does with an open transaction after a crash. There may be none.
    if (this.isKilled) await this.database.exec('ROLLBACK').catch(() => {});
    return !this.isKilled;
  }

  private write<T>(call: () => Promise<T>): Promise<T> {
    if (this.writesLeft-- === 0) {
      this.isKilled = true;
      this.killed.resolve();
    }
    return this.answer(call);
  }

  private answer<T>(call: () => Promise<T>): Promise<T> {
    return this.isKilled ? new Promise<T>(() => {}) : call();
  }
}
