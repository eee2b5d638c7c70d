/*
 * Tests the home page at two levels. The first tests pass small hand-made inputs to the
 * composition and check its order, repeats and limits. The others store channels and films in test
 * services and read a whole feed, to check what happens without a library, with slow or failing
 * parts, and with films that lack ratings or lengths. Films get their place among the newest from
 * `addedAt`, which the tests derive from the index.
 */
import { DrivenClock } from '@test/support/driven-clock';
import { storeFrenchWorks } from '@test/support/french-works';
import { openTestServices } from '@test/support/services';
import { channelRow, newSource, program, vodRow } from '@test/support/store-rows';
import { storeTelevisedChannels } from '@test/support/televised-library';
import { expect, test, vi } from 'vitest';
import { HOUR_MS, MINUTE_MS, yieldToEventLoop } from '@/core/base';
import type { DecoratedChannel } from '@/core/library';
import { posterOf } from '@/core/vod';
import { composeHome, type HomeInput } from './compose-home';
import { HomeService, SHELF_FILMS } from './home-service';

/**
 * Seven in the evening, local time, so that a match two hours later still falls tonight.
 */
const NOW = new Date(2026, 0, 15, 19).getTime();

/**
 * An off-air channel has a null `now`, which is what the live rail looks at when it picks popular
 * channels.
 */
function channel(id: string, isOnAir = true): DecoratedChannel {
  const now = isOnAir ? program(id, 0, 1) : null;
  return {
    ...channelRow(id),
    epgChannelId: null,
    epgMatch: null,
    firstSeenAt: null,
    now,
    next: null,
    favorite: false,
  };
}

/**
 * One channel for each letter of the string, so a whole row reads as a short word. `posters` does
 * the same.
 */
const channels = (ids: string) => [...ids].map((id) => channel(id));
const poster = (id: string) => posterOf({ kind: 'series', movie: null, series: vodRow(id) });
const posters = (ids: string) => [...ids].map(poster);

/**
 * Fills in the required parts with nothing, so that each test names only what it is about.
 */
function compose(input: Partial<HomeInput>) {
  return composeHome({
    resumeChannel: null,
    recentChannels: [],
    popularChannels: [],
    favoriteChannels: [],
    tonight: [],
    ...input,
  });
}

/** Five channels, one with a match tonight, and twelve films of two hours. */
async function setUp() {
  const clock = new DrivenClock(NOW);
  const services = await openTestServices({ now: clock.now });
  const onAir = { title: 'Thalassa', start: NOW - HOUR_MS };
  await storeTelevisedChannels(services.store, [
    ...[...'ABCD'].map((name) => ({ name, shows: [onAir] })),
    { name: 'Stade', shows: [{ title: 'Ligue 1 : PSG - OM', start: NOW + 2 * HOUR_MS }] },
  ]);
  // At 120 minutes, these films don't fit the 90-minute budget of tonight's films. The feed must
  // then fall back to films of any length.
  const film = {
    durationMs: 120 * MINUTE_MS,
    rating: 8,
    genres: ['Drame'],
    posterUrl: 'http://img.test/p.jpg',
    backdropUrl: 'http://img.test/b.jpg',
    plot: 'Une histoire.',
  };
  await storeFrenchWorks(
    services.store,
    'movie',
    Array.from({ length: 12 }, (_, index) => vodRow(`f${index}`, { ...film, addedAt: NOW - index })),
  );
  return { ...services, clock };
}

// In the first case a is a favourite and r the channel to resume, which leaves b; x is off air, so
// c and d follow. In the second, two recent channels take six of the nine popular ones. In the
// third, fourteen recent channels are cut to twelve and the popular z is not needed.
test.each([
  ['is topped up with popular channels on air', 'abr', [channel('x', false), ...channels('bcd')], 'bcd'],
  ['is topped up to eight', 'bc', channels('defghijkl'), 'bcdefghi'],
  ['holds twelve recent channels at most', 'bcdefghijklmno', channels('z'), 'bcdefghijklm'],
])(
  'the live rail %s, without the favourites and the channel to resume',
  (_, recent, popularChannels, rail) => {
    const input = {
      resumeChannel: channel('r'),
      favoriteChannels: channels('a'),
      recentChannels: channels(recent),
      popularChannels,
    };
    // The rail comes first because the modules placed before it are empty here. The favourites
    // come after it.
    expect(compose(input)[0]).toEqual({ kind: 'liveNow', channels: channels(rail) });
  },
);

// The slides are b and a. That leaves c, d and e for the user, just enough for a row. The row for
// x keeps only c and d, as do the latest additions, so both go; the row for y keeps its three.
// Series s is already in the row to finish, so only t remains among the current ones. Interests
// with nothing to show and two picks on air are dropped too.
test('works in the slides or to finish are not offered twice, and short rows go', () => {
  const resume = { positionMs: 60_000, durationMs: null, ratio: 0, leftMin: null };
  expect(
    compose({
      featured: poster('b'),
      spotlights: posters('ab'),
      continueWatching: [
        { kind: 'episode', series: vodRow('b'), season: 2, episode: 5, episodeTitle: null, resume },
      ],
      toFinish: [{ poster: poster('s'), left: 2 }],
      currentSeries: posters('st').map((series) => ({ poster: series, label: '' })),
      moviesForYou: posters('acde'),
      because: [
        { seed: poster('x'), items: posters('abcd') },
        { seed: poster('y'), items: posters('cde') },
      ],
      recentlyAdded: posters('bcd'),
      interests: { hasInterests: true, live: [], soon: [], films: [] },
      onAirForYou: channels('ab').map((picked) => ({ channel: picked, program: null, reason: '' })),
    }),
  ).toMatchObject([
    {
      kind: 'featured',
      item: { id: 'b' },
      play: { season: 2, episode: 5 },
      slides: [{ item: { id: 'b' } }, { item: { id: 'a' }, play: null }],
    },
    { kind: 'continueWatching' },
    { kind: 'toFinish', items: [{ label: expect.stringContaining('2 épisodes') }] },
    { kind: 'moviesForYou', items: posters('cde') },
    { kind: 'because', seed: { id: 'y' } },
    { kind: 'currentSeries', items: [{ poster: { id: 't' } }] },
  ]);
});

// A source without channels is no library yet, so the feed returns right after its header, without
// reading any rows.
test('without channels there are no modules, but the sources are counted', async () => {
  const { home, store } = await openTestServices();
  await store.sources.insert(newSource('a'));
  expect(await home.home()).toEqual({
    hasLibrary: false,
    liveCount: 0,
    sourceCount: 1,
    resumeChannel: null,
    modules: [],
  });
});

test('with news that never answer and scores that fail, the feed arrives after 2.5 s without them', async () => {
  const { library, vod, interests, clock } = await setUp();
  await library.saveSession({ lastChannelId: 'A' });
  // The two outside feeds fail in different ways: the scores reject at once, while the news stay
  // pending and can only be ended by the time budget.
  const sports = { todayBoard: () => Promise.reject(new Error('Offline')) };
  const news = { headlines: () => new Promise<never>(() => {}) };
  const onFeed = vi.fn();
  const feed = new HomeService(library, vod, interests, sports, news, { timers: clock }).home();
  void feed.then(onFeed);

  // The budget's timer must be set before the clock moves, or the 2,499 ms would not count towards
  // it. The single timer left belongs to the news, as the scores have already settled.
  await vi.waitFor(() => expect(clock.pendingTimers).toBe(1));
  await clock.advance(2_499);
  // Gives promises that are already settled a turn to run, so that a feed arriving too early would
  // be noticed.
  await yieldToEventLoop();
  expect(onFeed).not.toHaveBeenCalled();
  await clock.advance(1);
  const { modules, ...header } = await feed;
  expect(header).toMatchObject({
    hasLibrary: true,
    liveCount: 5,
    sourceCount: 2,
    resumeChannel: { id: 'A' },
  });
  // The list is complete and in display order, so it also shows that neither `sports` nor `news`
  // left an empty module behind.
  expect(modules.map(({ kind }) => kind)).toEqual([
    'featured',
    'interests',
    'onAirForYou',
    'matchNight',
    'liveNow',
    'tonight',
    'filmTonight',
    'moviesForYou',
    'recentlyAdded',
  ]);
  expect(modules).toContainEqual(expect.objectContaining({ kind: 'filmTonight', minutes: null }));
});

test.each([
  ['are enough', 'for 90 minutes', 80 * MINUTE_MS, 90],
  ['are few', 'of any length, not just the one under way', null, null],
])('where the known lengths %s, tonight’s films are those %s', async (_, __, durationMs, minutes) => {
  const { home, store, vod } = await openTestServices();
  // A channel is needed even in a test about films: without a library the feed has no modules.
  await storeTelevisedChannels(store, [{ name: 'A', shows: [] }]);
  const films = Array.from({ length: 30 }, (___, place) => vodRow(`${place}`, { durationMs }));
  await storeFrenchWorks(store, 'movie', films);
  // 70 minutes are left of film 7, so it fits the 90-minute budget even where the films have no
  // stored length. Five picks then show that the list was not narrowed down to that one film.
  await vod.saveProgress('movie', '7', 30 * MINUTE_MS, 100 * MINUTE_MS);
  const { modules } = await home.home();
  expect(modules.find(({ kind }) => kind === 'filmTonight')).toMatchObject({
    minutes,
    view: { picks: { length: 5 }, note: null },
  });
});

test('where nothing is rated, the latest additions don’t repeat the films for the user', async () => {
  const { home, store } = await openTestServices();
  await storeTelevisedChannels(store, [{ name: 'A', shows: [] }]);
  const films = Array.from({ length: 40 }, (_, index) =>
    vodRow(`film${index}`, { genres: [`genre${index % 10}`], addedAt: index }),
  );
  await storeFrenchWorks(store, 'movie', films);
  const { modules } = await home.home();
  // The films for the user come before the latest additions on the page, so the lengths below are
  // in that order.
  const rows = modules.flatMap((module) =>
    module.kind === 'moviesForYou' || module.kind === 'recentlyAdded' ? [module.items] : [],
  );
  expect(rows.map((row) => row.length)).toEqual([9, 14]);
  // 9 and 14 films make 23 distinct ids only if no film stands in both rows.
  expect(new Set(rows.flat().map(({ id }) => id)).size).toBe(23);
});

test.each([
  ['goes on after “Tendances” and the films for the user where nothing is rated', false, 0],
  ['stays with the newest where films are rated', true, 11],
])('the row of latest additions %s', async (_, isRated, sharedCount) => {
  const { home, store, vod } = await openTestServices();
  await storeTelevisedChannels(store, [{ name: 'A', shows: [] }]);
  const films = Array.from({ length: 60 }, (_, index) =>
    vodRow(`film${index}`, {
      // The newest often stand in a group of their own, which tells no genre.
      genres: index < 46 ? [`genre${index % 10}`] : [],
      addedAt: index,
      rating: isRated ? index / 10 : null,
    }),
  );
  await storeFrenchWorks(store, 'movie', films);
  const { modules } = await home.home();
  const idsOf = (kind: 'moviesForYou' | 'recentlyAdded') =>
    modules.flatMap((module) => (module.kind === kind ? module.items.map(({ id }) => id) : []));
  // The same query as the service uses for “Tendances”, so the comparison covers the films that
  // the service steps over when nothing is rated.
  const trends = await vod.list('movie', { sort: 'rating', limit: SHELF_FILMS });
  const shown = new Set([...trends.map(({ id }) => id), ...idsOf('moviesForYou')]);
  const additions = idsOf('recentlyAdded');
  // An empty row would share nothing either, and the unrated case would pass without proving
  // anything.
  expect(additions.length).toBeGreaterThanOrEqual(9);
  // With ratings, films in common are expected: the row must hold the newest, even those shown
  // elsewhere.
  expect(additions.filter((id) => shown.has(id))).toHaveLength(sharedCount);
});

test('an optional part that fails is left out; an essential one fails the feed', async () => {
  const { library, vod, interests } = await setUp();
  const home = new HomeService(library, vod, interests);
  // The interests are read through the wrapper that turns a failure into a missing part. The film
  // rows have no such wrapper, so the failing read of the latest additions rejects the whole feed.
  vi.spyOn(interests, 'home').mockRejectedValue(new Error('Broken'));
  expect((await home.home()).modules.map(({ kind }) => kind)).not.toContain('interests');
  vi.spyOn(vod, 'recentlyAdded').mockRejectedValue(new Error('Unreadable'));
  await expect(home.home()).rejects.toThrow('Unreadable');
});
