/*
 * Logs viewings in two steps: `record` inserts a row without a duration, and `close` fills it in
 * later, finding the row by the channel and the exact start time. Old rows are deleted as new ones
 * are recorded, so the log needs no separate cleanup.
 */
import { DAY_MS } from '@/core/base';
import type { Database } from '@/core/store/database';
import type { WatchLogRow } from './records';

export const WATCH_LOG_RETENTION_MS = 120 * DAY_MS;
/**
 * Without a limit of its own, a caller of `since` gets the newest 2000 rows at most.
 */
const DEFAULT_LIMIT = 2000;

/** One row for each viewing of a live channel. */
export class WatchLogRepository {
  constructor(private readonly database: Database) {}

  /** Opens a viewing, and forgets those that have grown too old. */
  record({ channelId, startedAt, category }: Omit<WatchLogRow, 'durationMs'>): Promise<void> {
    return this.database.transaction(async (driver) => {
      await driver.run(
        'INSERT OR IGNORE INTO watch_log (channel_id, started_at, category) VALUES (?, ?, ?)',
        [channelId, startedAt, category],
      );
      // The age is measured from the start of the viewing being recorded, not from the clock.
      await driver.run('DELETE FROM watch_log WHERE started_at < ?', [startedAt - WATCH_LOG_RETENTION_MS]);
    });
  }

  async close(channelId: string, startedAt: number, durationMs: number): Promise<void> {
    const sql = 'UPDATE watch_log SET duration_ms = ? WHERE channel_id = ? AND started_at = ?';
    // Stores whole, non-negative durations. If no row matches, nothing is written.
    await this.database.driver.run(sql, [Math.max(0, Math.round(durationMs)), channelId, startedAt]);
  }

  /** The newest first. */
  since(from: number, limit = DEFAULT_LIMIT): Promise<WatchLogRow[]> {
    return this.database.driver.all(
      `SELECT channel_id AS channelId, started_at AS startedAt, duration_ms AS durationMs, category
       FROM watch_log WHERE started_at >= ? ORDER BY started_at DESC LIMIT ?`,
      [from, limit],
    );
  }
}
