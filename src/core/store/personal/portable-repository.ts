import { type ItemKind, itemIdOf } from '@/core/base';
import { selectByIds } from '@/core/store/batches';
import type { Database } from '@/core/store/database';
import { readStamps } from '@/core/store/derived/stamps';
import { noteLeftFilms } from '@/core/store/moves/left-films';
import { currentIds, formerIds } from '@/core/store/moves/moved-items';
import type { SqlParams } from '@/core/store/sql-driver';
import { insertMany } from '@/core/store/statements';

const NO_LIMIT = -1;
const ITEM = 'item_type AS itemType, item_id AS itemId';

const INSERT_FAVORITES = 'INSERT OR IGNORE INTO favorites (item_type, item_id, created_at)';
const INSERT_OVERRIDES = 'INSERT OR IGNORE INTO variant_overrides (channel_id, variant_id)';
const INSERT_HISTORY = 'INSERT INTO watch_history (item_type, item_id, variant_id, watched_at)';
const INSERT_PROGRESS =
  'INSERT INTO playback_progress (item_type, item_id, position_ms, duration_ms, updated_at)';

const ON_ITEM = 'ON CONFLICT (item_type, item_id) DO UPDATE SET';
const LATER_TIME = 'watched_at = excluded.watched_at WHERE excluded.watched_at > watched_at';
// The other device's version of the film may not tell its length.
const LATER_PROGRESS = `position_ms = excluded.position_ms,
  duration_ms = COALESCE(excluded.duration_ms, duration_ms),
  updated_at = excluded.updated_at WHERE excluded.updated_at > updated_at`;

export type KeyedTable = 'channels' | 'movies' | 'series';
export type ItemKey = { canonicalKey: string; adult: boolean };

/** Another device may have marked any kind of item, also one that no screen here offers to mark. */
export type MarkedItem = { itemType: ItemKind; itemId: string };

type Favorite = MarkedItem & { createdAt: number };
type WatchTime = MarkedItem & { watchedAt: number };
type Viewing = WatchTime & { variantId: string | null };
type Progress = MarkedItem & { positionMs: number; durationMs: number | null; updatedAt: number };
type Override = MarkedItem & { variantId: string };

/**
 * The user's own rows, read and merged in bulk for backups and for the other devices. A merge never
 * replaces a row with an older one, and returns whether it wrote any.
 */
export class PortableRepository {
  constructor(private readonly database: Database) {}

  /** Changes whenever the library or something that the user's devices share may have changed. */
  stamp(): Promise<string> {
    return readStamps(this.database.driver);
  }

  /** The newest first, as the history and the positions are. */
  favorites(): Promise<Favorite[]> {
    return this.database.driver.all(
      `SELECT ${ITEM}, created_at AS createdAt FROM favorites ORDER BY created_at DESC`,
    );
  }

  /**
   * The same items by the ids that they had before. Another device may still have them under those. `isAstray` tells
   * that a source has the former item, and none the present one.
   */
  async formerItems(items: readonly MarkedItem[]): Promise<(MarkedItem & { isAstray: boolean })[]> {
    const types = new Map(items.map(({ itemId, itemType }) => [itemId, itemType]));
    const former = await formerIds(this.database.driver, [...types.keys()]);
    return former.flatMap(({ formerId, id, isAstray }) => {
      const itemType = types.get(id);
      return itemType ? { itemType, itemId: formerId, isAstray: isAstray === 1 } : [];
    });
  }

  /** The items as this library has them now, whatever id another device names them by. */
  async currentItems<Item extends MarkedItem>(items: readonly Item[]): Promise<Item[]> {
    const ids = await currentIds(
      this.database.driver,
      items.map(({ itemId }) => itemId),
    );
    return items.map((item) => ({ ...item, itemId: ids.get(item.itemId) ?? item.itemId }));
  }

  history(limit = NO_LIMIT): Promise<Viewing[]> {
    return this.database.driver.all(
      `SELECT ${ITEM}, variant_id AS variantId, watched_at AS watchedAt
       FROM watch_history ORDER BY watched_at DESC LIMIT ?`,
      [limit],
    );
  }

  progress(limit = NO_LIMIT): Promise<Progress[]> {
    return this.database.driver.all(
      `SELECT ${ITEM}, position_ms AS positionMs, duration_ms AS durationMs, updated_at AS updatedAt
       FROM playback_progress ORDER BY updated_at DESC LIMIT ?`,
      [limit],
    );
  }

  overrides(): Promise<{ channelId: string; variantId: string }[]> {
    return this.database.driver.all(
      'SELECT channel_id AS channelId, variant_id AS variantId FROM variant_overrides',
    );
  }

  /** By id, for the ids that the library holds. */
  async itemKeys(table: KeyedTable, ids: readonly string[]): Promise<Map<string, ItemKey>> {
    const rows = await selectByIds<{ id: string; canonical_key: string; adult: number }>(
      this.database.driver,
      ids,
      (marks) => `SELECT id, canonical_key, adult FROM ${table} WHERE id IN (${marks})`,
    );
    return new Map(rows.map((row) => [row.id, { canonicalKey: row.canonical_key, adult: row.adult === 1 }]));
  }

  /** By their keys, the films that the library lacks are found again should a source give them another year. */
  async noteFilms(canonicalKeys: readonly string[]): Promise<void> {
    const keys = new Map(canonicalKeys.map((key) => [itemIdOf(key), key]));
    for (const id of (await this.itemKeys('movies', [...keys.keys()])).keys()) keys.delete(id);
    await this.database.transaction((driver) => noteLeftFilms(driver, keys));
  }

  mergeFavorites(favorites: readonly Favorite[]): Promise<boolean> {
    return this.merge(INSERT_FAVORITES, favorites, (row) => [row.itemType, row.itemId, row.createdAt]);
  }

  removeFavorites(items: readonly MarkedItem[]): Promise<void> {
    return this.database.transaction(async (driver) => {
      for (const { itemType, itemId } of items) {
        await driver.run('DELETE FROM favorites WHERE item_type = ? AND item_id = ?', [itemType, itemId]);
      }
    });
  }

  mergeHistory(viewings: readonly Viewing[]): Promise<boolean> {
    const tail = `${ON_ITEM} variant_id = excluded.variant_id, ${LATER_TIME}`;
    const toRow = (row: Viewing) => [row.itemType, row.itemId, row.variantId, row.watchedAt];
    return this.merge(INSERT_HISTORY, viewings, toRow, tail);
  }

  /** A viewing that is already there keeps its variant. */
  mergeWatchTimes(times: readonly WatchTime[]): Promise<boolean> {
    const toRow = (row: WatchTime) => [row.itemType, row.itemId, null, row.watchedAt];
    return this.merge(INSERT_HISTORY, times, toRow, `${ON_ITEM} ${LATER_TIME}`);
  }

  mergeProgress(positions: readonly Progress[]): Promise<boolean> {
    const toRow = (row: Progress) => [
      row.itemType,
      row.itemId,
      row.positionMs,
      row.durationMs,
      row.updatedAt,
    ];
    return this.merge(INSERT_PROGRESS, positions, toRow, `${ON_ITEM} ${LATER_PROGRESS}`);
  }

  mergeOverrides(overrides: readonly Override[]): Promise<boolean> {
    return this.merge(INSERT_OVERRIDES, overrides, (row) => [row.itemId, row.variantId]);
  }

  /** Items may have got another id since the backup was made, or go by another on the other device. */
  private async merge<Item extends MarkedItem>(
    head: string,
    items: readonly Item[],
    toRow: (item: Item) => SqlParams,
    tail?: string,
  ): Promise<boolean> {
    const rows = (await this.currentItems(items)).map(toRow);
    const columnCount = rows[0]?.length;
    if (columnCount === undefined) return false;
    return this.database.transaction(async (driver) => {
      const countChanges = async () =>
        (await driver.get<{ total: number }>('SELECT total_changes() AS total'))?.total;
      const before = await countChanges();
      await insertMany(driver, head, columnCount, rows, tail);
      return (await countChanges()) !== before;
    });
  }
}
