/*
 * Checks that an item whose canonical key changes, and its id with it, can still be reached from
 * its former id. Both tests sync the same entry again under another key and ask the store where
 * the old id leads. The first also saves a favourite, seen marks and positions beforehand, and
 * expects them under the new id.
 */
import { openTestStore } from '@test/support/store';
import { entryRow, newSource, vodRow } from '@test/support/store-rows';
import { expect, test } from 'vitest';
import { episodeId, stableId } from '@/core/base';

const idOf = (key: string) => stableId('sr', key);

test('a series that gets another id takes along what the user did with its episodes, and with no others', async () => {
  const { sources, library, vod, history, seen, favorites } = await openTestStore();
  await sources.insert(newSource('a'));
  // Entries go in before the series row, since a trail ends only at a key that has entries.
  const write = (key: string, formerKeys: string[]) =>
    library
      .syncEntries('a', [entryRow('s', { kind: 'series', canonicalKey: key, rawName: 'Charmed' })], 1)
      .then(() => vod.apply('series', [vodRow(idOf(key), { canonicalKey: key })], formerKeys, 1));
  await write('sr:charmed', []);
  // `sr:dark` gets neither entry nor row: its viewings must stay as they are.
  const series = [idOf('sr:charmed'), idOf('sr:dark')];
  await favorites.add('series', idOf('sr:charmed'), 1);
  for (const id of series.map((seriesId) => episodeId(seriesId, 2, 10))) {
    await seen.add([id], 1);
    const progress = { itemType: 'series-episode', itemId: id, positionMs: 5, durationMs: null } as const;
    await history.saveProgress({ ...progress, updatedAt: 1 });
  }

  // By way of a key that it leaves before its row is built.
  await library.syncEntries(
    'a',
    [entryRow('s', { kind: 'series', canonicalKey: 'sr:charmed:1998', rawName: 'Charmed' })],
    1,
  );
  // The trail now runs from `sr:charmed` over `sr:charmed:1998`, which has no entry left, to this
  // key.
  await write('sr:charmed:2018', ['sr:charmed']);

  const expected = [idOf('sr:charmed:2018'), idOf('sr:dark')].map((id) => episodeId(id, 2, 10));
  expect(new Set(await seen.ids())).toEqual(new Set(expected));
  expect(await history.progressOf('series-episode', expected)).toHaveLength(2);
  expect(await favorites.list('series')).toMatchObject([{ itemId: idOf('sr:charmed:2018') }]);
  // Nobody watched this episode: its new id comes from the series' move, with its own numbers
  // kept.
  expect(await library.currentIds([episodeId(idOf('sr:charmed'), 1, 1)])).toEqual(
    new Map([[episodeId(idOf('sr:charmed'), 1, 1), episodeId(idOf('sr:charmed:2018'), 1, 1)]]),
  );
});

test('a film stored under an escaped name is the same once its name is read as it is meant', async () => {
  const { sources, library } = await openTestStore();
  await sources.insert(newSource('a'));
  // The keys share no name, so only the decoded raw names, both "L'Été", tell that it is one film.
  for (const [rawName, canonicalKey] of [
    ['L&#039;Été', 'mv:l039ete'],
    ["L'Été", 'mv:lete'],
  ])
    await library.syncEntries('a', [entryRow('film', { kind: 'movie', canonicalKey, rawName })], 1);
  const [formerId, id] = ['mv:l039ete', 'mv:lete'].map((key) => stableId('mv', key));
  expect(await library.currentIds([formerId ?? ''])).toEqual(new Map([[formerId, id]]));
});
