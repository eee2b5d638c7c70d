/*
 * Runs the platform's browser adapters (database, secrets, downloads, file picker and player) on a
 * bare test page, against local servers that stand in for the outside world. The tests share one
 * browser and one set of servers. Before each test the page is reloaded and booted, which clears
 * what it held in memory but keeps what it stored; several tests use just that to prove that
 * something was really saved. All calls go through `window.adapterPage`, and only plain data
 * crosses between the test and the page.
 */
import { SCENARIOS, type World } from '@test/platform/contract';
import type {} from '@test/platform/page';
import { worldOf } from '@test/platform/world';
import { type StandIns, startStandIns } from '@test/stand-ins';
import type { Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, beforeEach, expect, onTestFinished, test } from 'vitest';
import { openPhone, type Phone } from './support';

let standIns: StandIns;
let world: World;
let phone: Phone;

beforeAll(async () => {
  standIns = await startStandIns();
  world = worldOf(standIns);
  phone = await openPhone({ entry: 'test/platform/page.tsx' });
});
afterAll(() => Promise.all([phone?.close(), standIns.close()]));
beforeEach(() => reload());
afterEach(() => expect(phone.errors.splice(0)).toEqual([]));

async function boot(page: Page): Promise<void> {
  // The page's script sets this global when it has run; booting earlier would fail on an undefined
  // object.
  await page.waitForFunction(() => window.adapterPage);
  await page.evaluate(() => window.adapterPage.boot());
}

async function reload(): Promise<void> {
  await phone.page.reload();
  await boot(phone.page);
}

/**
 * The inner `sql` is the page's own copy, handed over as an argument: a function run in the page
 * can't reach this module's variables.
 */
const exec = (sql: string) =>
  phone.page.evaluate((sql) => window.adapterPage.platform.adapters.sql.exec(sql), sql);
const get = (sql: string) =>
  phone.page.evaluate((sql) => window.adapterPage.platform.adapters.sql.get(sql), sql);

test.each(SCENARIOS.map((scenario) => [scenario.title, scenario.expected] as const))(
  '%s',
  async (title, expected) => {
    // The scenario's code can't be sent to the page, so its title is, and the page finds the
    // scenario by it.
    const answer = phone.page.evaluate((given) => window.adapterPage.run(given.title, given.world), {
      title,
      world,
    });
    expect(await answer).toEqual(expected);
  },
);

test('rows and secrets outlive the browser, and a transaction cut short leaves nothing', async () => {
  await phone.page.evaluate(() => window.adapterPage.platform.adapters.secrets.set('ivro.kept', 'S3cret'));
  // The recursive query starts at 1 and adds a row while the last is below 100,000, so it gives
  // exactly 100,000 rows, the number expected after the restart.
  await exec(`
    CREATE TABLE notes (id INTEGER PRIMARY KEY, name TEXT);
    WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 100000)
    INSERT INTO notes SELECT i, 'committed' FROM n;`);
  // With so small a cache, the half-done work is already in the file.
  await exec(`PRAGMA cache_size = 10; BEGIN IMMEDIATE; UPDATE notes SET name = 'half done, and longer';`);
  // The transaction is still open here, neither committed nor rolled back. After the restart the
  // old name must be back in each row, and the file must be sound.
  await phone.restart();
  await boot(phone.page);

  expect(await get(`SELECT count(*) AS kept FROM notes WHERE name = 'committed'`)).toEqual({
    kept: 100_000,
  });
  expect(await get('PRAGMA integrity_check')).toEqual({ integrity_check: 'ok' });
  expect(await phone.page.evaluate(() => window.adapterPage.platform.adapters.secrets.get('ivro.kept'))).toBe(
    'S3cret',
  );
});

test('secrets are stored sealed, under a key that can’t be exported', async () => {
  const stored = await phone.page.evaluate(async () => {
    await window.adapterPage.platform.adapters.secrets.set('ivro.sealed', 'S3cret');
    const result = <T>(request: IDBRequest<T>) =>
      new Promise<T>((resolve) => request.addEventListener('success', () => resolve(request.result)));
    // Opened without a version number, the database is taken as the adapter has left it and isn't
    // upgraded.
    const records = (await result(indexedDB.open('ivro-secrets')))
      .transaction('records')
      .objectStore('records');
    // Both requests are made before either is awaited, while the transaction is sure to be open.
    const [key, sealed] = await Promise.all([
      result(records.get('sealing-key')),
      result(records.get('ivro.sealed')),
    ]);
    // Had the secret been written as it is, its bytes would decode to the very text that is looked
    // for below.
    return { isExportable: key.extractable, text: new TextDecoder().decode(sealed.cipherText) };
  });
  expect(stored).toEqual({ isExportable: false, text: expect.not.stringContaining('S3cret') });
});

test('a second tab fails to open the database, and succeeds once the first has left', async () => {
  const second = await phone.page.context().newPage();
  await second.goto(phone.url);
  await expect(boot(second)).rejects.toThrow('Ivro est déjà ouvert dans un autre onglet.');
  // Reloaded but not booted, the first tab lets go of the database and does not take it back, so
  // the second can have it.
  await phone.page.reload();
  await boot(second);
  // Closing must free the database for the same page too, without a reload.
  await second.evaluate(() => window.adapterPage.platform.close());
  await boot(second);
  await second.close();
});

test('a page kept for the Back button gives the database up, and loads anew when it returns', async () => {
  // Playwright has Chromium keep none, so the page is told what Safari tells.
  const tell = (type: string) =>
    phone.page.evaluate((type) => dispatchEvent(new PageTransitionEvent(type, { persisted: true })), type);
  // `persisted` marks the page as kept in memory. It must give the database up at this point, or
  // the second tab couldn't boot.
  await tell('pagehide');
  const second = await phone.page.context().newPage();
  await second.goto(phone.url);
  await boot(second);
  await second.close();
  // The wait for the load begins before the event is sent; begun afterwards, it could miss the
  // load and hang.
  await Promise.all([phone.page.waitForEvent('load'), tell('pageshow')]);
  await boot(phone.page);
});

test('stalled streams that were left keep no connection from the next request', async () => {
  const stalled = standIns.mediaUrl('ts', 'stall');
  // The list of requests is not cleared here, so the counts from 1 to 7 hold only if no earlier
  // test has asked for this address.
  const stalls = () => standIns.requests.filter((request) => request.endsWith('.ts?fault=stall')).length;
  // A browser opens six connections to one host.
  for (let count = 1; count <= 7; count++) {
    await phone.page.evaluate((url) => {
      const { watchEngine, platform } = window.adapterPage;
      watchEngine(platform.engine).load(url, { container: 'mpegts', live: true });
    }, stalled);
    // Each request must reach the server before the next load. If the streams left behind kept
    // their connections, the seventh would wait for a free one and the count would stay at 6.
    await expect.poll(stalls).toBe(count);
  }
});

test('a picked playlist gives its name and text', async () => {
  // The listener has to be there before the click that opens the chooser.
  const chooser = phone.page.waitForEvent('filechooser');
  await phone.page.getByText('Choisir un fichier').click();
  // The accented letter takes two bytes in UTF-8, so a wrong decoding of the file would show in
  // the text.
  await (await chooser).setFiles({
    name: 'télé.m3u',
    mimeType: 'text/plain',
    buffer: Buffer.from('#EXTM3U é'),
  });
  const picked = await phone.page.evaluate(async () => {
    const file = await window.adapterPage.picked;
    return [file?.name, await file?.read()];
  });
  expect(picked).toEqual(['télé.m3u', '#EXTM3U é']);
});

test('a film of the library, once downloaded, plays with its provider gone', async () => {
  // Has servers of its own, so that closing them does not take the shared ones from the other
  // tests.
  const provider = await startStandIns();
  const url = provider.mediaUrl('mp4').replace('/live/', '/movie/');
  const id = await phone.page.evaluate((url) => window.adapterPage.downloadFilm(url), url);
  await provider.close();
  // The reload drops whatever the page still held of the film in memory; only the stored download
  // can play now.
  await reload();
  expect(await phone.page.evaluate((id) => window.adapterPage.playFilm(id), id)).toEqual([`dl:${id}`]);
});

test.each([
  // This channel starts four seconds before the loop's end.
  ['live stream plays past the end of its loop', 'live/#/4.ts', { container: 'mpegts', live: true }, 5_000],
  ['film resumes at twelve minutes', 'movie/#/2.mkv', { container: 'mkv', startAtMs: 720_000 }, 721_000],
] as const)('the sample’s %s', async (_, path, source, reachedMs) => {
  const sample = await startStandIns({ isSample: true });
  onTestFinished(() => sample.close());
  // The `#` in the path stands for the user name and password, which are known only once the
  // server has started.
  const url = `${sample.url}/${path.replace('#', `${sample.username}/${sample.password}`)}`;
  const endings = await phone.page.evaluate(
    async (given) => {
      const { load, next, ofType } = window.adapterPage.watchEngine(window.adapterPage.platform.engine);
      load(given.url, given.source);
      // The loop has no body: it takes one time event after the other until the position is
      // reached. Five seconds lie past the loop's end at four; 721,000 ms is one second past the
      // resume point. Up to there, no end may have been reported.
      while ((await next('time')).positionMs < given.reachedMs);
      return ofType('ended');
    },
    { url, source, reachedMs },
  );
  expect(endings).toEqual([]);
});

test('a downloaded film plays after a reload, in the surface, with a choice of languages', async () => {
  await phone.page.evaluate(async (url) => {
    const { signal } = new AbortController();
    const { downloads } = window.adapterPage.platform.adapters;
    await downloads?.transport.run({
      url,
      headers: null,
      path: 'film.mkv',
      resumeFrom: 0,
      signal,
      onProgress() {},
    });
  }, standIns.mediaUrl('mkv'));
  await reload();

  const tracks = await phone.page.evaluate(async () => {
    const { engine, adapters } = window.adapterPage.platform;
    const { load, next } = window.adapterPage.watchEngine(engine);
    await adapters.downloads?.files.ensureFolder();
    load(adapters.downloads?.files.playUriOf('film.mkv') ?? '', { container: 'mkv' });
    // The track is chosen once the film plays, and the next time event shows that playback went on
    // after the change. Only then are the tracks read.
    await next('playing');
    engine.selectAudioTrack('a:1');
    await next('time');
    return engine.getTracks();
  });
  expect(tracks).toMatchObject({ audio: [{ language: 'fre' }, { language: 'eng' }], selectedAudioId: 'a:1' });
  // The height is left open; the picture must start in the top left corner and be 412 pixels wide.
  expect(await phone.page.locator('video').boundingBox()).toMatchObject({ x: 0, y: 0, width: 412 });
  await phone.screenshot('host-video');
});
