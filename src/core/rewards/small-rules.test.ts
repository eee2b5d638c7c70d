/*
 * Checks the rules that need no store: ad counts by week, increments from a running count, the run
 * of quick taps and the days that get a greeting. Times are passed in as arguments, so no clock
 * has to be replaced.
 */
import { expect, test } from 'vitest';
import {
  addAds,
  adsLine,
  adsThisWeek,
  type BlockedAdsRecord,
  blockedAdsFrom,
  createAdsTracker,
} from './blocked-ads';
import { tapEgg } from './hidden-egg';
import { occasionOf } from './occasions';

/**
 * A date with a time but no zone is read as local time, whereas a date alone would be read as UTC.
 */
const at = (localTime: string) => new Date(localTime).getTime();

test('blocked ads are counted by week, from Monday', () => {
  // Wednesday 25 February and Sunday 1 March share the week of Monday the 23rd. The 2.9 counts as
  // 2, so that week holds 5.
  const sunday = addAds(addAds(null, 3, at('2026-02-25T10:00')), 2.9, at('2026-03-01T23:00'));
  const monday = addAds(sunday, 1, at('2026-03-02T00:30'));
  expect(monday).toEqual({ total: 6, weeks: { '2026-02-23': 5, '2026-03-02': 1 } });
  expect(adsLine(adsThisWeek(monday, at('2026-03-04T10:00')))).toBe('Ivro a bloqué 1 pub cette semaine');
  expect(adsLine(adsThisWeek(monday, at('2026-03-09T10:00')))).toBe(
    'Aucune pub bloquée pour l’instant cette semaine.',
  );
  // toBe asks for the very same object, not an equal copy.
  for (const nothing of [0, -2, Number.NaN, Number.POSITIVE_INFINITY])
    expect(addAds(monday, nothing, 0)).toBe(monday);
});

test('only the twelve latest weeks are kept, and damaged counts are dropped', () => {
  let record: BlockedAdsRecord = blockedAdsFrom({
    total: 'many',
    weeks: { '2027-01-04': 'x', '2027-01-11': -1 },
  });
  // Days past the end of January roll over into the next months. The first of the 13 weeks leaves
  // the list but stays in the total.
  for (let week = 0; week < 13; week++) record = addAds(record, 1, new Date(2026, 0, 5 + 7 * week).getTime());
  expect(record.total).toBe(13);
  expect(Object.keys(record.weeks)).toHaveLength(12);
  expect(Object.keys(record.weeks)[0]).toBe('2026-01-12');
});

test('running counts become increments, and a page that starts again counts whole', () => {
  const tracker = createAdsTracker();
  // 5 after 3 adds 2, a repeated 5 adds 0, and 2 is below 5, so it counts whole.
  expect([3, 5, 5, 2, 6].map(tracker.push)).toEqual([3, 2, 0, 2, 4]);
  tracker.reset();
  expect(tracker.push(7)).toBe(7);
});

// A pause of exactly 1500 ms continues the run. In the second case the fourth tap comes after 1501
// ms and counts as 1, so the tenth is the seventh of its run.
test.each([
  ['the seventh quick tap fires, and starts a new run', Array(14).fill(1500), [7, 14]],
  ['a longer pause starts the count again', [0, 100, 100, 1501, 100, 100, 100, 100, 100, 100], [10]],
])('%s', (_, pausesMs: number[], firingTaps) => {
  let state = { count: 0, at: 0 };
  let time = 1_000_000;
  const fired = pausesMs.flatMap((pauseMs, index) => {
    time += pauseMs;
    const tap = tapEgg(state, time);
    state = tap.state;
    return tap.fired ? [index + 1] : [];
  });
  expect(fired).toEqual(firingTaps);
});

// In 2028 February has a 29th, so the 28th is too early.
test.each([
  ['2027-01-01', '2026-01-01', 'newyear-2027'],
  ['2025-02-28', '2024-02-29', 'anniversary-1'],
  ['2028-02-28', '2024-02-29', undefined],
  ['2028-02-29', '2024-02-29', 'anniversary-4'],
  ['2024-02-29', '2024-02-29', undefined],
])('on %s an install of %s is greeted with %s', (today, installed, id) => {
  expect(occasionOf(at(`${today}T09:00`), at(`${installed}T20:00`))?.id).toBe(id);
});
