import { fileDraft, type Line, openTestLibrary, playlistOf, type TestLibrary } from '@test/support/library';
import { beforeEach, expect, test } from 'vitest';
import { WATCHLIST_KEY } from '@/core/store';
import { VodService } from '@/core/vod';

const OTHERS: Line[] = [
  { name: 'Dune (2021)', path: 'movie/2.mkv' },
  { name: 'Brazil (1985)', path: 'movie/3.mkv' },
];
const listOf = (...names: string[]): Line[] => [
  ...names.map((name, index) => ({ name, path: `movie/1${index}.mkv` })),
  ...OTHERS,
];

let app: TestLibrary;
let vod: VodService;
beforeEach(async () => {
  app = await openTestLibrary();
  vod = new VodService({ store: app.store, loadEpisodes: async () => {}, now: () => 50 });
  await app.store.kv.updatePreferences({ hideOtherLanguages: false });
});

const idsOf = async (query: string) => (await vod.search(query)).movies.map(({ id }) => id);
const idOf = async (query: string) => (await idsOf(query))[0] ?? expect.unreachable();
const watch = (itemId: string, positionMs: number, updatedAt: number) =>
  app.store.history.saveProgress({ itemType: 'movie', itemId, positionMs, durationMs: 9e6, updatedAt });

test.each([
  ['appears', 'Le Grand Silence', 'Le Grand Silence (1968)'],
  ['goes', 'Le Grand Silence (1968)', 'Le Grand Silence'],
])('a film whose year %s keeps all that the user did with it', async (_, before, after) => {
  const { store, importer } = app;
  const { sourceId } = await importer.addSource(fileDraft(listOf(before)));
  const formerId = await idOf('silence');
  const watchlist = [await idOf('dune'), formerId, await idOf('brazil')];
  await store.kv.set(WATCHLIST_KEY, watchlist);
  await vod.toggleFavorite('movie', formerId);
  await vod.toggleListed('seen', formerId);
  await watch(formerId, 600_000, 5);
  await store.history.record({ itemType: 'movie', itemId: formerId, variantId: null, watchedAt: 5 });

  await importer.refreshFile(sourceId, async () => playlistOf(listOf(after)));

  const id = await idOf('silence');
  expect(id).not.toBe(formerId);
  const marks = { favorite: true, watchlist: true, seen: true, resume: { positionMs: 600_000 } };
  // A notification, an open page or the player may still hold the former id.
  expect(await vod.movie(formerId)).toMatchObject({ movie: { id }, ...marks });
  expect((await vod.saved('watchlist')).map((poster) => poster.id)).toEqual(watchlist.with(1, id));
  expect(await vod.history()).toMatchObject([{ poster: { id }, watchedAt: 5 }]);
  await vod.saveProgress('movie', formerId, 700_000);
  await vod.setWatchlisted(formerId, false);
  expect(await vod.movie(id)).toMatchObject({ resume: { positionMs: 700_000 }, watchlist: false });
});

test.each([
  [1, 2, 200_000],
  [2, 1, 100_000],
])('of two films that become one, watched at %d and %d, the later position stays', async (a, b, expected) => {
  const { importer } = app;
  const { sourceId } = await importer.addSource(fileDraft(listOf('Solaris', 'Solaris (1972)')));
  for (const id of await idsOf('solaris')) {
    const isDated = (await vod.movie(id))?.movie.year === 1972;
    await (isDated ? watch(id, 200_000, b) : watch(id, 100_000, a));
  }
  await importer.refreshFile(sourceId, async () => playlistOf(listOf('Solaris (1972)', 'Solaris (1972)')));
  const [id, ...others] = await idsOf('solaris');
  expect(others).toEqual([]);
  expect(await vod.movie(id ?? '')).toMatchObject({ resume: { positionMs: expected } });
});

test('another film in the place of a former one starts without its marks', async () => {
  const { importer } = app;
  const { sourceId } = await importer.addSource(fileDraft(listOf('1917')));
  await vod.toggleFavorite('movie', await idOf('1917'));
  await importer.refreshFile(sourceId, async () => playlistOf(listOf('2012')));
  expect(await vod.movie(await idOf('2012'))).toMatchObject({ favorite: false });
});
