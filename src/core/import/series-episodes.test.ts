import { Content, type StandIns, startStandIns } from '@test/stand-ins';
import { openTestLibrary, panelDraft, type TestLibrary } from '@test/support/library';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { DAY_MS, HOUR_MS, stableId } from '@/core/base';
import { createFetchHttpClient, type HttpClient } from '@/core/sources';

/**
 * The importer and `vod.get` take this id, while `vod.episodes` and `vod.versions` take the key
 * 'sr:dark' itself.
 */
const DARK = stableId('sr', 'sr:dark');

/** Offers these series, with ten episodes each. */
class SeriesShelf extends Content {
  constructor(
    private readonly names: string[],
    private readonly audio = 'fre',
  ) {
    super(10);
    this.counts.series = names.length;
  }

  /**
   * Only the name and the audio depend on the shelf. A new shelf with another name at the same
   * index therefore plays a rename of the same series, and not a new one.
   */
  override series(index: number) {
    return { ...super.series(index), name: this.names[index] ?? '', audio: this.audio };
  }
}

let panel: StandIns;
let app: TestLibrary;
let now: number;

beforeEach(async () => {
  now = Date.now();
  panel = await startStandIns();
  panel.content = new SeriesShelf(['Dark']);
  app = await openTestLibrary({ now: () => now });
});
afterEach(() => panel.close());

const timesAsked = () => panel.requests.filter((request) => request.includes('get_series_info')).length;
/**
 * Reads the count from the series' card, so it also proves that the row was rebuilt after the
 * episodes were written. It is undefined where there is no card.
 */
const episodeCountOf = async (id: string) => (await app.store.vod.get('series', id))?.series?.episodeCount;

test('episodes come with the panel’s audio language, at most once a day, and outlast a refresh', async () => {
  const { sourceId } = await app.importer.addSource(panelDraft(panel));

  expect(await app.importer.loadSeriesEpisodes(DARK)).toBe(true);
  expect((await app.store.vod.episodes('sr:dark'))[0]).toMatchObject({
    language: 'fr',
    languageConfidence: 0.8,
  });
  now += 23 * HOUR_MS;
  expect([await app.importer.loadSeriesEpisodes(DARK), timesAsked()]).toEqual([false, 1]);
  // 25 hours after the first load the panel is asked again. It lists the same ten episodes, so the
  // result is still false.
  now += 2 * HOUR_MS;
  expect([await app.importer.loadSeriesEpisodes(DARK), timesAsked()]).toEqual([false, 2]);
  // The phone's date was ahead, and is set right.
  now -= 7 * DAY_MS;
  // The stored load time now lies days ahead of the clock. It must not count as fresh, or the
  // panel would stay unasked until the clock caught up.
  expect([await app.importer.loadSeriesEpisodes(DARK), timesAsked()]).toEqual([false, 3]);

  // "Dark" keeps its place, so the refresh meets the same series again and must leave its ten
  // episodes alone.
  panel.content = new SeriesShelf(['Dark', 'Lupin']);
  await app.importer.resync(sourceId);
  expect(await episodeCountOf(DARK)).toBe(10);
});

test('a dead panel is reported, but doesn’t hide the episodes of a working one', async () => {
  const other = await startStandIns();
  other.content = panel.content;
  await app.importer.addSource(panelDraft(panel));
  await app.importer.addSource(panelDraft(other));
  const [askedFirst] = await app.store.vod.versions('sr:dark', 'series');
  // Versions are asked in the order in which the store returns them. Breaking the panel of the
  // first one proves that the loop goes on after a failure; with the second one broken, the test
  // would prove nothing.
  (askedFirst?.locator.startsWith(`${panel.url}/`) ? panel : other).misbehave('panel', '500');

  const loading = app.importer.loadSeriesEpisodes(DARK).finally(() => other.close());

  // The failure is thrown only after the rebuild, which is why the call rejects and the card still
  // counts ten episodes.
  await expect(loading).rejects.toMatchObject({ kind: 'source-unavailable' });
  expect(await episodeCountOf(DARK)).toBe(10);
  expect(app.logs().at(-1)).toMatchObject({
    event: 'series episodes failed',
    fields: { sourceId: askedFirst?.sourceId, error: expect.stringContaining('500') },
  });
});

test('a panel that lists no episode leaves that in the log', async () => {
  const { sourceId } = await app.importer.addSource(panelDraft(panel));
  vi.spyOn(panel.content, 'episodes').mockReturnValue([]);
  expect(await app.importer.loadSeriesEpisodes(DARK)).toBe(false);
  expect(app.logs().at(-1)).toMatchObject({ event: 'series without episodes', fields: { sourceId } });
});

test('a series its panel renamed is asked again at once', async () => {
  const { sourceId } = await app.importer.addSource(panelDraft(panel));
  await app.importer.loadSeriesEpisodes(DARK);
  // The clock stands still, so age alone would call the episodes fresh. They are asked for again
  // because their stored names begin with "Dark S" and not with "Sombre S".
  panel.content = new SeriesShelf(['Sombre']);
  await app.importer.resync(sourceId);

  const renamed = stableId('sr', 'sr:sombre');
  await app.importer.loadSeriesEpisodes(renamed);

  expect([await episodeCountOf(renamed), await app.store.vod.get('series', DARK)]).toEqual([10, null]);
});

test('two versions of a series on one panel both keep their episodes', async () => {
  panel.content = new SeriesShelf(['Dark VF', 'Dark VOSTFR']);
  await app.importer.addSource(panelDraft(panel));

  await app.importer.loadSeriesEpisodes(DARK);

  // Each version is merged by itself, and a merge syncs all episodes under the key. Ten would be
  // left if the second merge didn't pass on the first version's episodes.
  expect(await app.store.vod.episodes('sr:dark')).toHaveLength(20);
  expect([await app.importer.loadSeriesEpisodes(DARK), timesAsked()]).toEqual([false, 2]);
});

test('a version that is renamed takes its episodes out of the series it leaves', async () => {
  panel.content = new SeriesShelf(['Dark', 'Dark VOSTFR']);
  const { sourceId } = await app.importer.addSource(panelDraft(panel));
  await app.importer.loadSeriesEpisodes(DARK);
  // The version that stays has only its first episode.
  await app.store.database.driver.run(
    `DELETE FROM entries WHERE raw_name LIKE 'Dark S%' AND raw_name <> 'Dark S1E1'`,
  );
  panel.content = new SeriesShelf(['Dark', 'Sombre']);
  await app.importer.resync(sourceId);

  const renamed = stableId('sr', 'sr:sombre');
  await app.importer.loadSeriesEpisodes(renamed);

  // Versions of one episode count once on the card. With all ten of its own, "Dark" would show 10
  // whether or not the renamed version had left; with one, leftovers would show.
  expect([await episodeCountOf(DARK), await episodeCountOf(renamed)]).toEqual([1, 10]);
});

test('a panel’s audio language doesn’t overwrite what an episode’s own file told', async () => {
  await app.importer.addSource(panelDraft(panel));
  await app.importer.loadSeriesEpisodes(DARK);
  const [played, probed, untold] = (await app.store.vod.episodes('sr:dark')).map(({ id }) => id);
  const german = (id = '', languageConfidence: number) =>
    ({ id, language: 'de', languageConfidence, languageStatus: 'decided', audioVersion: null }) as const;
  // The first episode is as sure as the panel, 0.8 each, so only its tracks can protect it.
  await app.store.library.noteTracks(played ?? '', ['de'], [], now);
  await app.store.library.applyClassification([
    german(played, 0.8),
    german(probed, 0.9),
    german(untold, 0.5),
  ]);

  // A maximum age of 0 has the panel asked again although no time has passed.
  await app.importer.loadSeriesEpisodes(DARK, 0);

  const episodes = await app.store.vod.episodes('sr:dark');
  // The tracks keep the first at 'de', and 0.9 against the panel's 0.8 keeps the second. The third
  // has only 0.5 and no tracks, so it takes the panel's 'fr'.
  expect(episodes.slice(0, 3).map(({ language }) => language)).toEqual(['de', 'de', 'fr']);
});

test('a panel’s audio language doesn’t overwrite a name that is surer', async () => {
  // The panel says English, but the name's own tags give French with more confidence, so the
  // panel's hint is dropped before any stored episode is compared.
  panel.content = new SeriesShelf(['FR - Dark [VFF]'], 'eng');
  await app.importer.addSource(panelDraft(panel));
  await app.importer.loadSeriesEpisodes(DARK);
  expect((await app.store.vod.episodes('sr:dark'))[0]).toMatchObject({ language: 'fr' });
});

test('the episodes of a series that is renamed take the panel’s audio language at once', async () => {
  const { sourceId } = await app.importer.addSource(panelDraft(panel));
  await app.importer.loadSeriesEpisodes(DARK);
  for (const { id } of await app.store.vod.episodes('sr:dark'))
    await app.store.library.noteTracks(id, ['fr'], [], now);
  // The new name still leads to the key 'sr:dark', but the episodes' raw names change. What the
  // tracks told belonged to the old name, so it no longer holds the panel's language back.
  panel.content = new SeriesShelf(['Dark 4K']);
  await app.importer.resync(sourceId);

  await app.importer.loadSeriesEpisodes(DARK);

  expect((await app.store.vod.episodes('sr:dark'))[0]).toMatchObject({
    rawName: 'Dark 4K S1E1',
    language: 'fr',
  });
});

test('episodes follow their series into an adult category and out of it', async () => {
  await app.importer.addSource(panelDraft(panel));
  await app.importer.loadSeriesEpisodes(DARK);
  const areAdult = async () => new Set((await app.store.vod.episodes('sr:dark')).map(({ adult }) => adult));
  const { driver } = app.store.database;
  for (const adult of [1, 0]) {
    // Only the series row is changed. The episodes take the flag from it when they are merged
    // again.
    await driver.run("UPDATE entries SET adult = ? WHERE kind = 'series'", [adult]);
    await app.importer.loadSeriesEpisodes(DARK, 0);
    // A set with one value shows that no episode kept the old flag.
    expect(await areAdult()).toEqual(new Set([adult === 1]));
  }
});

test('after a move, the new panel is asked at once, but never with the old one’s numbers', async () => {
  const { sourceId } = await app.importer.addSource(panelDraft(panel));
  await app.importer.loadSeriesEpisodes(DARK);
  const other = await startStandIns();
  onTestFinished(() => other.close());
  other.content = panel.content;
  other.misbehave('panel', '500', 1);
  await expect(
    app.importer.updateSource(sourceId, { name: '', origin: panelDraft(other) }),
  ).rejects.toThrow();

  // The one request is that of the failed update. The stored series still has the old panel's
  // address, so its number isn't sent to the new one.
  expect([await app.importer.loadSeriesEpisodes(DARK, 0), other.requests.length]).toEqual([false, 1]);
  await app.importer.resync(sourceId);
  // The episodes were loaded moments ago, but under the old address, so they don't count as fresh.
  expect(await app.importer.loadSeriesEpisodes(DARK)).toBe(true);
  expect(JSON.stringify(await app.store.vod.episodes('sr:dark'))).not.toContain(`${panel.url}/`);
});

test('episodes that come after a refresh dropped their series don’t bring it back', async () => {
  const client = createFetchHttpClient();
  const get: HttpClient['get'] = async (url, options) => {
    const response = await client.get(url, options);
    // The refresh runs when the answer has arrived but hasn't been handed over, so the series is
    // gone when the load reads it for the second time. `sourceId` is assigned by then, since
    // episodes are asked for only after the source was added.
    if (url.includes('get_series_info')) {
      panel.content = new SeriesShelf(['Lupin']);
      await app.importer.resync(sourceId);
    }
    return response;
  };
  app = await openTestLibrary({ http: { get } });
  const { sourceId } = await app.importer.addSource(panelDraft(panel));

  expect(await app.importer.loadSeriesEpisodes(DARK)).toBe(false);
  expect(await app.store.vod.get('series', DARK)).toBeNull();
});

test('a series renamed while its episodes are written takes them along, and leaves no empty card', async () => {
  const { store, importer } = app;
  const { sourceId } = await importer.addSource(panelDraft(panel));
  // Bound before the spy replaces the method, so that the real write can still be called from
  // within it.
  const write = store.library.syncEntries.bind(store.library);
  vi.spyOn(store.library, 'syncEntries').mockImplementationOnce(async (...sync) => {
    // The rename falls between the last check of the series and the write. The episodes land under
    // the old key and have to be moved to the new one afterwards.
    panel.content = new SeriesShelf(['Sombre']);
    await importer.resync(sourceId);
    return write(...sync);
  });

  await importer.loadSeriesEpisodes(DARK);

  expect(await store.vod.get('series', DARK)).toBeNull();
  expect(await episodeCountOf(stableId('sr', 'sr:sombre'))).toBe(10);
});

test('a series whose row could not be rebuilt gets it at the next start', async () => {
  await app.importer.addSource(panelDraft(panel));
  // The episodes are already written when the rebuild fails, and the pending mark is left behind.
  vi.spyOn(app.store.vod, 'apply').mockRejectedValueOnce(new Error('killed'));
  await expect(app.importer.loadSeriesEpisodes(DARK)).rejects.toThrow('killed');

  expect(await app.importer.finishInterruptedWork()).toBe(true);
  expect(await episodeCountOf(DARK)).toBe(10);
  // The first call cleared the mark, so nothing is left to finish.
  expect(await app.importer.finishInterruptedWork()).toBe(false);
});

test('an episode keeps its panel’s numbers, be they a year or a zero', async () => {
  const [first, second, ...others] = panel.content.episodes(0);
  if (!first || !second) throw new Error('No episodes');
  // Read by the playlist rules, a name such as "Dark S2023E1" would lose its numbers; they are
  // taken again from the end of the name.
  const renumbered = [{ ...first, season: 2023 }, { ...second, episode: 0 }, ...others];
  vi.spyOn(panel.content, 'episodes').mockReturnValue(renumbered);
  await app.importer.addSource(panelDraft(panel));

  await app.importer.loadSeriesEpisodes(DARK);

  const stored = await app.store.vod.episodes('sr:dark');
  expect(stored.map(({ season, episode }) => [season, episode])).toEqual(
    expect.arrayContaining([
      [2023, first.episode],
      [second.season, 0],
    ]),
  );
});
