import type { TimeSlicer } from '@/core/base';
import { forEachStretch, runByIds, selectByIds, stepsOver, writeInSteps } from '@/core/store/batches';
import { allOf, type Condition, condition, startsWith } from '@/core/store/conditions';
import type { Database } from '@/core/store/database';
import { forgetFiles } from '@/core/store/library/enrichment-memory';
import type { SqlDriver, SqlReader } from '@/core/store/sql-driver';

export type EpisodeScope = { sourceId: string } | { canonicalKey: string };

const PANEL_EPISODE_PREFIX = 'xt_ep_';
const ENTRY_KEY_OF_SERIES = `'xt_series_' || (entries.meta_json ->> 'seriesRef')`;
const KEY_OF_SERIES = `(
  SELECT series.canonical_key FROM entries series
  WHERE series.source_id = entries.source_id AND series.entry_key = ${ENTRY_KEY_OF_SERIES})`;
const IS_PANEL_EPISODE = allOf(
  condition(`kind = 'series-episode'`),
  startsWith('entry_key', PANEL_EPISODE_PREFIX),
);
const IS_MISPLACED = `NOT EXISTS (
  SELECT 1 FROM entries series INDEXED BY entries_kind
  WHERE series.kind = 'series' AND series.canonical_key = entries.canonical_key
    AND series.source_id = entries.source_id
    AND series.entry_key = COALESCE(${ENTRY_KEY_OF_SERIES}, series.entry_key))`;

/**
 * Brings a panel's episodes to the key that their series now has, and deletes those whose series is gone. Returns
 * the keys that lost or got some.
 */
export async function settleEpisodes(
  database: Database,
  slicer: TimeSlicer,
  scope: EpisodeScope,
): Promise<string[]> {
  const keys = new Set<string>();
  const settle = async (driver: SqlDriver, ids: string[]) => {
    for (const key of await settleMisplaced(driver, ids)) keys.add(key);
  };
  // A panel has hundreds of thousands, nearly all in place: looking for the others would hold up every write.
  const ids = await misplacedEpisodes(database.driver, slicer, scope);
  await writeInSteps(database, slicer, stepsOver(ids, settle));
  return [...keys];
}

async function misplacedEpisodes(
  reader: SqlReader,
  slicer: TimeSlicer,
  scope: EpisodeScope,
): Promise<string[]> {
  const ids: string[] = [];
  const look = async (where: Condition) => {
    const { sql, params } = allOf(where, IS_PANEL_EPISODE, condition(IS_MISPLACED));
    const found = await reader.all<{ id: string }>(`SELECT id FROM entries WHERE ${sql}`, params);
    for (const { id } of found) ids.push(id);
  };
  if ('canonicalKey' in scope) await look(condition('canonical_key = ?', scope.canonicalKey));
  else
    await forEachStretch(reader, slicer, 'entries', (stretch) =>
      look(allOf(condition('source_id = ?', scope.sourceId), stretch)),
    );
  return ids;
}

/**
 * Looks at them again, as they may have changed since they were found, but not at their kind: SQLite would go through
 * all episodes by its index.
 */
async function settleMisplaced(driver: SqlDriver, ids: readonly string[]): Promise<string[]> {
  const misplaced = await selectByIds<{ id: string; key: string; newKey: string | null }>(
    driver,
    ids,
    (marks) => `
      SELECT id, canonical_key AS key, ${KEY_OF_SERIES} AS newKey
      FROM entries WHERE id IN (${marks}) AND ${IS_MISPLACED}`,
  );
  const idsOf = (isListed: boolean) =>
    misplaced.filter(({ newKey }) => (newKey !== null) === isListed).map(({ id }) => id);
  await runByIds(
    driver,
    idsOf(true),
    (marks) => `UPDATE entries SET canonical_key = ${KEY_OF_SERIES} WHERE id IN (${marks})`,
  );
  await runByIds(driver, idsOf(false), (marks) => `DELETE FROM entries WHERE id IN (${marks})`);
  await forgetFiles(driver, idsOf(false));
  return misplaced.flatMap(({ key, newKey }) => (newKey === null ? key : [key, newKey]));
}
