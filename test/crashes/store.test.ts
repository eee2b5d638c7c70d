/*
 * Kills a process that migrates a database and then commits batches, four times for each of 25
 * databases. After each kill the file must pass SQLite's check. Once the four are over, the
 * migrations are completed here, and the stored batches are compared with the receipts the writer
 * left.
 */
import { readFileSync } from 'node:fs';
import { setTimeout as sleep } from 'node:timers/promises';
import { openNodeSqlite } from '@test/support/node-sqlite';
import { kill, nextMessage, runBundled } from '@test/support/run-bundled';
import { tempFolder } from '@test/support/temp-folder';
import { expect, test } from 'vitest';
import { currentVersion, migrate } from '@/core/store/migrate';

const DATABASES = 25;
/**
 * The random wait before the kill grows threefold with each run: at most 10, 30, 90, then 270 ms.
 */
const KILLS_PER_DATABASE = 4;
const BATCH_SIZE = 1000;

test('a hundred kills, in migrations and in transactions, lose no committed row and leave no half', async () => {
  let killsInMigrations = 0;
  let confirmedBatches = 0;

  for (let round = 0; round < DATABASES; round++) {
    using folder = tempFolder();
    const [path, receipts] = [folder.file('ivro.db'), folder.file('receipts')];
    for (let run = 0; run < KILLS_PER_DATABASE; run++) {
      const writer = await runBundled('test/crashes/store-writer.ts', {
        input: { path, receipts, run, batchSize: BATCH_SIZE },
      });
      await nextMessage(writer);
      // However busy the computer, the last kill meets the transactions.
      if (run === KILLS_PER_DATABASE - 1) await nextMessage(writer);
      // Ever later, so that the first ones meet the migrations.
      await sleep(Math.random() * 10 * 3 ** run);
      await kill(writer);
      expect(writer.signalCode).toBe('SIGKILL');

      const driver = openNodeSqlite(path);
      expect(await driver.get('PRAGMA quick_check')).toEqual({ quick_check: 'ok' });
      if ((await currentVersion(driver)) < 20) killsInMigrations++;
      await driver.close();
    }

    const driver = openNodeSqlite(path);
    // The kills may have left the migrations unfinished, and the query below needs the table they
    // create.
    await migrate(driver);
    const batches = await driver.all('SELECT item_type AS name, COUNT(*) AS size FROM favorites GROUP BY 1');
    await driver.close();
    // Drops what follows the last line break: an empty piece, or a receipt that was cut short.
    const confirmed = readFileSync(receipts, 'utf8').split('\n').slice(0, -1);
    expect(batches.filter(({ size }) => size !== BATCH_SIZE)).toEqual([]);
    // More batches than receipts are fine: a kill can fall after the commit and before its
    // receipt.
    expect(batches.map(({ name }) => name)).toEqual(expect.arrayContaining(confirmed));
    confirmedBatches += confirmed.length;
  }

  expect(killsInMigrations).toBeGreaterThan(0);
  expect(confirmedBatches).toBeGreaterThan(0);
}, 180_000);
