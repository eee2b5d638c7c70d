import type { Database } from '@/core/store/database';
import { currentIds } from '@/core/store/moves/moved-items';
import type { SqlDriver } from '@/core/store/sql-driver';
import { insertMany } from '@/core/store/statements';
import type { WatchMonthRow, WatchTotal } from './records';

/** Viewing totals by month, for the year in review and the badges. */
export class WatchMonthsRepository {
  constructor(private readonly database: Database) {}

  /** Adds to the stored totals, all rows or none: a caller that retries counts nothing twice. */
  add(rows: readonly WatchMonthRow[]): Promise<void> {
    return this.database.transaction((driver) =>
      insert(
        driver,
        rows,
        `label = COALESCE(excluded.label, label), watched_ms = watched_ms + excluded.watched_ms,
           plays = plays + excluded.plays`,
      ),
    );
  }

  /**
   * Takes over the totals of a backup. Of two the larger stays, so that restoring again counts nothing twice. Items may
   * have got another id since the backup was made.
   */
  merge(rows: readonly WatchMonthRow[]): Promise<void> {
    return this.database.transaction(async (driver) => {
      const ids = await currentIds(
        driver,
        rows.map(({ key }) => key),
      );
      await insert(
        driver,
        rows.map((row) => ({ ...row, key: ids.get(row.key) ?? row.key })),
        `label = COALESCE(label, excluded.label), watched_ms = MAX(watched_ms, excluded.watched_ms),
           plays = MAX(plays, excluded.plays)`,
      );
    });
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

function insert(driver: SqlDriver, rows: readonly WatchMonthRow[], onConflict: string): Promise<void> {
  return insertMany(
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
    `ON CONFLICT (month, dimension, key) DO UPDATE SET ${onConflict}`,
  );
}
