import { TaskQueue, type TimeSlicer } from '@/core/base';
import { AUTO_CHECKPOINT, type SqlDriver } from './sql-driver';
import { inTransaction } from './statements';

/**
 * Everything in it must go through the driver or the joined database it receives: a write through the store's
 * own database would deadlock.
 */
export type TransactionWork<T> = (driver: SqlDriver, joined: Database) => Promise<T>;

// Few enough that no other write waits long.
const PAGES_PER_STEP = 64;

/** What a joined database knows of the transaction it belongs to. */
type OpenTransaction = { hasEnded: boolean; innerFailure?: { error: unknown } };

/** The single entry point to the database: writes are queued, reads never wait. */
export class Database {
  /** For single statements. Outside a transaction its writes are queued and its reads use the reader. */
  readonly driver: SqlDriver;
  private readonly queue = new TaskQueue();
  private waitingCount = 0;

  constructor(
    private readonly raw: SqlDriver,
    private readonly joined?: OpenTransaction,
  ) {
    this.driver = joined ? transactionView(raw, joined) : this.queuedView();
  }

  /** One step on the writing connection: no other write comes between what it reads and what it writes. */
  async write<T>(step: (driver: SqlDriver) => Promise<T>): Promise<T> {
    if (!this.joined) return this.enqueue(() => step(this.raw));
    assertOpen(this.joined);
    return step(this.driver);
  }

  /** All or nothing. On a joined database the work becomes part of the transaction that is open. */
  transaction<T>(work: TransactionWork<T>): Promise<T> {
    if (this.joined) return this.join(this.joined, work);
    return this.enqueue(() => inTransaction(this.raw, () => this.runToEnd(work)));
  }

  /**
   * For a transaction that writes megabytes. Checkpointing them takes as long as committing them, so it is
   * done apart: the writes that wait get their turn in between.
   */
  async largeTransaction(work: TransactionWork<void>, slicer: TimeSlicer): Promise<void> {
    if (this.joined) return this.transaction(work);
    try {
      await this.transaction(async (driver, joined) => {
        await driver.exec('PRAGMA wal_autocheckpoint = 0');
        await work(driver, joined);
      });
      await slicer.maybeYield();
      await this.driver.exec('PRAGMA wal_checkpoint(PASSIVE)');
    } finally {
      await this.driver.exec(AUTO_CHECKPOINT);
    }
  }

  /** Gives the room of deleted rows back to the phone. Other writes get their turn in between. */
  async shrinkFile(slicer: TimeSlicer): Promise<void> {
    const free = await this.driver.get<{ freelist_count: number }>('PRAGMA freelist_count');
    for (let left = free?.freelist_count ?? 0; left > 0; left -= PAGES_PER_STEP) {
      await this.driver.exec(`PRAGMA incremental_vacuum(${PAGES_PER_STEP})`);
      await slicer.maybeYield();
    }
    await this.driver.exec('PRAGMA wal_checkpoint(PASSIVE)');
  }

  enqueue<T>(task: () => Promise<T>): Promise<T> {
    this.waitingCount++;
    return this.queue.enqueue(() => {
      this.waitingCount--;
      return task();
    });
  }

  /** Tells long work that it should commit and let the waiting writes run. */
  get hasWaitingWrites(): boolean {
    return this.waitingCount > 0;
  }

  private async runToEnd<T>(work: TransactionWork<T>): Promise<T> {
    const transaction: OpenTransaction = { hasEnded: false };
    const joined = new Database(this.raw, transaction);
    try {
      const result = await work(joined.driver, joined);
      // Even when the work caught it: half of the inner work must not be committed.
      if (transaction.innerFailure) throw transaction.innerFailure.error;
      return result;
    } finally {
      transaction.hasEnded = true;
    }
  }

  private async join<T>(transaction: OpenTransaction, work: TransactionWork<T>): Promise<T> {
    assertOpen(transaction);
    try {
      return await work(this.driver, this);
    } catch (error) {
      transaction.innerFailure ??= { error };
      throw error;
    }
  }

  private queuedView(): SqlDriver {
    const { raw } = this;
    const reader = raw.reader ?? raw;
    return {
      exec: (sql) => this.write((driver) => driver.exec(sql)),
      run: (sql, params) => this.write((driver) => driver.run(sql, params)),
      all: (sql, params) => reader.all(sql, params),
      get: (sql, params) => reader.get(sql, params),
      close: () => raw.close(),
      isBridged: raw.isBridged,
    };
  }
}

/** The writing connection, for as long as the transaction lasts. */
function transactionView(raw: SqlDriver, transaction: OpenTransaction): SqlDriver {
  const whileOpen = async <T>(statement: () => Promise<T>) => {
    assertOpen(transaction);
    return statement();
  };
  return {
    exec: (sql) => whileOpen(() => raw.exec(sql)),
    run: (sql, params) => whileOpen(() => raw.run(sql, params)),
    all: (sql, params) => whileOpen(() => raw.all(sql, params)),
    get: (sql, params) => whileOpen(() => raw.get(sql, params)),
    close: () => whileOpen(() => raw.close()),
    isBridged: raw.isBridged,
  };
}

function assertOpen({ hasEnded }: OpenTransaction): void {
  if (hasEnded) throw new Error('The transaction has ended');
}
