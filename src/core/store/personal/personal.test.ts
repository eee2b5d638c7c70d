/*
 * Exercises the personal repositories through a store that is opened before each test. The tests
 * write with small made-up times and read the rows back, mostly to pin down what a second write to
 * the same item changes and what it leaves alone. Some go below the repositories, to a raw table
 * or to `PortableRepository`, where the store's own methods don't show the effect.
 */
import { openTestStore } from '@test/support/store';
import { beforeEach, expect, test } from 'vitest';
import type { Interest, Store } from '@/core/store';
import { PortableRepository } from './portable-repository';

const DAY = 86_400_000;

let store: Store;
beforeEach(async () => {
  store = await openTestStore();
});

// The three toggles start without waiting for one another, yet must act in turn: on, off, on. The
// last one leaves the mark with time 3.
test('quick taps on a favourite or a seen mark each count', async () => {
  const times = [1, 2, 3];
  expect(await Promise.all(times.map((at) => store.favorites.toggle('live', 'x', at)))).toEqual([
    true,
    false,
    true,
  ]);
  expect(await Promise.all(times.map((at) => store.seen.toggle('x', at)))).toEqual([true, false, true]);
  // `x` is already a favourite, so this keeps its time at 3 instead of 9; that is why `y`, with 5,
  // is listed before it.
  await store.favorites.add('live', 'x', 9);
  await store.favorites.add('live', 'y', 5);
  expect((await store.favorites.list('live')).map(({ itemId, createdAt }) => [itemId, createdAt])).toEqual([
    ['y', 5],
    ['x', 3],
  ]);
  expect([await store.favorites.has('movie', 'x'), await store.seen.has('x')]).toEqual([false, true]);
});

test('a list marked as seen keeps its order', async () => {
  // The four ids get the times 1000, 999, 998 and 997, so sorting by the latest time gives back
  // the order of the list.
  await store.seen.add(['c', 'a', 'b', 'gone'], 1000);
  // `b` keeps its 998. Had it taken 2000, it would come first.
  await store.seen.add(['b'], 2000);
  await store.seen.remove(['gone']);
  expect(await store.seen.ids()).toEqual(['c', 'a', 'b']);
  // A repeated id gives one entry, and an id that was not marked gives none.
  expect(await store.seen.among(['a', 'a', 'z'])).toEqual(new Map([['a', 999]]));
});

// A film is in progress once it has a position above 0 and below 97% of its length: 96 of 100 is,
// 97 of 100 is not. An unknown length doesn't keep it out, while the `replay:` item stays out even
// at 5%.
test.each([
  ['film', 0, 100, false],
  ['film', 96, 100, true],
  ['film', 97, 100, false],
  ['film', 5, null, true],
  ['replay:x', 5, 100, false],
])('%s at %d of %s is in progress: %s', async (itemId, positionMs, durationMs, isInProgress) => {
  const progress = { itemType: 'movie', itemId, positionMs, durationMs, updatedAt: 1 } as const;
  // Saving 50 first makes the next call overwrite a row, which it must do although both carry the
  // same `updatedAt`.
  await store.history.saveProgress({ ...progress, positionMs: 50 });
  await store.history.saveProgress(progress);
  expect(await store.history.inProgress()).toEqual(isInProgress ? [progress] : []);
  // The position is still stored when the item isn't listed as in progress.
  expect(await store.history.progress('movie', itemId)).toEqual(progress);
});

test('a position without a length keeps the length that was known, also when it comes from another device', async () => {
  const progress = {
    itemType: 'movie',
    itemId: 'film',
    positionMs: 5,
    durationMs: 100,
    updatedAt: 1,
  } as const;
  await store.history.saveProgress(progress);
  await store.history.saveProgress({ ...progress, positionMs: 6, durationMs: null });
  expect(await store.history.progress('movie', 'film')).toEqual({ ...progress, positionMs: 6 });
  const later = { ...progress, positionMs: 7, updatedAt: 2 };
  // The merge takes only a later `updatedAt`, so 2 against the stored 1 lets position 7 in, while
  // the null length leaves 100 in place.
  await new PortableRepository(store.database).mergeProgress([{ ...later, durationMs: null }]);
  expect(await store.history.progress('movie', 'film')).toEqual(later);
});

test('the history keeps the last viewing of each item; clearing it keeps the positions', async () => {
  const { history, watchLog, watchMonths } = store;
  // The index serves as the time: `a` at 0, `b` at 1, `a` again at 2. `a` therefore has one entry,
  // ahead of `b`.
  for (const [watchedAt, itemId] of ['a', 'b', 'a'].entries())
    await history.record({ itemType: 'live', itemId, variantId: null, watchedAt });
  expect((await history.recent('live')).map(({ itemId }) => itemId)).toEqual(['a', 'b']);
  await history.saveProgress({
    itemType: 'movie',
    itemId: 'm',
    positionMs: 1,
    durationMs: null,
    updatedAt: 1,
  });
  await watchLog.record({ channelId: 'a', startedAt: 1, category: null });
  await watchMonths.add([
    { month: '2026-01', dimension: 'total', key: '', label: null, watchedMs: 1, plays: 1 },
  ]);
  await history.clear(1);
  // Months compare as text, so '0' and '9' enclose any month that starts with a year such as 2026.
  expect([await history.ids('live'), await watchLog.since(0), await watchMonths.between('0', '9')]).toEqual([
    [],
    [],
    [],
  ]);
  expect(await history.inProgress()).toHaveLength(1);
});

test('a streak of failures dates from its first one and ends with a success', async () => {
  // A null startup time stands for a failed attempt. The query needs no condition because `v` is
  // the only variant recorded.
  const attempt = async (startupMs: number | null, at: number) => {
    await store.variants.recordAttempt('v', { ok: startupMs !== null, startupMs, at });
    return store.database.driver.get('SELECT * FROM variant_stats');
  };
  await attempt(null, 100);
  expect(await attempt(null, 200)).toMatchObject({
    consecutive_failures: 2,
    failing_since: 100,
    last_failure_at: 200,
  });
  // A success ends the streak but leaves the time of the last failure at 200.
  expect(await attempt(40, 300)).toMatchObject({
    consecutive_failures: 0,
    failing_since: null,
    last_failure_at: 200,
  });
  // The new streak dates from 400, not from 100, and the failure doesn't erase the startup time of
  // 40.
  expect(await attempt(null, 400)).toMatchObject({
    attempts: 4,
    successes: 1,
    last_startup_ms: 40,
    failing_since: 400,
  });
});

test('an interest stored again keeps its creation time', async () => {
  const interest: Interest = {
    id: 'team:om',
    kind: 'team',
    label: 'OM',
    terms: ['om'],
    notify: false,
    adult: false,
    createdAt: 1,
  };
  await store.interests.upsert(interest);
  await store.interests.upsert({ ...interest, notify: true, createdAt: 2 });
  expect(await store.interests.list()).toEqual([{ ...interest, notify: true }]);
  // The second removal finds no row, hence false.
  expect([await store.interests.remove('team:om'), await store.interests.remove('team:om')]).toEqual([
    true,
    false,
  ]);
});

test('the watch log holds whole durations for 120 days', async () => {
  const { watchLog } = store;
  // Recording day 121 drops what started before day 1. Day 0 goes, and day 1, exactly at the
  // limit, stays.
  for (const day of [0, 1, 121])
    await watchLog.record({ channelId: 'a', startedAt: day * DAY, category: 'sport' });
  await watchLog.close('a', DAY, -5);
  await watchLog.close('a', 121 * DAY, 12.6);
  // Newest first: 12.6 is rounded to 13, and -5 is raised to 0.
  expect((await watchLog.since(0)).map(({ durationMs }) => durationMs)).toEqual([13, 0]);
});

test('monthly totals add up and keep their label', async () => {
  const row = { month: '2026-12', dimension: 'channel', key: 'tf1', label: 'TF1', watchedMs: 10.4, plays: 1 };
  // Each 10.4 is rounded to 10 before it is added, which makes 20, where rounding the sum of 20.8
  // would give 21. The null label doesn't replace `TF1`, and January 2027 lies outside the months
  // asked for.
  await store.watchMonths.add([row, { ...row, label: null }, { ...row, month: '2027-01' }]);
  expect(await store.watchMonths.between('2026-01', '2026-12')).toEqual([
    { ...row, watchedMs: 20, plays: 2 },
  ]);
});
