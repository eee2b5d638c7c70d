import { decodeEntities, itemIdOf, seriesIdOfEpisode } from '@/core/base';
import { selectByIds } from '@/core/store/batches';
import type { SqlDriver, SqlReader } from '@/core/store/sql-driver';
import { insertMany } from '@/core/store/statements';

type Named = { canonicalKey: string; rawName: string };

/** One entry before and after its item got another canonical key. */
export type Move = { from: Named; to: Named };

export type MovedItem = { formerId: string; id: string };

/**
 * In place of an id, for a film that left with what the user did and went nowhere yet. Its `canonical_key` is then its
 * own, as its title has to be known; otherwise, the column holds the item's new key.
 */
export const NOWHERE = '';

export const hasEntries = (key: string) => `EXISTS (SELECT 1 FROM entries WHERE canonical_key = ${key})`;

const FROM_CINEMA = /^(mv:.+?)((?:19|20)\d\d)?hd(?:ts|tc|cam)(:\d{4})?$/;

/** While another source still offers an item, it keeps its id, though some of its entries have moved. */
const IS_GONE = ['channels', 'movies', 'series']
  .map((table) => `NOT EXISTS (SELECT 1 FROM ${table} WHERE id = formerId)`)
  .join(' AND ');

/**
 * Remembers where the entries of an item went, since its id follows from their key: the new id isn't that of a new
 * title. An entry that gets another name and another title at once is taken for another item. To be called once the
 * entries are written.
 */
export async function noteMoves(driver: SqlDriver, moves: readonly Move[]): Promise<void> {
  const newKeys = new Map<string, string>();
  for (const { from, to } of moves) {
    if (from.canonicalKey !== to.canonicalKey && isSameItem(from, to))
      newKeys.set(from.canonicalKey, to.canonicalKey);
  }
  await noteNewKeys(driver, newKeys);
}

/** The new keys by the former ones. */
export async function noteNewKeys(driver: SqlDriver, newKeys: ReadonlyMap<string, string>): Promise<void> {
  if (newKeys.size === 0) return;
  const rows = [...newKeys].map(([formerKey, key]) => [itemIdOf(formerKey), itemIdOf(key), key]);
  await insertMany(driver, 'INSERT OR REPLACE INTO moved_items (former_id, id, canonical_key)', 3, rows);
  await driver.run(
    `INSERT OR IGNORE INTO known_titles (canonical_key, is_awaited)
     SELECT moved.value, known.is_awaited
     FROM json_each(?) moved CROSS JOIN known_titles known ON known.canonical_key = moved.key`,
    [JSON.stringify(Object.fromEntries(newKeys))],
  );
}

/**
 * Where the entries of these items went: of each, the first item on their way that still has some. An item whose year
 * goes and comes back makes the way a circle: UNION, unlike UNION ALL, ends it.
 */
export function followTrails(
  reader: SqlReader,
  ids: readonly string[],
  condition = 'true',
): Promise<MovedItem[]> {
  return selectByIds(
    reader,
    ids,
    (marks) => `
      WITH RECURSIVE trail (formerId, id, canonicalKey) AS (
        SELECT former_id, id, canonical_key FROM moved_items WHERE former_id IN (${marks})
        UNION
        SELECT formerId, next.id, next.canonical_key FROM trail JOIN moved_items next ON former_id = trail.id
        WHERE NOT ${hasEntries('canonicalKey')}
      )
      SELECT formerId, id FROM trail
      WHERE id NOT IN ('${NOWHERE}', formerId) AND ${hasEntries('canonicalKey')} AND ${condition}`,
  );
}

/** By former id, the present one of the items that no longer go by theirs. Episodes follow their series. */
export async function currentIds(reader: SqlReader, ids: readonly string[]): Promise<Map<string, string>> {
  const moved = await followTrails(reader, ids.map(workIdOf), IS_GONE);
  const newIds = new Map(moved.map(({ formerId, id }) => [formerId, id]));
  return new Map(
    ids.flatMap((id) => {
      const workId = workIdOf(id);
      const newId = newIds.get(workId);
      return newId === undefined ? [] : [[id, newId + id.slice(workId.length)]];
    }),
  );
}

/**
 * The ids that these items had before, each with the present one. Also those that a source has brought back: what the
 * user did went to the new id, and isn't missing under the former. Where no source has the new one, it has gone astray:
 * nobody sees it.
 */
export function formerIds(
  reader: SqlReader,
  ids: readonly string[],
): Promise<(MovedItem & { isAstray: 0 | 1 })[]> {
  return selectByIds(
    reader,
    ids,
    (marks) => `
      WITH RECURSIVE trail (formerId, id, canonicalKey) AS (
        SELECT former_id, id, canonical_key FROM moved_items WHERE id IN (${marks})
        UNION
        SELECT former_id, trail.id, canonicalKey FROM trail JOIN moved_items earlier ON earlier.id = formerId
      )
      SELECT formerId, id, NOT (${hasEntries('canonicalKey')} OR (${IS_GONE})) AS isAstray FROM trail`,
  );
}

export function isSameItem(from: Named, to: Named): boolean {
  if (prefixOf(from.canonicalKey) !== prefixOf(to.canonicalKey)) return false;
  const names = namesIn(to.canonicalKey);
  // A database of an earlier version holds names as their source escaped them: "L&#039;Équipe".
  const hasSameName = decodeEntities(from.rawName) === decodeEntities(to.rawName);
  return hasSameName || namesIn(from.canonicalKey).some((name) => names.includes(name));
}

/** A film's copy from the cinema gives way to a good one: "mv:dune2021hdts" to "mv:dune:2021". */
export function goodCopyKey(canonicalKey: string): string {
  return canonicalKey.replace(
    FROM_CINEMA,
    (_, title: string, year?: string, released = year ? `:${year}` : '') => title + released,
  );
}

/**
 * What stays when a channel's language or a work's year comes or goes: "ch:fr:tf1", "mv:dune:2021". The year may
 * be part of the title: "mv:wonderwoman:1984".
 */
function namesIn(canonicalKey: string): string[] {
  const [prefix, first = '', second = ''] = goodCopyKey(canonicalKey).split(':');
  return prefix === 'ch' ? [second] : [first, first + second];
}

/** "ch", "mv" or "sr". */
function prefixOf(canonicalKey: string): string {
  return canonicalKey.slice(0, 2);
}

function workIdOf(id: string): string {
  return seriesIdOfEpisode(id) ?? id;
}
