/*
 * Checks when series of the same title share a key and when they part, and that ids, episodes and
 * what the user did follow them. A scripted panel or a playlist is imported, changed and synced
 * again, and the series are compared by the id their raw names lead to. Order matters, as a series
 * already stored under the title's key has a claim to it. Some tests first force a state with SQL,
 * such as two series under one key, and rebuild the rows so that the next sync has to put it
 * right.
 */
import { fileDraft, openTestLibrary, panelDraft, playlistOf } from '@test/support/library';
import { ScriptedPanel } from '@test/support/scripted-panel';
import { DOWNLOAD_ROW } from '@test/support/store-rows';
import { expect, test } from 'vitest';
import { episodeId, groupBy, stableId } from '@/core/base';
import { WATCHLIST_KEY } from '@/core/store';

const OLD = 'Charmed (1998)';
const NEW = 'Charmed (2018) VF';
const NAMES = [OLD, NEW, 'Charmed', 'FR - Charmed (1998) 4K', 'Shameless (UK)', 'Shameless (US)'];
const ANIME = 'FR - One Piece';
const REMAKE = '4K - One Piece (2023)';

async function openPanel() {
  const panel = new ScriptedPanel();
  const app = await openTestLibrary({ http: panel.http });
  // Replaces what the panel offers; the library only sees it at the next import or resync. The
  // number comes from the place in NAMES, so a series keeps it whatever else is listed, and a name
  // has to be in NAMES to get one of its own.
  const list = (names: string[]) => {
    panel.series = [];
    for (const name of names)
      panel.addSeries(NAMES.indexOf(name) + 1, name, [
        [1, 1],
        [1, 2],
      ]);
  };
  const { driver } = app.store.database;
  /** The series that a name belongs to now. */
  const idOf = async (name: string) => {
    const sql = 'SELECT series.id FROM series JOIN entries USING (canonical_key) WHERE raw_name = ?';
    return (await driver.get<{ id: string }>(sql, [name]))?.id ?? expect.unreachable();
  };
  return { ...app, panel, list, idOf };
}

// Only years part series here. 1998 and 2018 clash over season 1 and make two; a copy without a
// year joins one of them instead of making a third, and countries in the names make no difference.
test.each([
  [[OLD, NEW], 2],
  [[OLD, 'FR - Charmed (1998) 4K', 'Charmed'], 1],
  [[NEW, OLD, 'FR - Charmed (1998) 4K', 'Charmed'], 2],
  [['Shameless (UK)', 'Shameless (US)'], 1],
])('%j are %d series', async (names, count) => {
  const { importer, panel, list, idOf } = await openPanel();
  list(names);
  await importer.addSource(panelDraft(panel));
  const ids = await Promise.all(names.map(idOf));
  expect(new Set(ids).size).toBe(count);
});

test.each([
  ['its remake', OLD, NEW],
  ['its original', NEW, OLD],
])('a series keeps its id when %s comes or leaves', async (_, first, second) => {
  const { importer, panel, list, idOf } = await openPanel();
  list([first]);
  const { sourceId } = await importer.addSource(panelDraft(panel));
  const firstId = await idOf(first);
  // The first series already has `sr:charmed`, so the newcomer gets its year in the key, even when
  // it is the older of the two: `sr:charmed:1998` in the second case.
  list([first, second]);
  await importer.resync(sourceId);
  const secondId = await idOf(second);
  expect([await idOf(first), secondId === firstId]).toEqual([firstId, false]);
  // Alone in the list, the second would look like a plain `sr:charmed`. It keeps its id because
  // the library still knows its year from the dated key.
  list([second]);
  await importer.resync(sourceId);
  expect(await idOf(second)).toBe(secondId);
});

// The release must be more than a year before the remake's 2023: 1999 is below 2022 and parts
// them, while 2022 itself and 2024 don't. Once parted they stay so, even if the date later goes or
// changes, since the remake's dated key is stored by then.
test.each([
  ['the date of its first season', ['1999-10-20', '1999-10-20'], 2],
  ['no date at first', ['', '1999-10-20'], 2],
  ['no date any more', ['1999-10-20', ''], 2],
  ['that of its newest season any more', ['1999-10-20', '2024-01-07'], 2],
  ['only that of its newest season', ['2024-01-07', '2024-01-07'], 1],
  ['a date of the year before', ['2022-12-30', '2022-12-30'], 1],
  ['a date that means none', ['1970-01-01', '1970-01-01'], 1],
])('a series without a year in its name, with %s, keeps its id beside a remake', async (_, dates, count) => {
  const { store, importer, panel, idOf } = await openPanel();
  // The remake comes first and alone, so it holds the title's key until the series without a year
  // claims it.
  panel.addSeries(1, REMAKE, []);
  const { sourceId } = await importer.addSource(panelDraft(panel));
  for (const releaseDate of dates) {
    panel.series = [];
    panel.addSeries(1, REMAKE, []);
    for (const id of [2, 3]) panel.addSeries(id, ANIME, []);
    // Its other copy has no date.
    Object.assign(panel.series[2] ?? {}, { releaseDate });
    await importer.resync(sourceId);
    expect(await store.vod.canonicalKey('series', await idOf(ANIME))).toBe('sr:onepiece');
  }
  expect(new Set([await idOf(ANIME), await idOf(REMAKE)]).size).toBe(count);
});

test('a remake joins the one that another list tells from its original', async () => {
  const { importer, panel, idOf } = await openPanel();
  await importer.addSource(
    fileDraft(
      ['1980', '2024'].map((year) => ({
        name: `Shogun (${year}) S01E01`,
        path: `series/${year}.mkv`,
      })),
    ),
  );
  // Released in 2024, this one isn't told from the remake within the panel's own list. Only the
  // year that the playlist put in a stored key does that.
  panel.addSeries(1, 'FR - Shogun', []);
  panel.addSeries(2, '4K - Shogun (2024)', []);
  Object.assign(panel.series[0] ?? {}, { releaseDate: '2024-02-27' });
  await importer.addSource(panelDraft(panel));
  expect(await idOf('4K - Shogun (2024)')).toBe(await idOf('Shogun (2024) S01E01'));
});

test('a remake that another list’s original parts from its card keeps its heart', async () => {
  const { store, importer, panel, idOf } = await openPanel();
  panel.addSeries(2, '4K - Shogun (2024)', []);
  const { sourceId } = await importer.addSource(panelDraft(panel));
  await store.favorites.add('series', await idOf('4K - Shogun (2024)'), 1);
  // 1980 is clearly before 2024, so the original takes the title's key, under which the favourite
  // was stored, and the remake has to move to a dated key with it.
  panel.series = [];
  panel.addSeries(1, 'FR - Shogun', []);
  panel.addSeries(2, '4K - Shogun (2024)', []);
  Object.assign(panel.series[0] ?? {}, { releaseDate: '1980-09-15' });
  await importer.addSource({ ...panelDraft(panel), server: 'http://other.test' });
  await importer.resync(sourceId);
  expect(await store.favorites.has('series', await idOf('4K - Shogun (2024)'))).toBe(true);
});

test('two series that were stored as one part, each with its own episodes', async () => {
  const { store, importer, panel, list, idOf } = await openPanel();
  list([OLD, NEW]);
  const { sourceId } = await importer.addSource(panelDraft(panel));
  // Puts both series under one key. The rebuild that follows covers the dated key too, so that its
  // row doesn't stay behind without entries.
  await store.database.driver.exec(`UPDATE entries SET canonical_key = 'sr:charmed', content_hash = ''`);
  await importer.rebuild(['sr:charmed', 'sr:charmed:2018']);
  await store.kv.delete(`import.merge:${sourceId}`);
  await importer.loadSeriesEpisodes(await idOf(OLD));
  // Two episodes of each series, so every episode number is there twice under one key.
  expect(await store.vod.episodes('sr:charmed')).toHaveLength(4);

  await importer.resync(sourceId);

  for (const name of [OLD, NEW]) {
    const key = (await store.vod.canonicalKey('series', await idOf(name))) ?? '';
    const episodes = await store.vod.episodes(key);
    expect(episodes.map(({ rawName }) => rawName)).toEqual([`${name} S1E1`, `${name} S1E2`]);
  }
});

test('of two series that were stored as one, each gets what was played of it, and both the rest', async () => {
  const { store, importer, panel, list, idOf } = await openPanel();
  const { vod, history, favorites, seen, downloads, kv, database } = store;
  list([OLD, NEW]);
  const { sourceId } = await importer.addSource(panelDraft(panel));
  await database.driver.exec(`UPDATE entries SET canonical_key = 'sr:charmed', content_hash = ''`);
  await importer.rebuild(['sr:charmed', 'sr:charmed:2018']);
  await kv.delete(`import.merge:${sourceId}`);
  const formerId = await idOf(OLD);
  await importer.loadSeriesEpisodes(formerId);
  await favorites.add('series', formerId, 1);
  await kv.set(WATCHLIST_KEY, ['a', formerId, 'b']);
  const itemType = 'series-episode';
  // Both series have an S1E1 and an S1E2, so the item id alone can't tell whose episode was
  // played. The variant id does, and it decides where the history and the download go.
  for (const name of [`${OLD} S1E1`, `${NEW} S1E2`]) {
    const played = (await vod.episodes('sr:charmed')).find(({ rawName }) => rawName === name);
    const { id: variantId, season, episode } = played ?? expect.unreachable();
    const itemId = episodeId(formerId, season, episode);
    await history.record({ itemType, itemId, variantId, watchedAt: 1 });
    await history.saveProgress({ itemType, itemId, positionMs: 5, durationMs: null, updatedAt: 1 });
    await downloads.upsert({ ...DOWNLOAD_ROW, itemId, seriesId: formerId, variantId });
  }
  // No variant goes with this mark, and neither series lists a third season, so nothing tells
  // whose it is and both get it.
  await seen.add([episodeId(formerId, 3, 1)], 1);

  await importer.resync(sourceId);

  const [oldId, newId] = [await idOf(OLD), await idOf(NEW)];
  expect((await favorites.list('series')).map(({ itemId }) => itemId).sort()).toEqual([oldId, newId].sort());
  expect(await kv.get(WATCHLIST_KEY)).toEqual(['a', oldId, newId, 'b']);
  expect(new Set(await seen.ids())).toEqual(new Set([episodeId(oldId, 3, 1), episodeId(newId, 3, 1)]));
  const played = [episodeId(oldId, 1, 1), episodeId(newId, 1, 2)];
  expect(new Set((await history.inProgress()).map(({ itemId }) => itemId))).toEqual(new Set(played));
  expect(new Set(await history.ids(itemType))).toEqual(new Set(played));
  // The original keeps the former id, so its own download needs no new one. Only the remake's S1E2
  // moves to another item id.
  expect(await downloads.newIds()).toEqual(new Map([[episodeId(oldId, 1, 2), episodeId(newId, 1, 2)]]));

  // The original may come back.
  list([NEW]);
  await importer.resync(sourceId);
  expect(new Set(await history.ids(itemType))).toEqual(new Set(played));
});

// Years clash when they share a season: season 2 of both 1998 and 2018 makes two series, while
// 2016, 2017 and an undated third season make one. With 1998, 1999, 2018 and 2019, the second
// season 1 starts a new series, which 2019 then continues: two of two.
test.each([
  ['the same season', ['Charmed (1998) S02E01', 'Charmed (2018) S02E01', 'Charmed (2018) S02E02'], [1, 2]],
  ['seasons of their own', ['The Crown (2016) S01E01', 'The Crown (2017) S02E01', 'The Crown S03E01'], [3]],
  [
    'seasons and specials of their own',
    [
      'The Crown (2016) S01E01',
      'The Crown (2016) S01E00',
      'The Crown (2017) S02E01',
      'The Crown (2017) S02E00',
    ],
    [2, 1, 1],
  ],
  [
    'the seasons of a remake too',
    ['Charmed (1998) S01E01', 'Charmed (1999) S02E01', 'Charmed (2018) S01E01', 'Charmed (2019) S02E01'],
    [2, 2],
  ],
])('a playlist that gives two years %s: %j', async (_, names, counts) => {
  const { store, importer } = await openTestLibrary();
  await importer.addSource(fileDraft(names.map((name, place) => ({ name, path: `series/${place}.mkv` }))));
  const stored = await store.database.driver.all<{ key: string }>('SELECT canonical_key AS key FROM entries');
  expect([...groupBy(stored, ({ key }) => key).values()].map(({ length }) => length)).toEqual(counts);
});

test('seasons stored as series of their own become one, with what people did with each', async () => {
  const { store, importer } = await openTestLibrary();
  const { database, favorites, kv, seen } = store;
  const lines = ['2016) S01', '2017) S02', '2019) S03', '2020) S04'].map((season) => ({
    name: `The Crown (${season}E01`,
    path: `series/${season}.mkv`,
  }));
  // Another list dates the whole series, and by another year.
  const others = [{ name: 'The Crown (2017) S01E02', path: 'series/other.mkv' }];
  const { sourceId } = await importer.addSource(fileDraft(lines.slice(0, 3)));
  const { sourceId: otherId } = await importer.addSource(fileDraft(others));
  // Gives the seasons from 2017 and 2019, and the other list's episode, a dated key each by their
  // year, so three series stand where one belongs.
  await database.driver.exec(
    `UPDATE entries SET canonical_key = 'sr:thecrown:' || year, content_hash = '' WHERE year > 2016`,
  );
  const keys = ['sr:thecrown', 'sr:thecrown:2017', 'sr:thecrown:2019'];
  await importer.rebuild(keys);
  for (const source of [sourceId, otherId]) await kv.delete(`import.merge:${source}`);
  // The first id, of the key without a year, is the one that must remain; the favourite and the
  // seen mark are set on the two others.
  const [id = '', ...formerIds] = keys.map((key) => stableId('sr', key));
  await favorites.add('series', formerIds[0] ?? '', 1);
  await seen.add([episodeId(formerIds[1] ?? '', 3, 1)], 1);

  await importer.refreshFile(sourceId, async () => playlistOf(lines));
  await importer.refreshFile(otherId, async () => playlistOf(others));

  // Four seasons from the first list, the fourth new with this refresh, and one episode from the
  // other.
  expect(await store.vod.episodes('sr:thecrown')).toHaveLength(5);
  expect((await favorites.list('series')).map(({ itemId }) => itemId)).toEqual([id]);
  expect(await seen.ids()).toEqual([episodeId(id, 3, 1)]);
});
