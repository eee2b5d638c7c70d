import type { TaskQueue } from '@/core/base';
import type { SqlParams } from '@/core/store';

type WaitingRead = { params: SqlParams; rows: Promise<unknown[]>; isShared: boolean };

/**
 * The loads of one screen all ask for the preferences, the favourites and the like, and each statement costs
 * several trips to SQLite's thread. Identical reads therefore share one that is still queued: it starts after
 * all of them were issued, so it misses no commit that a read of their own would see.
 */
export class SharedReads {
  private readonly waiting = new Map<string, WaitingRead>();

  constructor(private readonly queue: TaskQueue) {}

  /** `question` and `params` must tell this read from all others. Each caller gets rows of its own. */
  async read<Row>(question: string, params: SqlParams, run: () => Promise<Row[]>): Promise<Row[]> {
    const key = `${question}|${params.join()}`;
    const twin = this.waiting.get(key);
    if (twin && isSameList(twin.params, params)) {
      twin.isShared = true;
      return copyOf((await twin.rows) as Row[]);
    }

    const rows = this.queue.enqueue(() => {
      this.waiting.delete(key);
      return run();
    });
    const own = { params, rows, isShared: false };
    this.waiting.set(key, own);
    const answer = await rows;
    return own.isShared ? copyOf(answer) : answer;
  }

  /** Call this when a write is queued: later reads must come after it. */
  cutOff(): void {
    this.waiting.clear();
  }
}

function isSameList(a: SqlParams, b: SqlParams): boolean {
  return a.length === b.length && a.every((value, at) => value === b[at]);
}

function copyOf<Row>(rows: readonly Row[]): Row[] {
  return rows.map((row) => ({ ...row }));
}
