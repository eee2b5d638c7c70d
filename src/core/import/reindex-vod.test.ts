/*
 * Runs the reindexing of stored films and series against a test library and checks what it
 * changes, what it leaves alone and how it resumes. The tests that open a library import a source,
 * alter its rows or the stored revision, reindex, then look at the rows. That revision picks the
 * path: 7 skips the run, below 4 rebuilds all, below 7 rebuilds playlists, and otherwise only
 * changed entries get new rows. A kill is one store call that rejects once, so the next call on
 * the same library plays the next start.
 */
import { fileDraft, openTestLibrary, panelDraft } from '@test/support/library';
import { ScriptedPanel } from '@test/support/scripted-panel';
import { expect, test, vi } from 'vitest';
import { stableId } from '@/core/base';
import type { LanguageStatus } from '@/core/store';
import { isWorthTaking, VOD_CLASS_REVISION } from './reindex-vod';

test.each<[LanguageStatus, number, number, boolean]>([
  ['decided', 0.9, 0.85, false],
  ['decided', 0.9, 0.9, true],
  ['decided', 0.5, 0.1, true],
  ['unavailable', 0.2, 0.2, false],
  ['unavailable', 0.2, 0.5, true],
])(
  'a reading "%s" at %d meets another language at %d: replaced %s',
  (languageStatus, stored, confidence, isReplaced) => {
    const old = { language: 'en', languageConfidence: stored, languageStatus, audioVersion: null };
    expect(isWorthTaking(old, { ...old, language: 'fr', languageConfidence: confidence })).toBe(isReplaced);
  },
);

test('films read by older rules get the new reading and a new row, once, even when it takes two starts', async () => {
  const { importer, store } = await openTestLibrary();
  await importer.addSource(fileDraft([{ name: 'FR| Dune (2021) VF', path: 'movie/1.mkv' }]));
  const { driver } = store.database;
  const forget = () =>
    driver.exec(`UPDATE entries SET language = 'und', language_confidence = 0, audio_version = NULL;
                 UPDATE movies SET language = 'und'`);

  await forget();
  expect(await importer.reindexVodClassification()).toBe(1);
  expect(await driver.all('SELECT language FROM movies')).toEqual([{ language: 'fr' }]);

  await forget();
  // The rows were spoiled again, yet nothing is read: the first run stored the current revision,
  // which ends this one at once.
  expect(await importer.reindexVodClassification()).toBe(0);

  // From a revision that only rebuilds what changed, killed between the readings and the rows.
  await store.kv.set('vod-class-rev', VOD_CLASS_REVISION + 1);
  vi.spyOn(store.vod, 'apply').mockRejectedValueOnce(new Error('killed'));
  await expect(importer.reindexVodClassification()).rejects.toThrow('killed');
  // The entry got its reading before the kill, so it no longer differs. Its film is only rebuilt
  // because the progress left in the store marks the first batch as cut off.
  await importer.reindexVodClassification();
  expect(await driver.all('SELECT language FROM movies')).toEqual([{ language: 'fr' }]);
});

test('films that an earlier version stored follow the numbers of their streams at the next start', async () => {
  const { importer, store } = await openTestLibrary();
  const films = ['Brazil', 'Dune'].map((name, place) => ({
    name: `${name} VF`,
    path: `movie/u/p/${place + 7}.mkv`,
  }));
  await importer.addSource(fileDraft(films));
  const { driver } = store.database;
  await driver.exec('UPDATE movies SET added_at = NULL');
  // 5 is below the playlist limit of 7 but not below 4, so both films count as changed though
  // their readings are the same.
  await store.kv.set('vod-class-rev', 5);

  // Screens are only read again when something has changed.
  expect(await importer.reindexVodClassification()).toBe(2);
  const newestFirst = await driver.all(
    'SELECT title, added_at AS addedAt FROM movies ORDER BY added_at DESC',
  );
  expect(newestFirst).toEqual([
    { title: 'Dune', addedAt: 8 },
    { title: 'Brazil', addedAt: 7 },
  ]);
});

test('a playlist’s series get the poster that their episodes name, those stored by an earlier version too', async () => {
  const { importer, store } = await openTestLibrary();
  const logo = 'http://pictures.test/dark.jpg';
  const episodes = [1, 2].map((number) => ({
    name: `Dark S01E0${number}`,
    path: `series/${number}.mkv`,
    logo,
  }));
  await importer.addSource(fileDraft(episodes));
  const { driver } = store.database;
  const posters = () => driver.all('SELECT poster_url AS poster FROM series');
  expect(await posters()).toEqual([{ poster: logo }]);

  await driver.exec('UPDATE series SET poster_url = NULL');
  await store.kv.set('vod-class-rev', 6);
  await importer.reindexVodClassification();
  expect(await posters()).toEqual([{ poster: logo }]);
});

test('a panel’s films keep the people of their fiches then, as the panel dates them', async () => {
  const panel = new ScriptedPanel();
  panel.addFilm(1, 'Dune VF');
  const { importer, store } = await openTestLibrary({ http: panel.http });
  await importer.addSource(panelDraft(panel));
  // People are stored on the film's row, not read from its name, so a rebuild of this panel film
  // would drop them. At revision 5 only playlist entries are rebuilt without a change.
  await store.vod.setPeople('movie', stableId('mv', 'mv:dune'), ['Denis Villeneuve'], []);
  await store.kv.set('vod-class-rev', 5);
  await importer.reindexVodClassification();
  const item = await store.vod.get('movie', stableId('mv', 'mv:dune'));
  expect(item?.movie?.directors).toEqual(['Denis Villeneuve']);
});

test('a run that is cut off goes on with the batch that it was at', async () => {
  const { importer, store } = await openTestLibrary();
  for (const name of ['Dune (2021) VF', 'Brazil (1985) VF'])
    await importer.addSource(fileDraft([{ name, path: 'movie/1.mkv' }]));
  const { driver } = store.database;
  await driver.exec(`UPDATE entries SET language = 'und', language_confidence = 0`);
  await store.kv.set('vod-class-rev', VOD_CLASS_REVISION - 1);
  const read = vi.spyOn(store.library, 'vodRawRows');
  // Bound before the spy takes its place, so that the first batch really writes its rows and only
  // the second is killed.
  const apply = store.vod.apply.bind(store.vod);
  const kill = () => Promise.reject(new Error('killed'));
  vi.spyOn(store.vod, 'apply').mockImplementationOnce(apply).mockImplementationOnce(kill);

  await expect(importer.reindexVodClassification()).rejects.toThrow('killed');
  expect(await importer.reindexVodClassification()).toBe(1);

  const batches = read.mock.calls.map(([ids]) => ids.join());
  // Each source is a batch of its own. Progress is saved before a batch starts, so the second run
  // reads the second batch again and not the first.
  expect(batches).toEqual([batches[0], batches[1], batches[1]]);
  expect(await driver.all('SELECT language FROM movies')).toEqual([{ language: 'fr' }, { language: 'fr' }]);
});

test('a film whose name newer rules read otherwise keeps its year and what the user did with it', async () => {
  const { importer, store } = await openTestLibrary();
  await importer.addSource(fileDraft([{ name: '4K-FR - Dune', path: 'movie/1.mkv' }]));
  // The name gives `mv:dune` without a year, so 2021 can only come from this stored key: the
  // rename takes the new title and keeps the old year, `mv:dune:2021`.
  await store.database.driver.exec(
    `UPDATE entries SET canonical_key = 'mv:4kfrdune:2021', display_name = '4K-FR - Dune'`,
  );
  await importer.rebuild(['mv:4kfrdune:2021', 'mv:dune']);
  await store.favorites.add('movie', stableId('mv', 'mv:4kfrdune:2021'), 1);
  await store.kv.delete('vod-class-rev');

  await importer.reindexVodClassification();

  const [favorite] = await store.favorites.list('movie');
  expect((await store.vod.get('movie', favorite?.itemId ?? ''))?.movie).toMatchObject({ title: 'Dune' });
  expect(await store.vod.canonicalKey('movie', favorite?.itemId ?? '')).toBe('mv:dune:2021');
});

// A batch renames entries, then settles episodes, then applies rows. After either kill the entries
// already have their new key, so the next run sees no rename and must find the work by the keys
// that are out of step.
test.each(['vod.apply', 'vod.settleEpisodes'])('a run killed at %s loses no renamed series', async (call) => {
  const panel = new ScriptedPanel();
  panel.addSeries(1, '4K-FR - Lupin', [[1, 1]]);
  const { importer, store } = await openTestLibrary({ http: panel.http });
  await importer.addSource(panelDraft(panel));
  const { driver } = store.database;
  await importer.loadSeriesEpisodes(stableId('sr', 'sr:lupin'));
  await driver.exec(`UPDATE entries SET canonical_key = 'sr:4kfrlupin', display_name = '4K-FR - Lupin'`);
  await importer.rebuild(['sr:4kfrlupin', 'sr:lupin']);
  await store.kv.set('vod-class-rev', VOD_CLASS_REVISION - 1);

  const method = call === 'vod.apply' ? 'apply' : 'settleEpisodes';
  vi.spyOn(store.vod, method).mockRejectedValueOnce(new Error('killed'));
  await expect(importer.reindexVodClassification()).rejects.toThrow('killed');
  await importer.reindexVodClassification();

  const series = await driver.all('SELECT title, episode_count AS episodes FROM series');
  expect(series).toEqual([{ title: 'Lupin', episodes: 1 }]);
});
