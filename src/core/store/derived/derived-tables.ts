/*
 * Brings the file up to date in three steps: drop the derived objects if they are stale, run the
 * migrations, then create the derived objects again. Whether they are stale is told by a
 * fingerprint of their SQL and the migration versions, kept in SQLite's `user_version`. Changing
 * the text of any definition or trigger is therefore enough to have everything rebuilt at the next
 * start.
 */
import { hash53 } from '@/core/base';
import { CREATE_LIVE_PROGRAMS } from '@/core/store/guide/live-marks';
import { CREATE_PROGRAMS_BY_SOURCE } from '@/core/store/guide/source-index';
import { CREATE_GUIDED_CHANNELS } from '@/core/store/library/guided-index';
import { migrate } from '@/core/store/migrate';
import { MIGRATIONS, type Migration } from '@/core/store/migrations';
import { HIDDEN_DEAD_PREFIX } from '@/core/store/sources/hidden-lists';
import type { SqlDriver } from '@/core/store/sql-driver';
import { inTransaction } from '@/core/store/statements';
import { CREATE_EPISODE_TITLES } from '@/core/store/vod/episode-titles';
import { personalTriggers } from './personal-triggers';
import { CREATE_STAMPS, restamp } from './stamps';
import { createFacets, facetTriggers } from './work-facets';

/**
 * Tables and indexes named "derived_…" only speed up reads: they are not part of the stored format, and
 * migrations never see them. They are rebuilt whenever their definition or the migrations have changed. Their
 * triggers are stored too, so they stay correct whatever writes to the file.
 */
export async function migrateWithDerivedTables(
  driver: SqlDriver,
  migrations: readonly Migration[] = MIGRATIONS,
): Promise<void> {
  const definition = derivedDefinition();
  // The result lies between 1 and 2^30: it fits the signed 32 bits of `user_version` and is never
  // 0, which stands for nothing built.
  const fingerprint = (hash53(`${migrations.map(({ version }) => version)}${definition}`) % 2 ** 30) + 1;
  const built = await driver.get<{ user_version: number }>('PRAGMA user_version');
  const isCurrent = built?.user_version === fingerprint;

  // The drop also sets the version to 0, so if a migration then fails, the next start still knows
  // that it has to rebuild.
  if (!isCurrent) await inTransaction(driver, () => dropDerived(driver));
  await migrate(driver, migrations);
  if (!isCurrent) {
    // The fingerprint is written in the same transaction as the tables, so it can't vouch for a
    // half-built set.
    await inTransaction(driver, () => driver.exec(`${definition} PRAGMA user_version = ${fingerprint};`));
  }
}

async function dropDerived(driver: SqlDriver): Promise<void> {
  const found = await driver.all<{ type: string; name: string }>(
    `SELECT type, name FROM sqlite_schema WHERE name GLOB 'derived_*'`,
  );
  // Dropping a table takes its indexes and triggers along, so a later name in the list may already
  // be gone.
  for (const { type, name } of found) await driver.exec(`DROP ${type} IF EXISTS "${name}"`);
  await driver.exec('PRAGMA user_version = 0');
}

function derivedDefinition(): string {
  const triggers = Object.entries({
    ...facetTriggers('movie'),
    ...facetTriggers('series'),
    ...channelTriggers(),
    ...personalTriggers(),
  });
  // Tables come first, as filling them should not depend on triggers; the `derived_` prefix is
  // what lets `dropDerived` find the triggers again.
  return [
    CREATE_STAMPS,
    createFacets('movie'),
    createFacets('series'),
    CREATE_PROGRAMS_BY_SOURCE,
    CREATE_LIVE_PROGRAMS,
    CREATE_GUIDED_CHANNELS,
    CREATE_EPISODE_TITLES,
    ...triggers.map(([name, body]) => `CREATE TRIGGER derived_on_${name} ${body};`),
  ].join('\n');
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
