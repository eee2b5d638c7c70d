import type { Database } from '@/core/store/database';
import { insertMany } from '@/core/store/statements';
import type { WatchMonthRow, WatchTotal } from './records';

/** Viewing totals by month, for the year in review and the badges. */
export class WatchMonthsRepository {
  constructor(private readonly database: Database) {}

  /** Adds to the stored totals, all rows or none: a caller that retries counts nothing twice. */
  add(rows: readonly WatchMonthRow[]): Promise<void> {
    return this.database.transaction((driver) =>
      insertMany(
        driver,
        'INSERT INTO watch_months (month, dimension, key, label, watched_ms, plays)',
        6,
        rows.map((row) => [
          row.month,
          row.dimension,
          row.key,
          row.label,
          Math.max(0, Math.round(row.watchedMs)),
          row.plays,
        ]),
        `ON CONFLICT (month, dimension, key) DO UPDATE SET label = COALESCE(excluded.label, label),
           watched_ms = watched_ms + excluded.watched_ms, plays = plays + excluded.plays`,
      ),
    );
  }

  /** Both months included. */
  between(from: string, to: string): Promise<WatchMonthRow[]> {
    return this.database.driver.all(
      `SELECT month, dimension, key, label, watched_ms AS watchedMs, plays
       FROM watch_months WHERE month BETWEEN ? AND ? ORDER BY month, dimension, key`,
      [from, to],
    );
  }

  /** Each key's total over all months, in the order the keys first appear. */
  allTime(): Promise<WatchTotal[]> {
    return this.database.driver.all(
      `SELECT dimension, key, SUM(watched_ms) AS watchedMs, SUM(plays) AS plays
       FROM watch_months GROUP BY dimension, key ORDER BY MIN(month), dimension, key`,
    );
  }

  async clear(): Promise<void> {
    await this.database.driver.run('DELETE FROM watch_months');
  }
}
