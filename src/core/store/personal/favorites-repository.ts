/*
 * Stores the user's favourites as rows of type, item id and time, and reads them back by type.
 * Adding and removing can be repeated, as a second call changes nothing; toggling combines the two
 * statements in one write.
 */
import type { Database } from '@/core/store/database';
import type { FavoriteRow, FavoriteType } from './records';

const ADD = 'INSERT OR IGNORE INTO favorites (item_type, item_id, created_at) VALUES (?, ?, ?)';
const REMOVE = 'DELETE FROM favorites WHERE item_type = ? AND item_id = ?';

export class FavoritesRepository {
  constructor(private readonly database: Database) {}

  /** An existing favourite keeps its first time. */
  async add(itemType: FavoriteType, itemId: string, createdAt: number): Promise<void> {
    await this.database.driver.run(ADD, [itemType, itemId, createdAt]);
  }

  async remove(itemType: FavoriteType, itemId: string): Promise<void> {
    await this.database.driver.run(REMOVE, [itemType, itemId]);
  }

  /** Returns whether the item is a favourite now. */
  toggle(itemType: FavoriteType, itemId: string, at: number): Promise<boolean> {
    return this.database.write(async (driver) => {
      // The delete itself tells whether there was a favourite, so no read comes first: one changed
      // row gives false and adds nothing, none adds the item with `at` and gives true.
      const wasFavorite = (await driver.run(REMOVE, [itemType, itemId])).changes > 0;
      if (!wasFavorite) await driver.run(ADD, [itemType, itemId, at]);
      return !wasFavorite;
    });
  }

  async has(itemType: FavoriteType, itemId: string): Promise<boolean> {
    const sql = 'SELECT 1 FROM favorites WHERE item_type = ? AND item_id = ?';
    return (await this.database.driver.get(sql, [itemType, itemId])) !== undefined;
  }

  /** The newest first. */
  list(itemType: FavoriteType): Promise<FavoriteRow[]> {
    // Favourites with the same time come in no fixed order.
    return this.database.driver.all(
      `SELECT item_type AS itemType, item_id AS itemId, created_at AS createdAt
       FROM favorites WHERE item_type = ? ORDER BY created_at DESC`,
      [itemType],
    );
  }
}
