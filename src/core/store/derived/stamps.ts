import type { SqlReader } from '@/core/store/sql-driver';

/** What a stamp stands for. It changes, in the same transaction, whenever those rows do. */
export type StampSubject = 'channels' | 'movie' | 'series' | 'personal';

const MAX_REMEMBERED_ANSWERS = 64;

export const CREATE_STAMPS = `
  CREATE TABLE derived_stamps (subject TEXT PRIMARY KEY, stamp INTEGER NOT NULL) WITHOUT ROWID;
  INSERT INTO derived_stamps
    SELECT value, random() >> 11 FROM json_each('["channels", "movie", "series", "personal"]');`;

/** Random rather than counted: after a rollback, a counter would give one number to two states. */
export function restamp(subject: StampSubject): string {
  return `UPDATE derived_stamps SET stamp = random() >> 11 WHERE subject = '${subject}';`;
}

/** Stays the same for as long as neither the user's own rows nor the library change. */
export async function readStamps(reader: SqlReader): Promise<string> {
  const rows = await reader.all<{ stamp: number }>('SELECT stamp FROM derived_stamps ORDER BY subject');
  return rows.map(({ stamp }) => stamp).join(' ');
}

/** Caches small results that take a whole table scan to compute, until that table changes. */
export class AnswerCache {
  private readonly answers = new Map<string, { stamp: number; json: Promise<string> }>();

  constructor(private readonly reader: SqlReader) {}

  /** `question` is the cache key, any JSON value. Each caller gets its own copy. */
  async answer<T>(subject: StampSubject, question: unknown, compute: () => Promise<T>): Promise<T> {
    const key = JSON.stringify([subject, question]);
    const stamp = await this.stampOf(subject);
    const known = this.answers.get(key);
    // Concurrent callers share the same computation.
    if (known && known.stamp === stamp) return JSON.parse(await known.json);
    if (stamp === undefined) return compute();

    if (this.answers.size >= MAX_REMEMBERED_ANSWERS) this.answers.clear();
    const entry = { stamp, json: compute().then((answer) => JSON.stringify(answer)) };
    this.answers.set(key, entry);
    let isStillTrue = false;
    try {
      const json = await entry.json;
      isStillTrue = stamp === (await this.stampOf(subject));
      return JSON.parse(json);
    } finally {
      if (!isStillTrue && this.answers.get(key) === entry) this.answers.delete(key);
    }
  }

  private async stampOf(subject: StampSubject): Promise<number | undefined> {
    const sql = 'SELECT stamp FROM derived_stamps WHERE subject = ?';
    return (await this.reader.get<{ stamp: number }>(sql, [subject]))?.stamp;
  }
}
