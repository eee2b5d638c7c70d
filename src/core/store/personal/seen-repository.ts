import { runByIds, selectByIds } from '@/core/store/batches';
import type { Database } from '@/core/store/database';
import type { SqlDriver } from '@/core/store/sql-driver';
import { insertMany } from '@/core/store/statements';

const INSERT_HEAD = 'INSERT OR IGNORE INTO seen_items (item_id, seen_at)';

/** The films and episodes the user marked as seen. */
export class SeenRepository {
  constructor(private readonly database: Database) {}

  async has(itemId: string): Promise<boolean> {
    return (await this.among([itemId])).size > 0;
  }

  /** When those of the items that are seen were marked. */
  async among(ids: readonly string[]): Promise<Map<string, number>> {
    const sqlFor = (marks: string) => `SELECT item_id, seen_at FROM seen_items WHERE item_id IN (${marks})`;
    const rows = await selectByIds<{ item_id: string; seen_at: number }>(this.database.driver, ids, sqlFor);
    return new Map(rows.map((row) => [row.item_id, row.seen_at]));
  }

  /** The most recently marked first. */
  async ids(): Promise<string[]> {
    const sql = 'SELECT item_id FROM seen_items ORDER BY seen_at DESC';
    return (await this.database.driver.all<{ item_id: string }>(sql)).map((row) => row.item_id);
  }

  /**
   * Each id gets a slightly earlier time than the one before, so that `ids` keeps the list's order. Those marked
   * before keep their time, except the `renewed` ones.
   */
  add(ids: readonly string[], at: number, renewed: readonly string[] = []): Promise<void> {
    const rows = ids.map((id, position) => [id, at - position]);
    return this.database.transaction(async (driver) => {
      await this.delete(driver, renewed);
      await insertMany(driver, INSERT_HEAD, 2, rows);
    });
  }

  remove(ids: readonly string[]): Promise<void> {
    return this.database.transaction((driver) => this.delete(driver, ids));
  }

  /** Returns whether the item is seen now. */
  toggle(itemId: string, at: number): Promise<boolean> {
    return this.database.write(async (driver) => {
      const wasSeen = (await driver.run('DELETE FROM seen_items WHERE item_id = ?', [itemId])).changes > 0;
      if (!wasSeen) await driver.run(`${INSERT_HEAD} VALUES (?, ?)`, [itemId, at]);
      return !wasSeen;
    });
  }

  private delete(driver: SqlDriver, ids: readonly string[]): Promise<void> {
    return runByIds(driver, ids, (marks) => `DELETE FROM seen_items WHERE item_id IN (${marks})`);
  }
}
