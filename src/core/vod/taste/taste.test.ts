/*
 * Checks the taste first as plain functions, then through a catalogue opened with made-up works.
 * The early tests build a taste from entries by hand and compare exact totals and orders. The
 * later ones write history, progress, seen marks and favourites to the store, then read the picks,
 * rows and spotlights that come out. Times are given relative to one fixed moment, so ages do not
 * depend on the day of the run.
 */
import { idsOf, CATALOGUE_NOW as NOW, openCatalogue, several } from '@test/support/catalogue';
import { expect, test, vi } from 'vitest';
import { DAY_MS } from '@/core/base';
import { recommend } from './recommend';
import { affinity, buildTaste, tasteReason } from './taste';

const work = (id: string, genres: string[], year: number | null = null, audioLanguages: string[] = []) => ({
  id,
  title: id,
  genres,
  year,
  audioLanguages,
  rating: null,
  addedAt: null,
});

test('a taste halves every sixty days, and affinity measures against its heaviest', () => {
  const taste = buildTaste(
    [
      { work: work('old', ['Western'], 1968, ['en']), weight: 1, at: NOW - 60 * DAY_MS },
      { work: work('future', ['Drame', 'Guerre'], 2011, ['fr']), weight: 1, at: NOW + DAY_MS },
    ],
    NOW,
  );
  // The entry of sixty days ago counts 0.5, and the one dated tomorrow counts 1, no more than one
  // of today. Together they make 1.5.
  expect([taste.total, tasteReason(taste)]).toEqual([1.5, 'd’après vos goûts : Drame, Guerre']);
  // Western weighs 0.5 against a heaviest genre of 1, hence half of 0.65. French and the 2010s are
  // the heaviest of their maps, so language and decade give their full 0.2 and 0.15.
  expect(affinity(taste, work('a', ['Western'], 2019, ['en', 'fr']))).toBeCloseTo(0.65 / 2 + 0.2 + 0.15);
  expect(affinity(taste, work('b', []))).toBe(0);
});

test('the reason never gives away that adult films were watched', () => {
  const reasonAfter = (...genres: string[]) =>
    tasteReason(
      buildTaste(
        genres.map((genre) => ({ work: work(genre, [genre]), weight: 1, at: NOW })),
        NOW,
      ),
    );
  expect(reasonAfter('Adultes')).toBeNull();
  // The adult genre is the heaviest here with 2, yet it is passed over and does not use up one of
  // the two places.
  expect(reasonAfter('Adultes', 'Adultes', 'Drame', 'Guerre')).toBe('d’après vos goûts : Drame, Guerre');
});

test('the fourth work of a genre waits for the other genres', () => {
  const pool = [...['a', 'b', 'c', 'd'].map((id) => work(id, ['Drame'])), work('e', ['Guerre'])];
  const chosen = (limit: number) => idsOf(recommend(pool, buildTaste([], NOW), NOW, limit)).join('');
  // All five works score the same, so they rank by title. A limit of 4 leaves d out in favour of
  // e, and a limit of 9 brings d back at the end.
  expect([0, 4, 9].map(chosen)).toEqual(['', 'abce', 'abced']);
});

test('of equally good works the newest leads, then the first title', () => {
  // Only c has a date of arrival, which puts it ahead. The other two tie on everything but their
  // title.
  const pool = [work('b', [], 1990), work('a', [], 1990), { ...work('c', [], 1990), addedAt: 1 }];
  expect(idsOf(recommend(pool, buildTaste([], NOW), NOW, 3)).join('')).toBe('cab');
});

/**
 * The works differ in just what the tests need: the westerns are the only rated ones, and "wide"
 * is the only one with a backdrop.
 */
async function setUp() {
  return openCatalogue([
    ...several(5, 'drama', { genres: ['Drame'] }),
    ...several(3, 'western', { genres: ['Western'], rating: 9 }),
    { id: 'wide', backdropUrl: 'http://img.test/wide.jpg' },
    ...several(2, 'show', { kind: 'series', genres: ['Drame'] }),
  ]);
}

test('without any trace of the user, the catalogue’s best lead and wide artwork leads the spotlights', async () => {
  const { vod } = await setUp();
  expect(await vod.forYou(['movie'], 1)).toMatchObject({ items: [{ id: 'western0' }], why: null });
  expect(await vod.becauseYouWatched(['movie'])).toEqual([]);
  // The artwork outweighs the score: "wide" has no rating, but the westerns rated 9 only fill the
  // places left after it.
  expect(idsOf(await vod.spotlights(undefined, 2))).toEqual(['wide', 'western0']);
});

test('what was watched steers the picks, and nothing already met comes back', async () => {
  const { vod, store } = await setUp();
  for (const [itemId, daysAgo] of [
    ['drama0', 1],
    ['western0', 0],
  ] as const) {
    await store.history.record({
      itemType: 'movie',
      itemId,
      variantId: null,
      watchedAt: NOW - daysAgo * DAY_MS,
    });
  }
  await vod.saveProgress('movie', 'drama1', 60_000);
  // One seen episode is enough to keep its whole series out of the picks, while the favourite
  // below stays in them.
  await vod.markSeen(['show0:s1e1'], true);
  await vod.toggleFavorite('series', 'show1');

  const { items, why } = await vod.forYou(['movie', 'series']);
  expect(why).toBe('d’après vos goûts : Drame, Western');
  // The three dramas use up the quota of their genre, so the series "show1", a Drame as well,
  // comes after "wide", which has no genre.
  expect(idsOf(items)).toEqual(['drama2', 'drama3', 'drama4', 'western1', 'western2', 'wide', 'show1']);
  // Only two westerns are left, which is too few for a row.
  expect(await vod.becauseYouWatched(['movie', 'series'])).toMatchObject([
    { seed: { id: 'drama0' }, items: [{ id: 'drama2' }, { id: 'drama3' }, { id: 'drama4' }] },
  ]);
});

// The 500 works without a genre are newer than every drama and outnumber the 250 places kept for
// the newest. The new dramas can only appear if those works do not take the places.
test('where nothing is rated, the works like a watched one are the newest that have a genre', async () => {
  const { vod, store } = await openCatalogue([
    { id: 'seed', genres: ['Drame'] },
    ...several(250, 'a drama', { genres: ['Drame'], addedAt: 1 }),
    ...several(3, 'new drama', { genres: ['Drame'], addedAt: 2 }),
    ...several(500, 'unsorted', { addedAt: 3 }),
  ]);
  await store.history.record({ itemType: 'movie', itemId: 'seed', variantId: null, watchedAt: NOW });
  const [row] = await vod.becauseYouWatched(['movie'], 1, 3);
  expect(idsOf(row?.items ?? [])).toEqual(['new drama0', 'new drama1', 'new drama2']);
});

test('what other devices watched or began leaves the taste and its rows as they are', async () => {
  const { vod, store } = await setUp();
  const meet = async (watched: string, begun: string, at: number) => {
    await store.history.record({ itemType: 'movie', itemId: watched, variantId: null, watchedAt: at });
    const position = { positionMs: 60_000, durationMs: null, updatedAt: at };
    await store.history.saveProgress({ itemType: 'movie', itemId: begun, ...position });
  };
  await meet('drama0', 'western0', NOW - DAY_MS);
  // These ids are not in the catalogue and their dates are the latest, so 250 of them stand before
  // the two real works in the history.
  for (let count = 0; count < 250; count++) await meet(`elsewhere${count}`, `elsewhere${count}`, NOW);
  expect(await vod.forYou(['movie'])).toMatchObject({ why: 'd’après vos goûts : Drame, Western' });
  expect(await vod.becauseYouWatched(['movie'])).toMatchObject([{ seed: { id: 'drama0' } }]);
});

test('calls that overlap share their reads, and a failed load is not kept', async () => {
  const { vod, store } = await setUp();
  const profileReads = vi.spyOn(store.seen, 'ids').mockRejectedValueOnce(new Error('disk'));
  const listReads = vi.spyOn(store.vod, 'list');
  // Both calls start before either has finished, so they join the same load.
  const together = () => Promise.allSettled([vod.forYou(['movie']), vod.spotlights('movie')]);
  expect(await together()).toMatchObject([{ status: 'rejected' }, { status: 'rejected' }]);
  expect(await together()).toMatchObject([{ status: 'fulfilled' }, { status: 'fulfilled' }]);
  // Each round reads the profile once for both calls. The pool waits for the profile, so the round
  // that failed read no pool, and the second round reads the films once for the two calls.
  expect([profileReads.mock.calls.length, listReads.mock.calls.length]).toEqual([2, 2]);
});
