import { isRecord, itemIdOf, parseJson } from '@/core/base';
import type { SqlDriver } from '@/core/store/sql-driver';
import { insertMany, inTransaction } from '@/core/store/statements';

const LIST_KEY = 'channels.moved';

/**
 * A database of an earlier version lists its moved channels by key. SQL can't tell the ids that follow from those,
 * so no migration takes them over.
 */
export async function takeOverMovedChannels(driver: SqlDriver): Promise<void> {
  const stored = await driver.get<{ value: string }>('SELECT value FROM kv WHERE key = ?', [LIST_KEY]);
  if (!stored) return;
  const list = parseJson(stored.value);
  const rows = Object.entries(isRecord(list) ? list : {}).flatMap(([formerKey, key]) =>
    typeof key === 'string' ? [[itemIdOf(formerKey), itemIdOf(key), key]] : [],
  );
  await inTransaction(driver, async () => {
    await insertMany(driver, 'INSERT OR IGNORE INTO moved_items (former_id, id, canonical_key)', 3, rows);
    await driver.run('DELETE FROM kv WHERE key = ?', [LIST_KEY]);
  });
}
