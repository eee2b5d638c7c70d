/*
 * Tests the semantic index and the source that feeds it against a test store. Tiny vectors of two
 * or three numbers make the expected similarities easy to work out by hand. The first test covers
 * ranking, paging and deletion together, the others the size check and the paging of items.
 */
import { openTestStore } from '@test/support/store';
import { ANY_WORK, channelRow, vodRow } from '@test/support/store-rows';
import { expect, test } from 'vitest';
import { EmbeddingRepository, type EmbeddingRow } from './embedding-repository';
import { EmbeddingSource } from './embedding-source';

const row = (id: string, ...vector: number[]): EmbeddingRow => ({ kind: 'movie', id, textHash: id, vector });

test('the nearest come first across pages, ties by id; zero and other-length vectors are never hits', async () => {
  const { database } = await openTestStore();
  // The clock stands still at 1, and pages hold two rows. The six rows of this model, `longer`
  // included, thus take three full pages and an empty one.
  const index = new EmbeddingRepository(database, 'model', 2, () => 1, 2);
  await new EmbeddingRepository(database, 'model', 3).upsert([row('longer', 1, 0, 0)]);
  await new EmbeddingRepository(database, 'other', 2).upsert([row('foreign', 1, 0)]);
  await index.upsert([
    row('opposite', -1, 0),
    row('zero', 0, 0),
    row('b', 5, 0),
    row('near', 0, 1),
    { ...row('a', 2, 0), kind: 'channel' },
  ]);
  // Overwrites (0, 1) with (3, 4), stored as (0.6, 0.8), whose similarity to the query direction
  // (1, 0) is 0.6.
  await index.upsert([row('near', 3, 4)]);

  const hits = await index.search([10, 0], { limit: 9 });
  // `a` and `b` differ in length but share a direction, so both score 1.0 and the id decides.
  expect(hits.map(({ id, score }) => `${id} ${score.toFixed(1)}`)).toEqual([
    'a 1.0',
    'b 1.0',
    'near 0.6',
    'opposite -1.0',
  ]);
  // The kind leaves out the channel `a`, and the limit of 0 still yields one hit.
  expect(await index.search([1, 0], { kinds: ['movie'], limit: 0 })).toMatchObject([{ id: 'b' }]);
  expect(await index.search([0, 0], { limit: 9 })).toEqual([]);
  expect((await index.hashes('movie')).has('longer')).toBe(false);

  // `foreign` belongs to the other model, so this call leaves it alone and `dropOtherModels`
  // deletes it. What remains is `a`, `b`, `near` and `opposite`.
  await index.remove('movie', ['longer', 'zero', 'foreign']);
  await index.dropOtherModels();
  expect([await index.count(), await new EmbeddingRepository(database, 'other', 2).count()]).toEqual([4, 0]);
});

test('one vector of the wrong size and none is stored', async () => {
  const index = new EmbeddingRepository((await openTestStore()).database, 'model', 2);
  // The first row is valid, yet it is not stored either, since sizes are checked before the write.
  await expect(index.upsert([row('a', 1, 0), row('b', 1)])).rejects.toThrow(
    'Vector dimension mismatch: expected 2, got 1',
  );
  expect(await index.count()).toBe(0);
});

test('the source hands out pages in id order, without adult items', async () => {
  const { database, library, vod } = await openTestStore();
  const source = new EmbeddingSource(database.driver);
  await library.applyChannels(
    [channelRow('d'), channelRow('b', { adult: true }), channelRow('c'), channelRow('a')],
    [],
    1,
  );
  await vod.apply('movie', [vodRow('m', { genres: ['Drame'] }), vodRow('x', { adult: true })], [], 1);
  // The adult channel `b` is skipped before the limit applies, so the page is still full with `a`
  // and `c`.
  expect(await source.page('channel', null, 2)).toMatchObject([
    { id: 'a', category: 'autres', genres: [] },
    { id: 'c' },
  ]);
  expect(await source.page('channel', 'c', 2)).toMatchObject([{ id: 'd' }]);
  expect(await source.page('movie', null, 9)).toMatchObject([{ kind: 'movie', id: 'm', genres: ['Drame'] }]);
  // `x` is hidden by the filter, and `none` has no row at all.
  expect(
    await source.visibleVodIds('movie', ['m', 'x', 'none'], { ...ANY_WORK, includeAdult: false }),
  ).toEqual(new Set(['m']));
});
