/*
 * Tests the migration runner together with the real list of migrations, on databases opened
 * through Node's SQLite. Most tests follow one path: atVersion builds a database as an older
 * release would have left it, rows are inserted in the form of that time, migrate brings it up to
 * date, and the converted rows are read back. The version passed to atVersion is therefore the
 * last one before the step under test, or an earlier one. Two tests look at the runner itself:
 * which steps it applies and in what order, and what remains when a step fails.
 */
import { openNodeSqlite } from '@test/support/node-sqlite';
import { expect, test } from 'vitest';
import { currentVersion, migrate } from './migrate';
import { MIGRATIONS } from './migrations';

/**
 * Kept in list order. The list runs from 1 without gaps, so slice(n) gives just the versions above
 * n.
 */
const VERSIONS = MIGRATIONS.map(({ version }) => version);
/**
 * The sql column holds the CREATE text of each table and index, so comparing these rows also
 * compares columns, defaults and indexes. Sorting by name makes the order of creation irrelevant.
 */
const SCHEMA = 'SELECT type, name, sql FROM sqlite_master ORDER BY name';

/**
 * Takes a number of migrations, which equals a version only because the list is gapless and starts
 * at 1. With 0, the database has no table but schema_migrations.
 */
async function atVersion(version: number) {
  const driver = openNodeSqlite();
  await migrate(driver, MIGRATIONS.slice(0, version));
  return driver;
}

// Guards the upgrade from any version: whatever the starting point, the end must be the same
// schema that a new installation gets.
test('every earlier version reaches the schema of a fresh database, by the steps it lacks', async () => {
  const fresh = await (await atVersion(MIGRATIONS.length)).all(SCHEMA);
  // 26 tables from the migrations and schema_migrations, which currentVersion creates. The movies
  // table, dropped and made again in version 3, counts once. A migration that adds or drops a
  // table has to change this number.
  expect(fresh.filter(({ type }) => type === 'table')).toHaveLength(27);

  // The last version is included: there, nothing is pending and migrate must return an empty list.
  for (const version of VERSIONS) {
    const driver = await atVersion(version);
    // favorites exists since version 1 and no later migration alters it, so the same three values
    // fit at every starting version.
    await driver.run("INSERT INTO favorites VALUES ('live', 'ch_1', 5)");
    // The list is passed backwards to prove that migrate sorts by version and does not rely on the
    // order it receives. From version 24, for example, the result must be 25 and 26.
    expect(await migrate(driver, MIGRATIONS.toReversed())).toEqual(VERSIONS.slice(version));
    expect(await driver.all(SCHEMA)).toEqual(fresh);
    // The row written before the upgrade has to survive it: a matching schema alone would not show
    // that user data was kept.
    expect(await driver.all('SELECT item_id FROM favorites')).toEqual([{ item_id: 'ch_1' }]);
  }
});

// Covers the transaction around each migration: one failure undoes its own step and no other.
test('a migration that fails half-way leaves nothing, and those before it stay', async () => {
  const driver = await atVersion(0);
  // The first statement succeeds and the second fails, so the table half exists for a moment and
  // only a rollback can remove it.
  const broken = { version: 2, name: 'broken', sql: 'CREATE TABLE half (n); SELECT * FROM nowhere' };
  await expect(migrate(driver, [...MIGRATIONS.slice(0, 1), broken])).rejects.toThrow(
    'no such table: nowhere',
  );
  // Version 1 was committed in its own transaction before the broken one began, and the failed
  // version was not recorded.
  expect(await currentVersion(driver)).toBe(1);
  expect(await driver.get("SELECT 1 FROM sqlite_master WHERE name = 'half'")).toBeUndefined();
});

// Covers version 4, which derives language_status from language_confidence. Version 3 is the last
// schema without that column.
test('old entries get the language status of their confidence', async () => {
  const driver = await atVersion(3);
  // The source comes first because foreign keys are on and each entry refers to it. json_each
  // gives the index of each number as key, so the ids run from 0 to 4 and ORDER BY id returns the
  // rows in the order of the array.
  await driver.exec(`
    INSERT INTO sources (id, name, type, display_location, status, created_at) VALUES ('s', '', '', '', '', 0);
    INSERT INTO entries (id, source_id, entry_key, kind, canonical_key, raw_name, display_name, locator, language,
      language_confidence, category, category_confidence, popularity, content_hash, updated_at)
    SELECT key, 's', key, '', '', '', '', '', '', value, '', 0, 0, '', 0 FROM json_each('[0.3, 0.25, 0.2005, 0.2, 0.1]')`);
  await migrate(driver);
  const rows = await driver.all('SELECT language_status FROM entries ORDER BY id');
  // 0.3 is the lower bound of decided and belongs to it. 0.2005 lies 0.0005 from 0.2, within the
  // tolerance of 0.001, so it is a hint like 0.2 itself. 0.25 lies between the two and 0.1 below
  // them, so both stay unknown.
  expect(rows.map((row) => row.language_status)).toEqual(['decided', 'unknown', 'hint', 'hint', 'unknown']);
});

// Covers version 23, which fills title_key from the part of search_text before the first
// separator.
test('the titles of an old library take their place in French order', async () => {
  const driver = await atVersion(21);
  // One text has a separator and the other has none. For "zoo" the migration finds the separator
  // it appends itself, at position 4, and so keeps all 3 characters.
  await driver.exec(`
    INSERT INTO series (id, canonical_key, title, language, language_confidence, variant_count, search_text, updated_at)
    SELECT key, key, '', '', 0, 1, value, 0 FROM json_each('["zoo", "a cœur ouvert | drame"]')`);
  await migrate(driver);
  // The genre after the separator is gone and œ has become oe. Left as it was, œ would sort after
  // z in SQLite's default order, which compares bytes.
  expect(await driver.all('SELECT title_key FROM series ORDER BY title_key')).toEqual([
    { title_key: 'a coeur ouvert' },
    { title_key: 'zoo' },
  ]);
});

// Covers version 18, which moves a JSON list from kv into a table. In the first case "a" has index
// 0 and "b" index 1, which gives the times 0 and -1; the second "a" is ignored because the id is
// taken, and 4 because it is not text. An object or a text that is not JSON gives no rows, and
// must not make the migration fail.
test.each([
  [
    '["a", "b", "a", 4]',
    [
      { item_id: 'a', seen_at: 0 },
      { item_id: 'b', seen_at: -1 },
    ],
  ],
  ['{"a": "b"}', []],
  ['not JSON', []],
])('the old list of seen titles %s is carried over and dropped', async (value, seen) => {
  // The last version that still keeps the list in kv.
  const driver = await atVersion(17);
  await driver.run("INSERT INTO kv VALUES ('seen', ?)", [value]);
  await migrate(driver);
  // Descending time gives back the order of the old list, most recent title first.
  expect(await driver.all('SELECT * FROM seen_items ORDER BY seen_at DESC')).toEqual(seen);
  // The old row has to go in all three cases, also where nothing could be read from it.
  expect(await driver.all('SELECT * FROM kv')).toEqual([]);
});
