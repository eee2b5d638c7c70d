/*
 * Checks that a film's marks, viewing position and history follow it when its id changes, and stay
 * behind when the match is doubtful. The id is built from title and year, so a year that appears
 * or goes gives another one. `listOf` keeps a film's address while its name changes, as in a
 * provider's refresh; `listFrom` makes the address from the name, so that the title is what links
 * two films. Marks that find no film stay stored, and several tests bring the former film back to
 * see them again.
 */
import {
  fileDraft,
  type Line,
  openTestLibrary,
  panelDraft,
  playlistOf,
  type TestLibrary,
} from '@test/support/library';
import { ScriptedPanel } from '@test/support/scripted-panel';
import { newSource } from '@test/support/store-rows';
import { beforeEach, expect, test, vi } from 'vitest';
import { itemIdOf } from '@/core/base';
import { writeSourceSecret } from '@/core/device';
import { WATCHLIST_KEY } from '@/core/store';
import { VodService } from '@/core/vod';

/**
 * Present in each list made by `listOf`, with addresses of their own, so that a refresh changes
 * one film among others.
 */
const OTHERS: Line[] = [
  { name: 'Dune (2021)', path: 'movie/2.mkv' },
  { name: 'Brazil (1985)', path: 'movie/3.mkv' },
];
/**
 * The address depends on the place alone: the first name gets movie/10.mkv whatever it is, so a
 * renamed film keeps it.
 */
const listOf = (...names: string[]): Line[] => [
  ...names.map((name, index) => ({ name, path: `movie/1${index}.mkv` })),
  ...OTHERS,
];

let app: TestLibrary;
let vod: VodService;
beforeEach(async () => {
  app = await openTestLibrary();
  // Works on the same store as the importer, so it sees each refresh. The fixed time of 50 is
  // later than the viewings that the tests date 1 to 5.
  vod = new VodService({ store: app.store, loadEpisodes: async () => {}, now: () => 50 });
  await app.store.kv.updatePreferences({ hideOtherLanguages: false });
});

const idsOf = async (query: string) => (await vod.search(query)).movies.map(({ id }) => id);
/**
 * The first hit; fails at once when the search finds nothing.
 */
const idOf = async (query: string) => (await idsOf(query))[0] ?? expect.unreachable();
/**
 * Each film lasts 9e6 ms, or two and a half hours, so 600_000 is ten minutes in.
 */
const watch = (itemId: string, positionMs: number, updatedAt: number) =>
  app.store.history.saveProgress({ itemType: 'movie', itemId, positionMs, durationMs: 9e6, updatedAt });

// In the third case the cinema tag goes and the year is then read as one, which changes the id as
// well.
test.each([
  ['whose year appears', 'Le Grand Silence', 'Le Grand Silence (1968)'],
  ['whose year goes', 'Le Grand Silence (1968)', 'Le Grand Silence'],
  ['filmed in the cinema, then replaced', 'Le Grand Silence - 1968 [HDTS]', 'Le Grand Silence - 1968'],
])('a film %s keeps all that the user did with it', async (_, before, after) => {
  const { store, importer } = app;
  const { sourceId } = await importer.addSource(fileDraft(listOf(before)));
  const formerId = await idOf('silence');
  // The film stands between two others, so that a move which puts it first or last shows up.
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
  // `with(1, id)` swaps the middle id only: the film must keep its place in the list.
  expect((await vod.saved('watchlist')).map((poster) => poster.id)).toEqual(watchlist.with(1, id));
  expect(await vod.history()).toMatchObject([{ poster: { id }, watchedAt: 5 }]);
  // These two write through the former id and must reach the film that now has the marks, without
  // creating a second record.
  await vod.saveProgress('movie', formerId, 700_000);
  await vod.setWatchlisted(formerId, false);
  expect(await vod.movie(id)).toMatchObject({ resume: { positionMs: 700_000 }, watchlist: false });
});

// The dated film is left at 200_000 and the undated one at 100_000. With times 1 and 2 the dated
// one is later and 200_000 stays; with 2 and 1 it is the undated one, so 100_000 stays though it
// is the smaller position.
test.each([
  [1, 2, 200_000],
  [2, 1, 100_000],
])('of two films that become one, seen at %d and %d, the later viewing stays', async (a, b, expected) => {
  const { store, importer } = app;
  const { sourceId } = await importer.addSource(fileDraft(listOf('Solaris', 'Solaris (1972)')));
  // The search gives no fixed order, so the year tells which of the two films gets which position.
  for (const id of await idsOf('solaris')) {
    const isDated = (await vod.movie(id))?.movie.year === 1972;
    await (isDated ? watch(id, 200_000, b) : watch(id, 100_000, a));
    await store.seen.add([id], isDated ? b : a);
  }
  // Both lines now carry the same title and year, so the two films share one id.
  await importer.refreshFile(sourceId, async () => playlistOf(listOf('Solaris (1972)', 'Solaris (1972)')));
  const [id, ...others] = await idsOf('solaris');
  expect(others).toEqual([]);
  expect(await vod.movie(id ?? '')).toMatchObject({ resume: { positionMs: expected } });
  // The film keeps a position, yet as it is also marked as seen it isn't offered again.
  expect(await vod.continueWatching()).toEqual([]);
});

const DATED = 'Intouchables (2011)';
const UNDATED = '|FR| Intouchables VF';
/**
 * The name is part of the address, so two spellings of a film have no address in common.
 */
const listFrom = (...names: string[]): Line[] =>
  names.map((name) => ({ name, path: `movie/${encodeURIComponent(name)}.mkv` }));

// Covers both directions and both orders. When the sources overlap, the old film still exists as
// the new one arrives, so the marks can move only when the old source goes.
test.each([
  ['without years, once the old one is removed', DATED, UNDATED, true],
  ['with years, once the old one is removed', UNDATED, DATED, true],
  ['without years, before the old one is removed', DATED, UNDATED, false],
  ['with years, before the old one is removed', UNDATED, DATED, false],
])('a new provider %s, gets all that the user did with a film', async (_, before, after, isRemovedFirst) => {
  const { store, importer } = app;
  const { sourceId } = await importer.addSource(fileDraft(listFrom(before)));
  const formerId = await idOf('intouchables');
  await vod.toggleFavorite('movie', formerId);
  await vod.setWatchlisted(formerId, true);
  await vod.toggleListed('seen', formerId);
  await watch(formerId, 600_000, 5);
  await store.history.record({ itemType: 'movie', itemId: formerId, variantId: null, watchedAt: 5 });

  if (isRemovedFirst) await importer.removeSource(sourceId);
  const { sourceId: newSourceId } = await importer.addSource(fileDraft(listFrom(after)));
  if (!isRemovedFirst) await importer.removeSource(sourceId);

  const marks = { favorite: true, watchlist: true, seen: true, resume: { positionMs: 600_000 } };
  const id = await idOf('intouchables');
  expect(id).not.toBe(formerId);
  expect(await vod.movie(id)).toMatchObject(marks);
  expect(await vod.history()).toMatchObject([{ poster: { id }, watchedAt: 5 }]);
  // The former id leads to the new film for as long as the old one is gone.
  expect(await vod.movie(formerId)).toMatchObject({ movie: { id } });

  // The way back: the film that returns under its first id must have its marks again, and that id
  // must lead to itself once more.
  await importer.removeSource(newSourceId);
  await importer.addSource(fileDraft(listFrom(before)));
  expect(await vod.movie(formerId)).toMatchObject({ movie: { id: formerId }, ...marks });
});

// In the second case either 'Dune' could be meant, and a wrong guess would mark a film that the
// user never chose. In each case the marks wait until the former film returns.
test.each([
  ['of another year', 'Dune (2021)', ['Dune (1984)']],
  ['that may be either of two', 'Dune', ['Dune (1984)', 'Dune (2021)']],
  ['of another title', 'Dune', ['Dune 2 (2024)', 'Les Dunes (1984)']],
  ['that is hidden for its language', '|FR| Dune (2021)', ['|AR| Dune']],
])(
  'a new provider’s film %s gets no marks, and the former one has them when it comes back',
  async (_, before, after) => {
    const { store, importer } = app;
    // The language filter is what hides the Arabic film in the last case. Films without a language
    // tag must still show, or the other cases couldn't find theirs.
    await store.kv.updatePreferences({ hideOtherLanguages: true, showUntaggedVod: true });
    const { sourceId } = await importer.addSource(fileDraft(listFrom(before)));
    const formerId = await idOf('dune');
    await vod.toggleFavorite('movie', formerId);
    await importer.removeSource(sourceId);
    await importer.addSource(fileDraft(listFrom(...after)));
    expect(await vod.saved('favorites')).toEqual([]);
    // The doubtful films are still there, so the favourite has to choose the former film beside
    // them.
    await importer.addSource(fileDraft(listFrom(before)));
    expect(await vod.saved('favorites')).toMatchObject([{ id: formerId }]);
  },
);

// The absent account might still list the very film that the marks belong to, so they mustn't go
// to a film of similar title before it has answered.
test.each([
  ['has yet to bring its list', false],
  ['couldn’t for lack of a network', true],
])('a film’s marks wait for an account that %s, even if that is empty', async (_, isOffline) => {
  const panel = new ScriptedPanel();
  const { store, secrets, importer } = await openTestLibrary({ http: panel.http });
  const { sourceId } = await importer.addSource(fileDraft(listFrom(DATED)));
  // Set by id in the store, as `vod` belongs to the library from `beforeEach` and not to this one.
  await store.favorites.add('movie', itemIdOf('mv:intouchables:2011'), 1);
  await importer.removeSource(sourceId);
  // As a restored backup leaves it.
  await store.sources.insert(newSource('a', { type: 'xtream' }));
  // The draft and the stored origin name two fields differently; the rest passes over as it is.
  const { type: kind, server: baseUrl, ...account } = panelDraft(panel);
  await writeSourceSecret(secrets, 'a', {
    origin: { kind, baseUrl, ...account },
    streamCredentials: null,
    epgUrl: null,
  });

  if (isOffline) await store.sources.markFailed('a', 1, 'no-internet');

  await importer.addSource(fileDraft(listFrom(UNDATED)));
  expect(await store.favorites.has('movie', itemIdOf('mv:intouchables'))).toBe(false);
  // The account has now answered without the film, so the wait is over and the undated film gets
  // the favourite.
  await importer.resync('a');
  expect(await store.favorites.has('movie', itemIdOf('mv:intouchables'))).toBe(true);
});

// The counterpart of the account above. Waiting for a file that won't be read again would hold the
// marks back for good.
test('a film’s marks wait for no file whose import was cut off: it isn’t taken up again', async () => {
  const { store, importer } = app;
  const { sourceId } = await importer.addSource(fileDraft(listFrom(DATED)));
  await store.favorites.add('movie', itemIdOf('mv:intouchables:2011'), 1);
  await importer.removeSource(sourceId);
  await store.sources.insert(newSource('a', { type: 'm3u-file' }));
  await store.sources.markSyncing('a', 1);
  // Ends the 'syncing' state as a restart would, so the source counts as cut off.
  await store.sources.settleInterrupted();
  await importer.addSource(fileDraft(listFrom(UNDATED)));
  expect(await store.favorites.has('movie', itemIdOf('mv:intouchables'))).toBe(true);
});

const CINEMA = 'Jumpers - 2026 [HDTS]';
const GOOD = 'Jumpers - 2026';

// Each inner list is one refresh. In the second case the film is gone for a while; in the third
// both copies are there until the cinema one goes.
test.each([
  ['at once, beside one of another year', [[GOOD, 'Jumpers (1998)']]],
  ['some refreshes later', [[], [GOOD]]],
  ['after a time beside it', [[CINEMA, GOOD], [GOOD]]],
  ['without its year', [['Jumpers']]],
])('a film from the cinema hands its marks to the good copy that comes %s', async (_, lists) => {
  const { importer } = app;
  const { sourceId } = await importer.addSource(fileDraft(listFrom(CINEMA, DATED)));
  // The tag keeps the year from being read as one, so 2026 and HDTS are part of the title in this
  // key.
  const formerId = itemIdOf('mv:jumpers2026hdts');
  await vod.toggleFavorite('movie', formerId);
  await vod.setWatchlisted(formerId, true);
  await watch(formerId, 600_000, 5);
  // `DATED` is in each list, so even the case without names refreshes with a film in it.
  for (const names of lists)
    await importer.refreshFile(sourceId, async () => playlistOf(listFrom(...names, DATED)));
  const marks = { favorite: true, watchlist: true, resume: { positionMs: 600_000 } };
  // Read through the former id, which must lead to the good copy and its marks.
  expect(await vod.movie(formerId)).toMatchObject(marks);
});

// With no year on the cinema copy, the title is all they share, and a film of 1922 is no likely
// good copy of one just filmed in a cinema.
test('an undated film from the cinema hands its marks to no old film of its title', async () => {
  const { store, importer } = app;
  const { sourceId } = await importer.addSource(fileDraft(listFrom('Nosferatu [HDTS]', 'Nosferatu (1922)')));
  const formerId = itemIdOf('mv:nosferatuhdts');
  await store.favorites.add('movie', formerId, 1);
  await importer.refreshFile(sourceId, async () => playlistOf(listFrom('Nosferatu (1922)')));
  expect(await store.favorites.list('movie')).toMatchObject([{ itemId: formerId }]);
});

// The rows are already rebuilt when `followFilmTitles` hangs, but the pending mark still says
// 'rows', so the next start has to do the comparison that was missed.
test('a refresh that is killed before its films are compared by title loses no favourite', async () => {
  const { store, secrets, importer } = app;
  const { sourceId } = await importer.addSource(fileDraft(listFrom(DATED)));
  await vod.toggleFavorite('movie', await idOf('intouchables'));
  const killed = Promise.withResolvers<void>();
  vi.spyOn(store.vod, 'followFilmTitles').mockImplementationOnce(() => new Promise(() => killed.resolve()));
  void importer.refreshFile(sourceId, async () => playlistOf(listFrom(UNDATED)));
  await killed.promise;

  await (await openTestLibrary({ store, secrets })).importer.finishInterruptedWork();

  expect(await vod.saved('favorites')).toHaveLength(1);
});

// Both films are at movie/10.mkv, as `listOf` goes by place. A shared address alone must not pass
// marks on when the titles differ, even if both titles look like years.
test('another film in the place of a former one starts without its marks', async () => {
  const { importer } = app;
  const { sourceId } = await importer.addSource(fileDraft(listOf('1917')));
  await vod.toggleFavorite('movie', await idOf('1917'));
  await importer.refreshFile(sourceId, async () => playlistOf(listOf('2012')));
  expect(await vod.movie(await idOf('2012'))).toMatchObject({ favorite: false });
});
