import { groupBy, oncePerRecord, type Preferences } from '@/core/base';
import type { SqlDriver } from '@/core/store/sql-driver';
import { insertMany } from '@/core/store/statements';
import { vodWhere } from '@/core/store/vod/visibility';
import { heirOf, type TitleFilm, titleOf } from './film-heir';
import { followMoves, WATCHLIST_KEY } from './hand-over';
import { hasEntries, NOWHERE, noteNewKeys } from './moved-items';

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
 * Gives what the user did with films that no source has any more to their heirs. Nothing goes while a source has yet to
 * bring its first list: the film may be in it. Being offline is no answer, but a picked file whose import was cut off may
 * never be picked again. `listedId` is the source whose list has just come.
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
  const films = await driver.all<TitleFilm & { formerKey: string }>(
    `SELECT left_film.key AS formerKey, canonical_key AS key, ${isShown.sql} AS isShown
     FROM json_each(?) left_film CROSS JOIN movies ON canonical_key = left_film.value
       OR (canonical_key > left_film.value || ':' AND canonical_key < left_film.value || ';')
     WHERE ${hasEntries('movies.canonical_key')}`,
    [...isShown.params, JSON.stringify(Object.fromEntries(left.map(({ key }) => [key, titleOf(key)])))],
  );
  const heirs = new Map<string, string>();
  for (const [formerKey, ofTitle] of groupBy(films, (film) => film.formerKey)) {
    const heir = heirOf(formerKey, ofTitle);
    if (heir) heirs.set(formerKey, heir);
  }
  await noteNewKeys(driver, heirs);
  await followMoves(driver, [...heirs.keys()]);
}
