import { type StandIns, startStandIns } from '@test/stand-ins';
import { openTestLibrary, panelDraft, type TestLibrary } from '@test/support/library';
import { DOWNLOAD_ROW } from '@test/support/store-rows';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { readSourceSecret } from '@/core/device';
import type { RawEntry } from '@/core/sources';

let former: StandIns;
let next: StandIns;
let app: TestLibrary;

beforeEach(async () => {
  former = await startStandIns({ entries: 100 });
  next = await startStandIns({ entries: 100, seed: 2, username: 'paul', password: 'Autre-42' });
  app = await openTestLibrary();
});
afterEach(() => Promise.all([former.close(), next.close()]));

const fileOf = (provider: StandIns) => async () => (await fetch(provider.playlistUrl())).text();
const entriesAt = async ({ url }: StandIns) => {
  const stored = await app.store.database.driver.all<Pick<RawEntry, 'locator'>>(
    'SELECT locator FROM entries',
  );
  return stored.filter(({ locator }) => locator.startsWith(`${url}/`)).length;
};

/** Adds the former panel, and returns the id of a film whose language was read from its header. */
async function addPanelAndLearn() {
  const { sourceId } = await app.importer.addSource(panelDraft(former));
  const id = `${sourceId}:xt_movie_1`;
  await app.store.library.noteTracks(id, ['ja'], [], 1, 'header');
  await app.store.library.applyClassification([
    { id, language: 'ja', languageConfidence: 0.99, languageStatus: 'decided', audioVersion: null },
  ]);
  return { sourceId, film: () => app.store.library.variant(id) };
}

test('another provider’s credentials are never stored beside the former one’s entries', async () => {
  const { sourceId, film } = await addPanelAndLearn();
  const locator = `${former.url}/movie/{{u}}/{{p}}/1.mkv`;
  await app.store.downloads.upsert({ ...DOWNLOAD_ROW, sourceId, locator });
  const set = app.secrets.set.bind(app.secrets);
  const exposed: number[] = [];
  vi.spyOn(app.secrets, 'set').mockImplementation(async (key, value) => {
    await set(key, value);
    const stored = await readSourceSecret(app.secrets, sourceId);
    if (stored?.streamCredentials?.password !== next.password) return;
    const downloads = (await app.store.downloads.all()).filter((row) => row.sourceId === sourceId);
    exposed.push((await entriesAt(former)) + downloads.length);
  });

  await app.importer.updateSource(sourceId, { name: '', origin: panelDraft(next) });

  expect(exposed).toEqual([0]);
  expect(await film()).toMatchObject({ language: expect.not.stringMatching('ja'), audioLanguages: null });
  expect(await app.store.library.outOfStepKeys()).toEqual([]);
  expect(await app.store.sources.get(sourceId)).toMatchObject({ status: 'ok', lastErrorKind: null });
});

test('killed once the former provider’s entries are gone, the source comes back as failed', async () => {
  const { sourceId } = await addPanelAndLearn();
  const killed = Promise.withResolvers<void>();
  vi.spyOn(app.store.sources, 'saveAccount').mockImplementation(() => new Promise(() => killed.resolve()));
  void app.importer.updateSource(sourceId, { name: '', origin: panelDraft(next) });
  await killed.promise;

  await app.store.sources.settleInterrupted();
  await (await openTestLibrary({ store: app.store, secrets: app.secrets })).importer.finishInterruptedWork();

  expect([(await app.store.sources.get(sourceId))?.status, await app.library.hasLibrary()]).toEqual([
    'error',
    false,
  ]);
});

test('a new password on the same panel keeps what was learnt', async () => {
  const { sourceId, film } = await addPanelAndLearn();
  former.password = 'Nouveau-7';

  const { diff } = await app.importer.updateSource(sourceId, { name: '', origin: panelDraft(former) });

  expect([diff.added, (await film())?.language]).toEqual([0, 'ja']);
});

test('the same account at a new address keeps its films while their list fails, and takes the new guide', async () => {
  const { sourceId, film } = await addPanelAndLearn();
  Object.assign(next, { username: former.username, password: former.password });
  next.misbehave('get_vod_streams', '500');
  next.misbehave('playlist', '404');

  await app.importer.updateSource(sourceId, { name: '', origin: panelDraft(next) });

  expect((await film())?.language).toBe('ja');
  expect(await app.store.sources.get(sourceId)).toMatchObject({
    lastErrorKind: 'vod-unavailable',
    epg: { displayUrl: expect.stringContaining(`${next.url}/`) },
  });
});

test.each([
  ['the same account', () => ({ username: former.username, password: former.password })],
  ['another account', () => ({})],
])('%s on another panel takes along neither short guides nor groups', async (_, accountOf) => {
  const { driver } = app.store.database;
  const remains = async () => [
    (await app.store.epg.count()) > 0,
    (await driver.all(`SELECT 1 FROM entries WHERE kind = 'live' AND raw_group IS NOT NULL`)).length > 0,
  ];
  former.misbehave('guide', '404');
  const { sourceId } = await app.importer.addSource(panelDraft(former));
  for (const panel of [former, next]) {
    for (const call of ['guide', 'get_short_epg', 'get_live_categories'] as const)
      panel.misbehave(call, '404');
  }
  await app.importer.resync(sourceId);
  expect(await remains()).toEqual([true, true]);

  await app.importer.updateSource(sourceId, {
    name: '',
    origin: panelDraft(Object.assign(next, accountOf())),
  });

  expect(await remains()).toEqual([false, false]);
});

test('a file picked again from another provider doesn’t send its password to the former guide', async () => {
  const { sourceId } = await app.importer.addSource({
    type: 'm3u-file',
    fileName: 'tv.m3u',
    read: fileOf(former),
  });
  const asked = former.requests.length;

  const { epg } = await app.importer.refreshFile(sourceId, fileOf(next));

  expect([former.requests.length, await entriesAt(former), epg?.failure]).toEqual([asked, 0, null]);
});
