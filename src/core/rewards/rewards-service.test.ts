/*
 * Runs the rewards service on a test store opened for each test, under a clock that starts at a
 * local noon and that a test can move. The tests fill the store with favourites, totals, log
 * entries or sources, then compare what the service returns with what it leaves in the store.
 * Several of them call it twice, at once or in a row, because announcing or counting something
 * exactly once is the rule they guard.
 */
import { openTestStore } from '@test/support/store';
import { channelRow, newSource, vodRow } from '@test/support/store-rows';
import { expect, onTestFinished, test, vi } from 'vitest';
import { DAY_MS } from '@/core/base';
import type { Interest, WatchMonthRow } from '@/core/store';
import { EMPTY_FACTS } from './badges/facts';
import { RewardsService } from './rewards-service';

/**
 * Month 2 is March. At noon, steps of whole days still land on the intended date when the clocks
 * change by an hour.
 */
const NOON = new Date(2026, 2, 11, 12).getTime();

async function setUp() {
  const store = await openTestStore();
  onTestFinished(() => store.close());
  // The service reads the time through this object, so a test can move the clock after the service
  // is built.
  const clock = { time: NOON };
  return { store, clock, rewards: new RewardsService({ store, now: () => clock.time }) };
}

function total(
  month: string,
  dimension: string,
  key: string,
  plays: number,
  watchedMs = 1000,
): WatchMonthRow {
  return { month, dimension, key, label: null, watchedMs, plays };
}

function interest(label: string, fields: Partial<Interest> = {}): Interest {
  return {
    id: label,
    kind: 'keyword',
    label,
    terms: [],
    notify: false,
    adult: false,
    createdAt: 0,
    ...fields,
  };
}

test('a first favourite gives its badge once, even when it is removed and added again', async () => {
  const { store, rewards } = await setUp();
  expect(await rewards.facts()).toEqual(EMPTY_FACTS);
  // This entry has to come through the checks unchanged: the last expectation looks for it next to
  // the new badge.
  await store.kv.set('rewards.badges', { retired: 2 });
  await store.favorites.add('live', 'tf1', NOON);

  // Both checks see the same favourite. What is new is decided inside the store's update, so the
  // second one finds level 1 already stored and returns nothing.
  const checks = await Promise.all([rewards.check(), rewards.check()]);
  expect(checks).toEqual([[{ id: 'premiers-favoris', level: 1, emoji: '❤️', title: 'Premiers favoris' }], []]);
  await store.favorites.remove('live', 'tf1');
  expect(await rewards.check()).toEqual([]);
  await store.favorites.add('movie', 'film', NOON);
  expect(await rewards.check()).toEqual([]);
  expect(await store.kv.get('rewards.badges')).toEqual({ retired: 2, 'premiers-favoris': 1 });
});

test('a badge that could not be stored is announced at the next check', async () => {
  const { store, rewards } = await setUp();
  await store.favorites.add('live', 'tf1', NOON);
  // Only the first update fails. The level is saved in that same update, so the failure leaves
  // nothing stored and the next check still finds the badge new.
  vi.spyOn(store.kv, 'update').mockRejectedValueOnce(new Error('disk full'));
  await expect(rewards.check()).rejects.toThrow('disk full');
  expect(await rewards.check()).toHaveLength(1);
});

test('facts add up every month, the envies and the languages watched', async () => {
  const { store, rewards } = await setUp();
  // Slot 6-4 gives the 3 late plays, 2 + 1, and 6-5 gives none. The series "saga" gives 7
  // episodes, 4 + 3, while "gone" is not in the library. The film seen in two months is one film,
  // and a row with 0 plays is none.
  await store.watchMonths.add([
    total('2025-01', 'slot', '6-4', 2),
    total('2026-01', 'slot', '6-4', 1),
    total('2026-01', 'slot', '6-5', 9),
    total('2025-01', 'series', 'saga', 4),
    total('2026-01', 'series', 'saga', 3),
    total('2026-01', 'series', 'gone', 5),
    total('2025-01', 'movie', 'film', 1),
    total('2026-01', 'movie', 'film', 1),
    total('2026-01', 'movie', 'carried-over', 0),
    total('2026-01', 'genre', 'Ligue 1', 2),
    total('2026-01', 'genre', 'Footing', 7),
    total('2026-01', 'channel', 'tf1', 1),
    total('2026-01', 'channel', 'mystery', 1),
  ]);
  await store.library.applyChannels(
    [channelRow('tf1'), channelRow('mystery', { language: 'und' })],
    [],
    NOON,
  );
  await store.vod.apply('movie', [vodRow('film', { language: 'en' })], [], NOON);
  await store.vod.apply('series', [vodRow('saga', { language: 'es' })], [], NOON);
  await store.interests.upsert(interest('Hockey sur glace'));
  // Adult interests must not count, so the hockey score of 3 comes from the other hockey interest
  // alone.
  await store.interests.upsert(interest('hockey', { adult: true }));
  await store.interests.upsert(interest('Mon club', { terms: ['psg'] }));
  // Neither of two additions made at once may be lost: 3 + 1231 = 1234.
  await Promise.all([rewards.addAdsBlocked(3), rewards.addAdsBlocked(1231)]);

  expect(await rewards.facts()).toEqual({
    ...EMPTY_FACTS,
    lateNightPlays: 3,
    hockeyScore: 3,
    footScore: 5,
    moviesWatched: 1,
    bingeEpisodes: 7,
    languages: 3,
    adsBlocked: 1234,
  });
  expect(await rewards.adsLine()).toBe('Ivro a bloqué 1\u202f234 pubs cette semaine');
});

test('noted days and the recent live log form one streak', async () => {
  const { store, clock, rewards } = await setUp();
  // The days 121 to 124 back would form a streak of four, so the expected best of 3 shows that
  // this old run is not counted whole. The day before yesterday joins the two days noted below.
  for (const daysAgo of [2, 121, 122, 123, 124]) {
    await store.watchLog.record({ channelId: 'tf1', startedAt: NOON - daysAgo * DAY_MS, category: null });
  }
  const write = vi.spyOn(store.kv, 'update');
  for (const time of [NOON - DAY_MS, NOON, NOON + 1000]) {
    clock.time = time;
    await rewards.noteWatching();
  }
  // A new service has no last day in memory, so it writes again. That makes three writes:
  // yesterday, today and this one, while the call at NOON + 1000 is skipped.
  await new RewardsService({ store, now: () => NOON }).noteWatching();
  expect(write).toHaveBeenCalledTimes(3);
  expect(await rewards.facts()).toMatchObject({ bestStreak: 3, currentStreak: 3 });
});

test('an occasion is greeted once, counted from the oldest source', async () => {
  const { store, rewards } = await setUp();
  await store.sources.insert(newSource('undated'));
  // Without a usable source date the install time is the present, which is 0 years ago: nothing to
  // greet, but the date is stored.
  expect(await rewards.greet()).toBeNull();
  expect(await store.kv.get('rewards.since')).toBe(NOON);

  // This source is older than the stored date, so the minimum moves back to it, and 2026 - 2024
  // gives 2 years on the same day.
  await store.sources.insert(newSource('old', { createdAt: new Date(2024, 2, 11).getTime() }));
  expect((await rewards.greet())?.text).toBe('Ivro fête ses 2 ans avec vous !');
  expect(await rewards.greet()).toBeNull();
});
