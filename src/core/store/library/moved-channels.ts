import { isRecord, stableId } from '@/core/base';
import { selectByIds } from '@/core/store/batches';
import { startsWith } from '@/core/store/conditions';
import type { Database } from '@/core/store/database';
import { KeyValueRepository } from '@/core/store/key-value-repository';
import { HIDDEN_DEAD_PREFIX, isNotHidden } from '@/core/store/sources/hidden-lists';
import type { SqlDriver } from '@/core/store/sql-driver';
import { type EntryRow, variantId } from './entry';

const MOVES_KEY = 'channels.moved';

/** Each receives the new id, then the former one. */
const HAND_OVER = [
  `UPDATE OR REPLACE favorites SET item_id = ? WHERE item_type = 'live' AND item_id = ?`,
  'UPDATE OR REPLACE variant_overrides SET channel_id = ? WHERE channel_id = ?',
  'UPDATE OR REPLACE watch_log SET channel_id = ? WHERE channel_id = ?',
  `INSERT INTO watch_history (item_type, item_id, variant_id, watched_at)
   SELECT item_type, ?, variant_id, watched_at FROM watch_history WHERE item_type = 'live' AND item_id = ?
   ON CONFLICT (item_type, item_id) DO UPDATE SET variant_id = excluded.variant_id, watched_at = excluded.watched_at
     WHERE excluded.watched_at > watched_at`,
  `INSERT INTO watch_months (month, dimension, key, label, watched_ms, plays)
   SELECT month, dimension, ?, label, watched_ms, plays FROM watch_months
   WHERE dimension IN ('channel', 'match') AND key = ?
   ON CONFLICT (month, dimension, key) DO UPDATE SET watched_ms = watched_ms + excluded.watched_ms,
     plays = plays + excluded.plays`,
];
const FORGET = [
  `DELETE FROM watch_history WHERE item_type = 'live' AND item_id = ?`,
  `DELETE FROM watch_months WHERE dimension IN ('channel', 'match') AND key = ?`,
];

/**
 * By former id, the id of the channel that took over the entries of one the user had marked. An entry that
 * names no language takes its group's, and its channel's id follows from it: one more channel in the group
 * can be enough to change both.
 */
export async function movedChannelIds(database: Database): Promise<Map<string, string>> {
  return new Map([...(await readMoves(database))].map(([former, key]) => [idOf(former), idOf(key)]));
}

/**
 * Remembers where marked channels go. To be called before the entries that change channel are written. One
 * that has changed its name too is taken for another channel.
 */
export async function noteMoves(database: Database, rows: readonly EntryRow[]): Promise<void> {
  if (rows.length === 0) return;
  const stored = await selectByIds<{ id: string; rawName: string; canonicalKey: string }>(
    database.driver,
    rows.map(variantIdOf),
    (marks) =>
      `SELECT id, raw_name AS rawName, canonical_key AS canonicalKey FROM entries WHERE id IN (${marks})`,
  );
  const before = new Map(stored.map((entry) => [entry.id, entry]));
  const newKeys = new Map<string, string>();
  for (const row of rows) {
    const former = before.get(variantIdOf(row));
    if (former?.rawName === row.rawName) newKeys.set(former.canonicalKey, row.canonicalKey);
  }
  const marked = await markedAmong(database, [...newKeys.keys()]);
  await new KeyValueRepository(database).update(MOVES_KEY, (value) => {
    const moves = movesOf(value);
    for (const [former, key] of moves) moves.set(former, newKeys.get(key) ?? key);
    for (const [from, to] of newKeys) if (marked.has(from)) moves.set(from, to);
    for (const key of newKeys.values()) moves.delete(key);
    return Object.fromEntries(moves);
  });
}

/** Gives what the user did with channels that have no entry left to those that took their entries over. */
export async function followMoves(
  database: Database,
  goneKeys: readonly string[],
  now: number,
): Promise<void> {
  if (goneKeys.length === 0) return;
  const moves = await readMoves(database);
  for (const former of goneKeys) {
    const key = moves.get(former);
    if (key !== undefined) await database.transaction((driver) => handOver(driver, former, key, now));
  }
}

async function handOver(driver: SqlDriver, former: string, key: string, now: number): Promise<void> {
  const isThere = await driver.get(`SELECT 1 FROM entries WHERE kind = 'live' AND canonical_key = ?`, [key]);
  if (!isThere) return;
  const formerId = idOf(former);
  const id = idOf(key);
  for (const sql of HAND_OVER) await driver.run(sql, [id, formerId]);
  for (const sql of FORGET) await driver.run(sql, [formerId]);

  // A channel that was there before has versions that the user never hid.
  const wasThere = await driver.get('SELECT 1 FROM channels WHERE id = ? AND first_seen_at < ?', [id, now]);
  if (wasThere) return;
  const isList = startsWith('key', HIDDEN_DEAD_PREFIX);
  await driver.run(`UPDATE kv SET value = replace(value, ?, ?) WHERE ${isList.sql} AND instr(value, ?) > 0`, [
    JSON.stringify(formerId),
    JSON.stringify(id),
    ...isList.params,
    JSON.stringify(formerId),
  ]);
}

async function markedAmong({ driver }: Database, keys: readonly string[]): Promise<Set<string>> {
  const notHidden = isNotHidden('id');
  const rows = await selectByIds<{ key: string }>(
    driver,
    keys,
    (marks) => `SELECT canonical_key AS key FROM channels WHERE canonical_key IN (${marks}) AND (
      id IN (SELECT item_id FROM favorites WHERE item_type = 'live')
      OR id IN (SELECT item_id FROM watch_history WHERE item_type = 'live')
      OR id IN (SELECT channel_id FROM variant_overrides)
      OR NOT (${notHidden.sql}))`,
    notHidden.params,
  );
  return new Set(rows.map(({ key }) => key));
}

async function readMoves(database: Database): Promise<Map<string, string>> {
  return movesOf(await new KeyValueRepository(database).get(MOVES_KEY));
}

/** By former key, the new one. */
function movesOf(stored: unknown): Map<string, string> {
  const entries = Object.entries(isRecord(stored) ? stored : {});
  return new Map(entries.filter((entry): entry is [string, string] => typeof entry[1] === 'string'));
}

function idOf(canonicalKey: string): string {
  return stableId('ch', canonicalKey);
}

function variantIdOf({ sourceId, entryKey }: EntryRow): string {
  return variantId(sourceId, entryKey);
}
