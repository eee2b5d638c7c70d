import { hash53 } from '@/core/base';
import { DROP_GUIDE_DRAFTS } from '@/core/store/guide/guide-draft';
import { HIDDEN_DEAD_PREFIX } from '@/core/store/sources/hidden-lists';
import type { SqlDriver } from '@/core/store/sql-driver';
import { inTransaction } from '@/core/store/statements';
import { FACET_TABLES } from '@/core/store/vod/tables';
import { CREATE_STAMPS, restamp } from './stamps';
import { createFacets, facetTriggers } from './work-facets';

const TABLES = ['derived_stamps', FACET_TABLES.movie, FACET_TABLES.series];

/**
 * Derived tables only make reading fast: they are no part of the stored format and have no migrations.
 * They are built again whenever their definition or the schema differs from those they were built with.
 * Their triggers are temporary, so the stored tables stay exactly as the migrations leave them.
 */
export async function prepareDerivedTables(driver: SqlDriver, schemaVersion: number): Promise<void> {
  const definition = CREATE_STAMPS + createFacets('movie') + createFacets('series');
  const fingerprint = (hash53(`${schemaVersion}${definition}`) % 2 ** 30) + 1;
  const built = await driver.get<{ user_version: number }>('PRAGMA user_version');
  if (built?.user_version !== fingerprint) {
    const drops = TABLES.map((table) => `DROP TABLE IF EXISTS ${table};`).join('');
    await inTransaction(driver, () =>
      driver.exec(`${drops}${definition} PRAGMA user_version = ${fingerprint};`),
    );
  }

  const triggers = Object.entries({
    ...facetTriggers('movie'),
    ...facetTriggers('series'),
    ...channelTriggers(),
  });
  const creations = triggers.map(([name, body]) => `CREATE TEMP TRIGGER IF NOT EXISTS on_${name} ${body};`);
  await driver.exec(DROP_GUIDE_DRAFTS + creations.join('\n'));
}

function channelTriggers(): Record<string, string> {
  const body = `BEGIN ${restamp('channels')} END`;
  const isHiddenList = (row: string) => `${row}.key GLOB '${HIDDEN_DEAD_PREFIX}*'`;
  return {
    channel_added: `AFTER INSERT ON channels ${body}`,
    channel_changed: `AFTER UPDATE OF language, category, adult ON channels ${body}`,
    channel_removed: `AFTER DELETE ON channels ${body}`,
    hidden_list_added: `AFTER INSERT ON kv WHEN ${isHiddenList('NEW')} ${body}`,
    hidden_list_changed: `AFTER UPDATE ON kv WHEN ${isHiddenList('NEW')} ${body}`,
    hidden_list_removed: `AFTER DELETE ON kv WHEN ${isHiddenList('OLD')} ${body}`,
  };
}
