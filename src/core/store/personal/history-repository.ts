import { finiteOf } from '@/core/base';
import { selectByIds } from '@/core/store/batches';
import type { Database } from '@/core/store/database';
import { KeyValueRepository } from '@/core/store/key-value-repository';
import {
  DONE_RATIO,
  type HistoryType,
  type PlaybackProgress,
  type ProgressType,
  type WatchHistoryRow,
} from './records';

/** The matches that the monthly totals have counted lately. */
export const COUNTED_MATCHES_KEY = 'rewards.matches';
const CLEARED_AT_KEY = 'history.cleared_at';
const DEFAULT_LIMIT = 20;

const SELECT_HISTORY = `
  SELECT item_type AS itemType, item_id AS itemId, variant_id AS variantId, watched_at AS watchedAt
  FROM watch_history`;

const SELECT_PROGRESS = `
  SELECT item_type AS itemType, item_id AS itemId, position_ms AS positionMs, duration_ms AS durationMs,
    updated_at AS updatedAt
  FROM playback_progress`;

/** The last viewing of each item, and where films and episodes were left. */
export class HistoryRepository {
  constructor(private readonly database: Database) {}

  async record({ itemType, itemId, variantId, watchedAt }: WatchHistoryRow): Promise<void> {
    await this.database.driver.run(
      'INSERT OR REPLACE INTO watch_history (item_type, item_id, variant_id, watched_at) VALUES (?, ?, ?, ?)',
      [itemType, itemId, variantId, watchedAt],
    );
  }

  async ids(itemType: HistoryType): Promise<string[]> {
    const sql = 'SELECT item_id FROM watch_history WHERE item_type = ?';
    return (await this.database.driver.all<{ item_id: string }>(sql, [itemType])).map((row) => row.item_id);
  }

  recent(itemType: HistoryType, limit = DEFAULT_LIMIT): Promise<WatchHistoryRow[]> {
    return this.database.driver.all(
      `${SELECT_HISTORY} WHERE item_type = ? ORDER BY watched_at DESC LIMIT ?`,
      [itemType, limit],
    );
  }

  /** Films and episodes. */
  recentTitles(limit: number): Promise<WatchHistoryRow[]> {
    return this.database.driver.all(
      `${SELECT_HISTORY} WHERE +item_type IN ('movie', 'series-episode') ORDER BY watched_at DESC LIMIT ?`,
      [limit],
    );
  }

  /** Only those in the library: other devices may have channels that this one lacks. */
  recentChannels(limit: number): Promise<WatchHistoryRow[]> {
    return this.database.driver.all(
      `${SELECT_HISTORY} WHERE item_type = 'live' AND EXISTS (SELECT 1 FROM channels WHERE id = item_id)
       ORDER BY watched_at DESC LIMIT ?`,
      [limit],
    );
  }

  /** The watch log and the monthly totals are deleted too; playback positions stay. */
  clear(at: number): Promise<void> {
    return this.database.transaction(async (driver, joined) => {
      const sql = 'SELECT MAX(watched_at) AS latest FROM watch_history';
      const latest = (await driver.get<{ latest: number | null }>(sql))?.latest ?? 0;
      await driver.exec('DELETE FROM watch_history; DELETE FROM watch_log; DELETE FROM watch_months;');
      await new KeyValueRepository(joined).delete(COUNTED_MATCHES_KEY);
      // Another device's clock may be ahead, and what it watched must not come back, not even after the next
      // clearing.
      const before = await new HistoryRepository(joined).clearedAt();
      await new KeyValueRepository(joined).set(CLEARED_AT_KEY, Math.max(at, latest, before));
    });
  }

  /** The latest time that the last clearing covers; 0 when the history was never cleared. */
  async clearedAt(): Promise<number> {
    return finiteOf(await new KeyValueRepository(this.database).get(CLEARED_AT_KEY)) ?? 0;
  }

  /**
   * The latest time wins among the user's devices. The row may come from one whose clock is ahead, so a new
   * position is never dated before the one that it replaces. Some streams tell no length, or only later: the one
   * that is known stays.
   */
  async saveProgress({
    itemType,
    itemId,
    positionMs,
    durationMs,
    updatedAt,
  }: PlaybackProgress): Promise<void> {
    await this.database.driver.run(
      `INSERT INTO playback_progress (item_type, item_id, position_ms, duration_ms, updated_at)
       VALUES (?, ?, ?, ?, ?)
       ON CONFLICT (item_type, item_id) DO UPDATE SET position_ms = excluded.position_ms,
         duration_ms = COALESCE(excluded.duration_ms, duration_ms),
         updated_at = MAX(excluded.updated_at, updated_at + (excluded.updated_at < updated_at))`,
      [itemType, itemId, positionMs, durationMs, updatedAt],
    );
  }

  /**
   * The films and episodes, or only those of one type, begun and left before `ratio` of their length. The latest
   * first, without replays.
   */
  inProgress(
    limit = DEFAULT_LIMIT,
    ratio = DONE_RATIO,
    itemType?: ProgressType,
  ): Promise<PlaybackProgress[]> {
    return this.database.driver.all(
      `${SELECT_PROGRESS}
       WHERE +item_type IN ('movie', 'series-episode') AND item_type = COALESCE(?, item_type)
         AND item_id NOT GLOB 'replay:*' AND position_ms > 0
         AND (duration_ms IS NULL OR position_ms < duration_ms * ?)
       ORDER BY updated_at DESC LIMIT ?`,
      [itemType ?? null, ratio, limit],
    );
  }

  progressOf(itemType: ProgressType, ids: readonly string[]): Promise<PlaybackProgress[]> {
    const sqlFor = (marks: string) => `${SELECT_PROGRESS} WHERE item_id IN (${marks}) AND item_type = ?`;
    return selectByIds(this.database.driver, ids, sqlFor, [itemType]);
  }

  async progress(itemType: ProgressType, itemId: string): Promise<PlaybackProgress | null> {
    return (await this.progressOf(itemType, [itemId]))[0] ?? null;
  }
}
