/*
 * Runs `Database` and `insertMany` against SQLite in Node. Every test but the last starts from a
 * table with one UNIQUE column, where adding a value twice is a cheap way to make a write fail.
 * Rows are read back in the order they went in, which shows what was kept as well as what ran
 * first. A temporary file is used where reads need a connection of their own or the file's size is
 * measured.
 */
import { statSync } from 'node:fs';
import { openNodeSqlite } from '@test/support/node-sqlite';
import { tempFolder } from '@test/support/temp-folder';
import { expect, test, vi } from 'vitest';
import { noYield } from '@/core/base';
import { Database } from './database';
import type { SqlParams, SqlReader } from './sql-driver';
import { insertMany } from './statements';

const ADD = 'INSERT INTO numbers VALUES (?)';

async function setUp(path?: string) {
  const raw = openNodeSqlite(path);
  await raw.exec('CREATE TABLE numbers (n INTEGER UNIQUE)');
  return { raw, database: new Database(raw) };
}

async function numbersOf(reader: SqlReader): Promise<number[]> {
  return (await reader.all<{ n: number }>('SELECT n FROM numbers ORDER BY rowid')).map(({ n }) => n);
}

test('a write that fails stops only itself', async () => {
  const { database } = await setUp();
  // All three start before any has finished, so the queue must carry on after the second breaks
  // the UNIQUE rule. The expected [2, 1] is the order of the calls, not a sorted list.
  const outcomes = await Promise.allSettled([2, 2, 1].map((n) => database.driver.run(ADD, [n])));
  expect(outcomes.map(({ status }) => status)).toEqual(['fulfilled', 'rejected', 'fulfilled']);
  expect(await numbersOf(database.driver)).toEqual([2, 1]);
});

test('while a transaction is open, reads see none of it and writes wait', async () => {
  using folder = tempFolder();
  const { database } = await setUp(folder.file('test.db'));
  let waiting: Promise<unknown> | undefined;
  await database.transaction(async (driver) => {
    await driver.run(ADD, [1]);
    // Not awaited here: it is queued behind this transaction, so waiting for it inside would
    // deadlock. It is called before 2 is added, yet comes last in [1, 2, 3].
    waiting = database.driver.run(ADD, [3]);
    expect([await numbersOf(database.driver), await numbersOf(driver)]).toEqual([[], [1]]);
    await driver.run(ADD, [2]);
  });
  await waiting;
  expect(await numbersOf(database.driver)).toEqual([1, 2, 3]);
  await database.driver.close();
});

test('a failed transaction leaves nothing, and tells its own error even when the rollback fails', async () => {
  const { database } = await setUp();
  const failure = new Error('work');
  const transaction = database.transaction(async (driver) => {
    await driver.run(ADD, [1]);
    // Ends the transaction early, so the rollback that follows the error finds none open and fails
    // too.
    await driver.exec('ROLLBACK');
    throw failure;
  });
  await expect(transaction).rejects.toBe(failure);
  expect(await numbersOf(database.driver)).toEqual([]);
});

test('a large transaction is checkpointed, and automatic checkpoints resume even after a failure', async () => {
  using folder = tempFolder();
  const { raw, database } = await setUp(folder.file('test.db'));
  const usual = await raw.get('PRAGMA wal_autocheckpoint');
  const addMegabyte = () =>
    database.largeTransaction(async (driver) => {
      await driver.exec('INSERT INTO numbers VALUES (zeroblob(1000000))');
    }, noYield);

  await addMegabyte();
  // Committed pages stay in the write-ahead log until a checkpoint copies them, so the main file's
  // size shows that one has run.
  expect(statSync(folder.file('test.db')).size).toBeGreaterThan(1_000_000);
  // The same blob again breaks the UNIQUE rule, after automatic checkpoints were turned off: only
  // the `finally` turns them on again.
  await expect(addMegabyte()).rejects.toThrow('UNIQUE');
  expect(await raw.get('PRAGMA wal_autocheckpoint')).toEqual(usual);
  await raw.close();
});

test('an inner failure rolls the outer transaction back, even when the outer work catches it', async () => {
  const { database } = await setUp();
  const failure = new Error('inner');
  const transaction = database.transaction(async (driver, joined) => {
    await driver.run(ADD, [1]);
    // The catch lets the outer work end normally. The rollback then depends on `innerFailure`,
    // which `join` notes and `runToEnd` throws once the work is done.
    await joined
      .transaction(async (inner) => {
        await inner.run(ADD, [2]);
        throw failure;
      })
      .catch(() => {});
  });
  await expect(transaction).rejects.toBe(failure);
  expect(await numbersOf(database.driver)).toEqual([]);
});

test('a joined database is useless once its transaction has ended', async () => {
  const { database } = await setUp();
  const joined = await database.transaction(async (_, inner) => inner);
  const uses = [
    joined.driver.run(ADD, [1]),
    joined.write(async () => {}),
    joined.transaction(async () => {}),
  ];
  for (const use of uses) await expect(use).rejects.toThrow('The transaction has ended');
});

test.each([
  [0, 0],
  [900, 1],
  [1801, 3],
])('%i rows go in with %i statements', async (count, statements) => {
  const { raw } = await setUp();
  const run = vi.spyOn(raw, 'run');
  const numbers = Array.from({ length: count }, (_, n) => n);
  // At one value a row, 900 rows fill a statement, so 1801 rows take three: 900, 900 and 1.
  await insertMany(
    raw,
    'INSERT INTO numbers (n)',
    1,
    numbers.map((n) => [n]),
    'ON CONFLICT DO NOTHING',
  );
  expect(run).toHaveBeenCalledTimes(statements);
  expect(await numbersOf(raw)).toEqual(numbers);
});

test.each<[string, SqlParams[], boolean]>([
  [
    'texts',
    [
      ['a', 'L’Équipe "21" \\ 📺\n'],
      ['b', '["JSON", 1]'],
      ['c', '007'],
      ['d', ''],
    ],
    true,
  ],
  [
    'numbers and nulls',
    [
      ['a', 0.853],
      ['b', -1],
      ['c', 1_790_000_000_000],
      ['d', null],
    ],
    true,
  ],
  [
    'a key met twice',
    [
      ['a', 1],
      ['b', 2],
      ['a', 3],
    ],
    true,
  ],
  ['bytes', [['a', Uint8Array.of(0, 255)]], false],
  ['half an emoji', [['a', 'cut \ud83d']], false],
])('over a bridge, %s are stored as if they were bound', async (_, rows, isPacked) => {
  const insertWith = async (isBridged: boolean) => {
    const raw = { ...openNodeSqlite(), isBridged };
    await raw.exec('CREATE TABLE pairs (key TEXT UNIQUE, value)');
    const run = vi.spyOn(raw, 'run');
    await new Database(raw).transaction((driver) =>
      insertMany(driver, 'INSERT INTO pairs', 2, rows, 'ON CONFLICT DO UPDATE SET value = excluded.value'),
    );
    const stored = await raw.all('SELECT * FROM pairs ORDER BY rowid');
    return { stored, boundCount: run.mock.calls[0]?.[1]?.length };
  };
  const { stored, boundCount } = await insertWith(false);
  // Four rows of two columns bind 8 values, or 1 when packed. Bytes and half an emoji must be
  // bound one by one even over a bridge.
  expect(await insertWith(true)).toEqual({ stored, boundCount: isPacked ? 1 : boundCount });
});
