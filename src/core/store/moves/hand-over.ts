import { itemIdOf } from '@/core/base';
import { selectByIds } from '@/core/store/batches';
import { parseTexts } from '@/core/store/columns';
import { type Condition, condition, startsWith } from '@/core/store/conditions';
import { HIDDEN_DEAD_PREFIX } from '@/core/store/sources/hidden-lists';
import type { SqlDriver } from '@/core/store/sql-driver';
import { followTrails, type MovedItem } from './moved-items';

/** Film and series ids, the newest first. */
export const WATCHLIST_KEY = 'watchlist';

/** A table of what the user did. `onConflict` merges a row with the one that the new id already has. */
type UserTable = { name: string; id: string; columns: string[]; onConflict: string };

const VIEWINGS: UserTable[] = [
  {
    name: 'watch_history',
    id: 'item_id',
    columns: ['item_type', 'variant_id', 'watched_at'],
    onConflict: keepLatest('watched_at', 'variant_id'),
  },
  {
    name: 'playback_progress',
    id: 'item_id',
    columns: ['item_type', 'position_ms', 'duration_ms', 'updated_at'],
    onConflict: keepLatest('updated_at', 'position_ms', 'duration_ms'),
  },
  { name: 'seen_items', id: 'item_id', columns: ['seen_at'], onConflict: keepLatest('seen_at') },
];
const FAVORITES: UserTable = {
  name: 'favorites',
  id: 'item_id',
  columns: ['item_type', 'created_at'],
  onConflict: 'DO NOTHING',
};
const OTHERS: UserTable[] = [
  FAVORITES,
  { name: 'variant_overrides', id: 'channel_id', columns: ['variant_id'], onConflict: 'DO NOTHING' },
  {
    name: 'watch_log',
    id: 'channel_id',
    columns: ['started_at', 'duration_ms', 'category'],
    onConflict: 'DO NOTHING',
  },
  {
    name: 'watch_months',
    id: 'key',
    columns: ['month', 'dimension', 'label', 'watched_ms', 'plays'],
    onConflict: 'DO UPDATE SET watched_ms = watched_ms + excluded.watched_ms, plays = plays + excluded.plays',
  },
];

/** Ids, as the key-value table has them under one key. */
type IdList = { key: string; ids: string[] };

/**
 * Gives what the user did with items that have no entry left to those that took their entries over. To be called
 * in the transaction that deletes them, so that nothing is saved under a former id in between. Returns the keys of the
 * others, by id.
 */
export async function followMoves(
  driver: SqlDriver,
  goneKeys: readonly string[],
): Promise<Map<string, string>> {
  const left = new Map(goneKeys.map((key) => [itemIdOf(key), key]));
  const moves = await followTrails(driver, [...left.keys()]);
  if (moves.length === 0) return left;
  for (const table of [...VIEWINGS, ...OTHERS]) await rename(driver, moves, table);
  const series = moves.filter(({ formerId }) => formerId.startsWith('sr'));
  if (series.length > 0) for (const table of VIEWINGS) await renameEpisodes(driver, series, table);
  await renameInWatchlist(driver, moves);
  await renameHidden(driver, moves);
  for (const { formerId } of moves) left.delete(formerId);
  return left;
}

/** The viewings of single episodes, by their own ids. */
export async function moveViewings(driver: SqlDriver, moves: readonly MovedItem[]): Promise<void> {
  for (const table of VIEWINGS) await rename(driver, moves, table);
}

export async function copyViewings(driver: SqlDriver, copies: readonly MovedItem[]): Promise<void> {
  for (const table of VIEWINGS) await copy(driver, copies, table, idColumn(table), 'moved.value');
}

/** In the watch list, the copy stands behind the original. */
export async function copySavedSeries(driver: SqlDriver, { formerId, id }: MovedItem): Promise<void> {
  await copy(driver, [{ formerId, id }], FAVORITES, idColumn(FAVORITES), 'moved.value');
  await driver.run('UPDATE kv SET value = replace(value, ?, ?) WHERE key = ? AND instr(value, ?) = 0', [
    JSON.stringify(formerId),
    `${JSON.stringify(formerId)},${JSON.stringify(id)}`,
    WATCHLIST_KEY,
    JSON.stringify(id),
  ]);
}

function keepLatest(time: string, ...columns: string[]): string {
  const assignments = [time, ...columns].map((column) => `${column} = excluded.${column}`);
  return `DO UPDATE SET ${assignments.join(', ')} WHERE excluded.${time} > ${time}`;
}

function rename(driver: SqlDriver, moves: readonly MovedItem[], table: UserTable): Promise<void> {
  return renameWhere(driver, moves, table, idColumn(table), 'moved.value');
}

function idColumn({ name, id, columns }: UserTable): string {
  // The index begins with the type.
  const types = `item_type IN ('live', 'movie', 'series', 'series-episode') AND`;
  return `${columns.includes('item_type') ? types : ''} ${name}.${id}`;
}

/** An episode's id is its series', a colon, and its numbers. */
function renameEpisodes(driver: SqlDriver, moves: readonly MovedItem[], table: UserTable): Promise<void> {
  const colon = `instr(${table.id}, ':')`;
  const seriesId = `substr(${table.id}, 1, ${colon} - 1)`;
  return renameWhere(driver, moves, table, seriesId, `moved.value || substr(${table.id}, ${colon})`);
}

async function renameWhere(
  driver: SqlDriver,
  moves: readonly MovedItem[],
  table: UserTable,
  formerId: string,
  newId: string,
): Promise<void> {
  await copy(driver, moves, table, formerId, newId);
  const formerIds = JSON.stringify(moves.map((move) => move.formerId));
  await driver.run(
    `DELETE FROM ${table.name} WHERE ${formerId} IN (SELECT moved.value FROM json_each(?) moved)`,
    [formerIds],
  );
}

async function copy(
  driver: SqlDriver,
  moves: readonly MovedItem[],
  { name, id, columns, onConflict }: UserTable,
  formerId: string,
  newId: string,
): Promise<void> {
  const newIds = JSON.stringify(Object.fromEntries(moves.map((move) => [move.formerId, move.id])));
  const others = columns.map((column) => `${name}.${column}`).join(', ');
  await driver.run(
    `INSERT INTO ${name} (${id}, ${columns.join(', ')})
     SELECT ${newId}, ${others} FROM json_each(?) moved CROSS JOIN ${name} WHERE ${formerId} = moved.key
     ON CONFLICT ${onConflict}`,
    [newIds],
  );
}

async function renameInWatchlist(driver: SqlDriver, moves: readonly MovedItem[]): Promise<void> {
  const lists = await readLists(driver, condition('key = ?', WATCHLIST_KEY));
  for (const list of lists) await renameInList(driver, list, moves);
}

/**
 * A channel hidden as dead stays hidden under its new id, unless one that the user never hid is there or comes along:
 * that one may work.
 */
async function renameHidden(driver: SqlDriver, moves: readonly MovedItem[]): Promise<void> {
  const lists = await readLists(driver, startsWith('key', HIDDEN_DEAD_PREFIX));
  const hidden = new Set(lists.flatMap(({ ids }) => ids));
  if (hidden.size === 0) return;
  // A row that came since its source last succeeded doesn't count: this refresh made it, or one that was cut off. Another
  // source's channel may work, even while that source is still loading.
  const movedIds = new Set(moves.map(({ formerId }) => formerId));
  const ownLists = lists.filter(({ ids }) => ids.some((id) => movedIds.has(id))).map(({ key }) => key);
  const there = await selectByIds<{ id: string }>(
    driver,
    moves.map(({ id }) => id),
    (marks) =>
      `SELECT id FROM channels WHERE id IN (${marks}) AND EXISTS (
         SELECT 1 FROM entries JOIN sources ON sources.id = source_id
         WHERE canonical_key = channels.canonical_key AND (COALESCE(first_seen_at, 0) <= last_success_at
           OR '${HIDDEN_DEAD_PREFIX}' || source_id NOT IN (SELECT value FROM json_each(?))))`,
    [JSON.stringify(ownLists)],
  );
  const neverHidden = [
    ...there.filter(({ id }) => !hidden.has(id)),
    ...moves.filter(({ formerId }) => !hidden.has(formerId)),
  ];
  const shown = new Set(neverHidden.map(({ id }) => id));
  for (const list of lists) await renameInList(driver, list, moves, shown);
}

async function readLists(driver: SqlDriver, { sql, params }: Condition): Promise<IdList[]> {
  const rows = await driver.all<{ key: string; value: string }>(
    `SELECT key, value FROM kv WHERE ${sql}`,
    params,
  );
  return rows.map(({ key, value }) => ({ key, ids: parseTexts(value) }));
}

async function renameInList(
  driver: SqlDriver,
  { key, ids }: IdList,
  moves: readonly MovedItem[],
  dropped: ReadonlySet<string> = new Set(),
): Promise<void> {
  const newIds = new Map(moves.map(({ formerId, id }) => [formerId, id]));
  const renamed = ids.map((id) => newIds.get(id) ?? id).filter((id) => !dropped.has(id));
  if (renamed.join() === ids.join()) return;
  await driver.run('UPDATE kv SET value = ? WHERE key = ?', [JSON.stringify([...new Set(renamed)]), key]);
}
