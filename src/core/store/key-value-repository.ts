import { type Preferences, parseJson } from '@/core/base';
import { startsWith } from './conditions';
import type { Database } from './database';
import type { SqlDriver, SqlReader } from './sql-driver';
import { preferencesFrom } from './stored-preferences';

const PREFERENCES_KEY = 'preferences';

// The JSON functions fail on a damaged value, and only CASE fixes the order in which they are tried.
const STAMP = `CASE WHEN json_valid(value) THEN
  CASE WHEN json_type(value, '$.at') IN ('integer', 'real') THEN json_extract(value, '$.at') END END`;

/** One JSON value per key: the preferences, and every feature's settings, caches and small lists. */
export class KeyValueRepository {
  constructor(private readonly database: Database) {}

  /** null when the key is absent or its value is damaged. */
  get(key: string): Promise<unknown> {
    return read(this.database.driver, key);
  }

  set(key: string, value: unknown): Promise<void> {
    return write(this.database.driver, key, value);
  }

  /**
   * Applies `change` to the current value, then stores and returns the result. No other write comes in
   * between.
   */
  update<T>(key: string, change: (current: unknown) => T): Promise<T> {
    return this.database.write(async (driver) => {
      const value = change(await read(driver, key));
      await write(driver, key, value);
      return value;
    });
  }

  async delete(key: string): Promise<void> {
    await this.database.driver.run('DELETE FROM kv WHERE key = ?', [key]);
  }

  /** Every key that begins with the prefix, with its value. */
  async withPrefix(prefix: string): Promise<Map<string, unknown>> {
    const { sql, params } = startsWith('key', prefix);
    const rows = await this.database.driver.all<{ key: string; value: string }>(
      `SELECT key, value FROM kv WHERE ${sql} ORDER BY key`,
      params,
    );
    return new Map(rows.map(({ key, value }) => [key, parseJson(value) ?? null]));
  }

  /**
   * Trims a cache whose values carry a time `at`, and returns how many were deleted. Other values are left
   * alone.
   */
  pruneStamped(prefix: string, { olderThan, keep }: { olderThan: number; keep: number }): Promise<number> {
    const { sql, params } = startsWith('key', prefix);
    return this.database.transaction(async (driver) => {
      const old = await driver.run(`DELETE FROM kv WHERE ${sql} AND ${STAMP} < ?`, [...params, olderThan]);
      const surplus = await driver.run(
        `DELETE FROM kv WHERE key IN (
           SELECT key FROM kv WHERE ${sql} AND ${STAMP} IS NOT NULL ORDER BY ${STAMP} DESC LIMIT -1 OFFSET ?)`,
        [...params, Math.max(0, keep)],
      );
      return old.changes + surplus.changes;
    });
  }

  async preferences(): Promise<Preferences> {
    return preferencesFrom(await this.get(PREFERENCES_KEY));
  }

  async hasPreferences(): Promise<boolean> {
    return (await this.get(PREFERENCES_KEY)) !== null;
  }

  /** Replaces the whole record. To change some fields, use `updatePreferences`. */
  savePreferences(preferences: Preferences): Promise<void> {
    return this.set(PREFERENCES_KEY, preferences);
  }

  updatePreferences(
    change: Partial<Preferences> | ((current: Preferences) => Partial<Preferences>),
  ): Promise<Preferences> {
    return this.update(PREFERENCES_KEY, (stored) => {
      const current = preferencesFrom(stored);
      return preferencesFrom({ ...current, ...(typeof change === 'function' ? change(current) : change) });
    });
  }
}

async function read(reader: SqlReader, key: string): Promise<unknown> {
  // Across a bridge, `get` takes four trips to find that a key is absent, and `all` takes one.
  const [row] = await reader.all<{ value: string }>('SELECT value FROM kv WHERE key = ?', [key]);
  return parseJson(row?.value) ?? null;
}

async function write(driver: SqlDriver, key: string, value: unknown): Promise<void> {
  await driver.run(
    `INSERT INTO kv (key, value) VALUES (?, ?)
     ON CONFLICT (key) DO UPDATE SET value = excluded.value WHERE value <> excluded.value`,
    [key, JSON.stringify(value ?? null)],
  );
}
