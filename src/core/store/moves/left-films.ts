import { oncePerRecord, type Preferences } from '@/core/base';
import type { SqlDriver } from '@/core/store/sql-driver';
import { insertMany } from '@/core/store/statements';
import { vodWhere } from '@/core/store/vod/visibility';
import { followMoves, WATCHLIST_KEY } from './hand-over';
import { goodCopyKey, hasEntries, NOWHERE, noteNewKeys } from './moved-items';

const MARKED_FILMS = [
  ...['favorites', 'watch_history', 'playback_progress', 'seen_items', 'downloads'].map(
    (table) => `SELECT item_id AS id FROM ${table} WHERE item_id GLOB 'mv*'`,
  ),
  `SELECT item.value FROM kv, json_each(CASE WHEN json_valid(kv.value) THEN kv.value ELSE '[]' END) item
   WHERE kv.key = '${WATCHLIST_KEY}'`,
].join(' UNION ALL ');

/** Read once for each transaction: all films may leave, and the user did something with few. */
const markedIdsIn = oncePerRecord(async (transaction: SqlDriver) => {
  const rows = await transaction.all<{ id: string }>(MARKED_FILMS);
  return new Set(rows.map(({ id }) => id));
});

/** "mv:dune", of "mv:dune:2021" as of "mv:dune". */
const titleOf = (key: string) => `substr(${key}, 1, instr(substr(${key}, 4) || ':', ':') + 2)`;

/**
 * Remembers the keys of those films that leave with what the user did, since an id doesn't tell its title. `keys` has
 * those of all that leave, by id. The same goes for films that a backup brought before their source.
 */
export async function noteLeftFilms(
  transaction: SqlDriver,
  keys: ReadonlyMap<string, string>,
): Promise<void> {
  const markedIds = await markedIdsIn(transaction);
  const rows = [...keys].filter(([id]) => markedIds.has(id)).map(([id, key]) => [id, NOWHERE, key]);
  await insertMany(transaction, 'INSERT OR REPLACE INTO moved_items (former_id, id, canonical_key)', 3, rows);
}

/**
 * What the user did with a film that no source has any more goes to the one that takes its place:
 * - The good copy of a film from the cinema, which often comes as an entry of its own.
 * - The only film of the same title, if just one of the two has a year: another provider may tell it or not. From an
 *   undated cinema copy, that could be an old film, so nothing goes.
 *
 * Where that film is hidden for its language, what went there would be out of reach, also once a source brings the
 * former film back. Nor does anything go while a source has yet to bring its first list: the film may be in it. Being
 * offline is no answer, but a picked file whose import was cut off may never be picked again. `listedId` is the source
 * whose list has just come.
 */
export async function followFilmTitles(
  driver: SqlDriver,
  preferences: Preferences,
  listedId: string | null,
): Promise<void> {
  const awaited = await driver.get(
    `SELECT id FROM sources WHERE last_success_at IS NULL AND COALESCE(last_error_kind, 'no-internet') = 'no-internet'
       AND id IS NOT ? AND NOT (type = 'm3u-file' AND status = 'error')
       AND NOT EXISTS (SELECT 1 FROM entries WHERE source_id = sources.id)`,
    [listedId],
  );
  if (awaited) return;
  const isShown = vodWhere({ ...preferences, includeAdult: true, showUntagged: true }, 'movies.');
  const left = await driver.all<{ key: string }>(
    `SELECT canonical_key AS key FROM moved_items
     WHERE id = '${NOWHERE}' AND NOT ${hasEntries('moved_items.canonical_key')}`,
  );
  const found = await driver.all<{ formerKey: string; key: string }>(
    `WITH left_films AS (
       SELECT key AS formerKey, value AS goodKey,
         CASE WHEN NOT ${hasEntries('value')} AND (value = key OR value <> ${titleOf('value')})
           THEN ${titleOf('value')} END AS titleKey
       FROM json_each(?)
     )
     SELECT formerKey, MIN(canonical_key) AS key
     FROM left_films CROSS JOIN movies ON canonical_key = goodKey OR canonical_key = titleKey
       OR (canonical_key > titleKey || ':' AND canonical_key < titleKey || ';')
     WHERE ${hasEntries('movies.canonical_key')}
     GROUP BY formerKey HAVING COUNT(*) = 1 AND MAX(${isShown.sql})
       AND (titleKey IS NULL OR (goodKey = titleKey) <> (MIN(canonical_key) = titleKey))`,
    [JSON.stringify(Object.fromEntries(left.map(({ key }) => [key, goodCopyKey(key)]))), ...isShown.params],
  );
  await noteNewKeys(driver, new Map(found.map(({ formerKey, key }) => [formerKey, key])));
  await followMoves(
    driver,
    found.map(({ formerKey }) => formerKey),
  );
}
