/*
 * Applies the migrations a database still lacks and records each one in the table
 * schema_migrations. The highest version recorded there is the only state: currentVersion reads
 * it, migrate runs what lies above it in ascending order, and each step writes its own row. A
 * second run on an up-to-date database therefore changes nothing and returns an empty list. If a
 * step fails, the error reaches the caller, the earlier steps stay, and the next run starts again
 * at the failed one.
 */
import { type Clock, systemClock } from '@/core/base';
import { MIGRATIONS, type Migration } from './migrations';
import type { SqlDriver } from './sql-driver';
import { inTransaction } from './statements';

/** Brings the schema up to date, one transaction per migration, and returns the versions it applied. */
export async function migrate(
  driver: SqlDriver,
  migrations: readonly Migration[] = MIGRATIONS,
  now: Clock = systemClock,
): Promise<number[]> {
  await driver.exec('PRAGMA foreign_keys = ON');
  const current = await currentVersion(driver);
  // Only the highest recorded version counts: a migration added later with a number at or below it
  // would be skipped silently. The sort works on the new array that filter returns, so the
  // caller's list keeps its order.
  const pending = migrations.filter(({ version }) => version > current).sort((a, b) => a.version - b.version);
  for (const { version, name, sql } of pending) {
    // The schema change and its record are committed together. Were they apart, an interruption
    // between them would leave a change that the next run tries again, and a CREATE TABLE or ADD
    // COLUMN fails the second time.
    await inTransaction(driver, async () => {
      await driver.exec(sql);
      await driver.run('INSERT INTO schema_migrations (version, name, applied_at) VALUES (?, ?, ?)', [
        version,
        name,
        now(),
      ]);
    });
  }
  // Reached only when every pending step has succeeded; after a failure the caller gets the error
  // and no list of what was applied before it.
  return pending.map(({ version }) => version);
}

/**
 * Creates the table if needed, so that a brand-new database can be asked too; the query below
 * would fail without it. Calling this therefore may write to the database.
 */
export async function currentVersion(driver: SqlDriver): Promise<number> {
  await driver.exec(
    'CREATE TABLE IF NOT EXISTS schema_migrations (version INTEGER PRIMARY KEY, name TEXT NOT NULL, applied_at INTEGER NOT NULL)',
  );
  // MAX over an empty table still returns one row, with NULL in it, hence the nullable type.
  const row = await driver.get<{ v: number | null }>('SELECT MAX(version) AS v FROM schema_migrations');
  // 0 stands for a database without migrations, so versions have to start at 1 to be applied.
  return row?.v ?? 0;
}
