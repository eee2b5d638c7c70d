/*
 * Opens database files that an earlier state of the app could have left behind, and checks that
 * searches work after a start. The first test writes its rows through repositories on a bare
 * driver, the second alters the index and version of a finished store. Both need a real file,
 * since the data has to outlive the connection that wrote it.
 */
import { openNodeSqlite } from '@test/support/node-sqlite';
import { openTestStore } from '@test/support/store';
import { ANY_WORK, entryRow, FRENCH_WORKS, newSource, vodRow } from '@test/support/store-rows';
import { tempFolder } from '@test/support/temp-folder';
import { expect, test } from 'vitest';
import { Database } from './database';
import { LibraryRepository } from './library/library-repository';
import { migrate } from './migrate';
import { SourcesRepository } from './sources/sources-repository';
import { EPISODE_TITLES } from './vod/episode-titles';
import { VodRepository } from './vod/vod-repository';

test('a library from before the derived tables is listed in full, and again at the next start', async () => {
  using folder = tempFolder();
  const driver = openNodeSqlite(folder.file('ivro.db'));
  // Only `migrate`, where `openStore` runs `migrateWithDerivedTables`.
  await migrate(driver);
  const database = new Database(driver);
  await new SourcesRepository(database).insert(newSource('a'));
  await new LibraryRepository(database).syncEntries(
    'a',
    [entryRow('v', { kind: 'movie', canonicalKey: 'mv:dubbed', audioVersion: 'VF' })],
    1,
  );
  await new VodRepository(database).apply('movie', [vodRow('dubbed'), vodRow('unknown')], [], 1);
  await driver.close();

  // The first pass changes the search text to "renamed" just before it closes, so the second finds
  // the film only if that change outlived the restart.
  for (const title of ['dubbed', 'renamed']) {
    const store = await openTestStore(folder.file('ivro.db'));
    expect(await store.vod.list('movie', FRENCH_WORKS, { terms: [title] })).toMatchObject([
      { movie: { id: 'dubbed' } },
    ]);
    // `insert` left the source as "syncing" without any success, which the clean-up at start
    // settles as an error.
    expect((await store.sources.get('a'))?.status).toBe('error');
    await store.vod.apply('movie', [vodRow('dubbed', { searchText: 'renamed' })], [], 2);
    await store.close();
  }
});

test('the first search after an update finds its index, which the update has changed', async () => {
  using folder = tempFolder();
  await (await openTestStore(folder.file('ivro.db'))).close();
  const earlier = openNodeSqlite(folder.file('ivro.db'));
  // The index keeps its name but covers another column and other rows, and the lowered version
  // makes the next start migrate again.
  await earlier.exec(`
    DROP INDEX ${EPISODE_TITLES};
    CREATE INDEX ${EPISODE_TITLES} ON entries (year) WHERE kind = 'movie';
    PRAGMA user_version = 1;`);
  await earlier.close();

  const { vod, close } = await openTestStore(folder.file('ivro.db'));
  // No episode exists, so the empty list only shows that the statement ran: it would throw if its
  // connection still went by the former index.
  expect(await vod.searchEpisodes(['rien'], ANY_WORK, 1)).toEqual([]);
  await close();
});
