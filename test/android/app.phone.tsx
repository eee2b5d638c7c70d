/*
 * Runs the app through its first run and then every route, against the database file that the
 * first run has filled. On each page it checks that the route is known, that there is text, and
 * how that text is drawn. Last, it searches the files left in storage.
 */
import { readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { expect, test } from '@jest/globals';
import { storage } from '@test/platform/native/storage';
import { ROUTES } from '@test/support/routes';
import { screen } from '@testing-library/react-native';
import { lineGrowth, thinTitles } from './support/drawn-text';
import { launch, open, passFirstRun } from './support/phone';

/**
 * The first segment of a detail route, and the table that has an id for it.
 */
const TABLES: Record<string, string> = { channel: 'channels', movie: 'movies', serie: 'series' };

/** The files outside the database and the downloads that hold the source's password or its playlist. */
function findLeaks(): string[] {
  // The variable must hold a full URL, as `new URL` throws on an empty string.
  const { searchParams } = new URL(process.env.IVRO_TEST_PLAYLIST ?? '');
  // `#EXTINF` introduces an entry in an M3U playlist.
  const secrets = [searchParams.get('password') ?? '', '#EXTINF'];
  return readdirSync(storage.root, { recursive: true, encoding: 'utf8' }).filter((name) => {
    const path = join(storage.root, name);
    // The pattern is a prefix, so files that SQLite puts beside the database, such as
    // `ivro.db-wal`, are left out too.
    if (/^(ivro\.db|documents\/downloads)/.test(name) || !statSync(path).isFile()) return false;
    // Latin-1 gives each byte one character, so binary files can be searched as well.
    const content = readFileSync(path, 'latin1');
    return secrets.some((secret) => content.includes(secret));
  });
}

test('the first run fills a database file, every route opens, and nothing leaks to other files', async () => {
  await launch();
  await passFirstRun();

  const database = new DatabaseSync(join(storage.root, 'ivro.db'), { readOnly: true });
  for (const route of ROUTES) {
    const table = TABLES[route.split('/')[1] ?? ''];
    // Routes without a table get an id that matches nothing; where there is no placeholder, it
    // isn't used.
    const id = table ? database.prepare(`SELECT id FROM ${table}`).get()?.id : 'inconnu';
    expect(id).toEqual(expect.any(String));
    await open(route.replace(/\[\w+\]/, encodeURIComponent(String(id))));
    // The route is part of each comparison so that a failure names it.
    expect([route, screen.queryByText('Ce lien ne mène à rien')]).toEqual([route, null]);
    expect([route, screen.queryAllByText(/\S/).length > 0]).toEqual([route, true]);
    expect([route, thinTitles()]).toEqual([route, []]);
    // 1.15 is `MAX_FONT_SCALE`.
    expect([route, await lineGrowth()]).toEqual([route, expect.closeTo(1.15)]);
  }
  database.close();
  expect(findLeaks()).toEqual([]);
});
