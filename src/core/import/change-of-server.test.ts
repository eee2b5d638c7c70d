import { type StandIns, startStandIns } from '@test/stand-ins';
import { openTestLibrary, panelDraft, playlistOf, type TestLibrary } from '@test/support/library';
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

test('a new password keeps what was learnt of a panel that moved, but not the episodes read where it was', async () => {
  const { sourceId, film } = await addPanelAndLearn();
  const series = await app.store.database.driver.get<{ id: string }>('SELECT id FROM series');
  await app.importer.loadSeriesEpisodes(series?.id ?? '');
  await next.close();
  next = await startStandIns({ entries: 100 });
  await app.importer.updateSource(sourceId, { name: '', origin: panelDraft(next) });
  expect(await entriesAt(former)).toBeGreaterThan(0);

  next.password = 'Nouveau-7';
  await app.importer.updateSource(sourceId, { name: '', origin: panelDraft(next) });

  expect([await entriesAt(former), (await film())?.language]).toEqual([0, 'ja']);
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

const OF_ANYONE = ['Arte', 'Gulli'];
const BESIDE_FREE = 'address on the server of the free streams';

/** Those channels, and one that needs the user's account: in its address, or in the referrer alone. */
const publicList = (user: string | null, place: string) => async () => {
  if (user === null) return playlistOf(OF_ANYONE);
  const server = place === BESIDE_FREE && user === 'anne' ? 'streams.test' : `${user}.test`;
  const stream = `http://${server}/live/${user}/Secret-${user}/7.ts`;
  const [referrer, address] = place === 'referrer' ? [stream, `http://${server}/7.ts`] : ['', stream];
  return `${playlistOf(OF_ANYONE)}#EXTINF:-1 http-referrer="${referrer}",Paris\n${address}\n`;
};

/** Adds that list, then plays, picks and downloads each of its streams. */
async function addPublicListAndLearn(place: string) {
  const { importer, store } = app;
  const read = publicList('anne', place);
  const { sourceId } = await importer.addSource({ type: 'm3u-file', fileName: 'tv.m3u', read });
  const channels = await store.library.allChannelsForEpg();
  for (const channel of channels) {
    const [variant = expect.unreachable()] = await store.library.variantsOfChannel(channel.id);
    const { id, locator, headers } = variant;
    await store.variants.recordAttempt(id, { ok: true, startupMs: 1, at: 1 });
    await store.variants.setOverride(channel.id, id);
    await store.downloads.upsert({ ...DOWNLOAD_ROW, itemId: channel.name, sourceId, locator, headers });
  }
  const namesOf = async (table: string) =>
    (
      await store.database.driver.all<{ name: string | null }>(
        `SELECT raw_name AS name FROM ${table} LEFT JOIN entries ON entries.id = variant_id ORDER BY name`,
      )
    ).map(({ name }) => name);
  return {
    sourceId,
    refresh: (user: string | null) => app.importer.refreshFile(sourceId, publicList(user, place)),
    downloads: async () =>
      (await store.downloads.all()).flatMap((row) => (row.sourceId === sourceId ? row.itemId : [])).sort(),
    learnt: async () => [await namesOf('variant_stats'), await namesOf('variant_overrides')],
  };
}

test.each(['address', 'referrer', BESIDE_FREE])(
  'a public list with another account only forgets the stream with the former one in its %s',
  async (place) => {
    const { sourceId, refresh, downloads, learnt } = await addPublicListAndLearn(place);
    const set = app.secrets.set.bind(app.secrets);
    const before: unknown[] = [];
    vi.spyOn(app.secrets, 'set').mockImplementation(async (key, value) => {
      const listed = await app.store.library.entriesHolding(sourceId, ['{{p}}']);
      before.push([listed, await downloads()]);
      await set(key, value);
    });

    await refresh('paul');

    expect(before).toEqual([[[], OF_ANYONE]]);
    expect(await learnt()).toEqual([OF_ANYONE, OF_ANYONE]);
  },
);

test('a download from a stream that left a public list earlier never gets the next account', async () => {
  const { refresh, downloads } = await addPublicListAndLearn('address');
  await refresh(null);
  await refresh('paul');
  expect(await downloads()).toEqual(OF_ANYONE);
});

test('killed before it has its other account, a public list gets back the stream of the former one', async () => {
  const { refresh, learnt } = await addPublicListAndLearn('address');
  const killed = Promise.withResolvers<void>();
  const write = vi.spyOn(app.secrets, 'set').mockImplementation(() => new Promise(() => killed.resolve()));
  void refresh('paul');
  await killed.promise;
  write.mockRestore();

  app = await openTestLibrary({ store: app.store, secrets: app.secrets });
  await app.store.sources.settleInterrupted();
  await app.importer.finishInterruptedWork();
  const namesOf = async () => (await app.store.library.allChannelsForEpg()).map(({ name }) => name).sort();
  expect(await namesOf()).toEqual(OF_ANYONE);
  await refresh('anne');
  expect([await namesOf(), ...(await learnt())]).toEqual([[...OF_ANYONE, 'Paris'], OF_ANYONE, OF_ANYONE]);
});
