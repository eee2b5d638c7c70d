import { groupBy, itemIdOf } from '@/core/base';
import { runByIds } from '@/core/store/batches';
import { startsWith } from '@/core/store/conditions';
import type { SqlDriver, SqlReader } from '@/core/store/sql-driver';
import { copySavedSeries, copyViewings, moveViewings } from './hand-over';
import type { Move, MovedItem } from './moved-items';

/** `playedName` is the name of the version that played last, where it is known. */
type WatchedEpisode = { itemId: string; playedName: string | null };

/**
 * A series and its remake may have been one until now. What was played goes to the one that it belongs to. What
 * doesn't tell, such as a favourite, both get.
 */
export async function followSplits(driver: SqlDriver, moves: readonly Move[]): Promise<void> {
  const remakes = moves.filter(
    ({ from, to }) =>
      from.canonicalKey.startsWith('sr:') && to.canonicalKey.startsWith(`${from.canonicalKey}:`),
  );
  for (const [key, entries] of groupBy(remakes, ({ to }) => to.canonicalKey)) {
    const formerKey = key.slice(0, key.lastIndexOf(':'));
    // Once nothing is left of the former series, all goes to the new one.
    if (!(await driver.get('SELECT 1 FROM entries WHERE canonical_key = ?', [formerKey]))) continue;
    const [formerId, id] = [itemIdOf(formerKey), itemIdOf(key)];
    const isNew = !(await driver.get('SELECT 1 FROM series WHERE id = ?', [id]));
    await copySavedSeries(driver, { formerId, id });

    // An episode's name begins with that of its series.
    const isOwn = (name: string) => entries.some(({ to }) => name.startsWith(to.rawName));
    const own: MovedItem[] = [];
    const shared: MovedItem[] = [];
    for (const { itemId, playedName } of await watchedEpisodes(driver, formerId)) {
      const move = { formerId: itemId, id: id + itemId.slice(formerId.length) };
      if (playedName === null) shared.push(move);
      else if (isOwn(playedName)) own.push(move);
    }
    if (isNew) await copyViewings(driver, shared);
    await moveViewings(driver, own);
  }
}

/** A series that stays beside its remake is another one: should it leave later, its remake isn't where it went. */
export function forgetSplits(driver: SqlDriver, seriesIds: readonly string[]): Promise<void> {
  return runByIds(
    driver,
    seriesIds,
    (marks) => `DELETE FROM moved_items WHERE former_id IN (${marks}) AND canonical_key GLOB 'sr:*:*'`,
  );
}

/** The downloaded episodes whose file belongs to a remake that was stored as one with their series. */
export async function downloadsOfRemakes(reader: SqlReader): Promise<MovedItem[]> {
  const episodes = await reader.all<{ formerId: string; seriesId: string; key: string }>(
    `SELECT item_id AS formerId, series_id AS seriesId, canonical_key AS key
     FROM downloads JOIN entries ON entries.id = variant_id
     WHERE series_id IS NOT NULL AND canonical_key GLOB 'sr:*:*'`,
  );
  return episodes
    .filter(({ seriesId, key }) => itemIdOf(key.slice(0, key.lastIndexOf(':'))) === seriesId)
    .map(({ formerId, seriesId, key }) => ({
      formerId,
      id: itemIdOf(key) + formerId.slice(seriesId.length),
    }));
}

function watchedEpisodes(driver: SqlDriver, seriesId: string): Promise<WatchedEpisode[]> {
  const { sql, params } = startsWith('item_id', `${seriesId}:`);
  const isEpisode = `item_type = 'series-episode' AND ${sql}`;
  return driver.all(
    `SELECT item_id AS itemId, (
       SELECT raw_name FROM watch_history played JOIN entries ON entries.id = played.variant_id
       WHERE played.item_type = 'series-episode' AND played.item_id = watched.item_id
     ) AS playedName
     FROM (
       SELECT item_id FROM watch_history WHERE ${isEpisode}
       UNION SELECT item_id FROM playback_progress WHERE ${isEpisode}
       UNION SELECT item_id FROM seen_items WHERE ${sql}
     ) watched`,
    [...params, ...params, ...params],
  );
}
