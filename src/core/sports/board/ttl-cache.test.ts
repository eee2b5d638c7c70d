/*
 * Tests the cache's eviction and expiry, then the lifetimes that `ttlForMatches` gives to boards.
 * A driven clock moves time by hand, so nothing waits.
 */
import { DrivenClock } from '@test/support/driven-clock';
import { scoreboardMatch } from '@test/support/scoreboard-match';
import { expect, test } from 'vitest';
import { HOUR_MS, MINUTE_MS } from '@/core/base';
import { statusOf } from '@/core/sports/espn/status';
import { ttlForMatches } from './board-life';
import { TtlCache } from './ttl-cache';

test('past 64 entries, the one fetched longest ago goes', async () => {
  const clock = new DrivenClock();
  const cache = new TtlCache<string>({ now: clock.now });
  const get = (key: number, value: string, lifeMs = HOUR_MS) =>
    cache.get(
      `${key}`,
      async () => value,
      () => lifeMs,
    );
  // Key 0 expires after 1 ms, and the loop fills the cache to 64 entries. Renewing key 0 makes it
  // recent, so key 64 pushes out key 1 instead.
  await get(0, 'short-lived', 1);
  for (let key = 1; key < 64; key++) await get(key, 'first');
  await clock.advance(1);
  await get(0, 'renewed');
  await get(64, 'first');
  // Asked together, because reloading key 1 adds an entry again and makes key 2 the next to go.
  expect(await Promise.all([0, 1, 2].map((key) => get(key, 'reloaded')))).toEqual([
    'renewed',
    'reloaded',
    'first',
  ]);
});

test('after the clock was set back, a value is loaded again rather than kept for that long', async () => {
  const clock = new DrivenClock();
  const cache = new TtlCache<number>({ now: clock.now });
  // The loaded value is the clock's time, so it shows when loading took place. Kept by its old
  // expiry, it would last 61 minutes after the change.
  const get = () =>
    cache.get(
      'board',
      async () => clock.now(),
      () => MINUTE_MS,
    );
  await get();
  await clock.advance(-HOUR_MS);
  expect(await get()).toBe(clock.now());
});

// With the clock at 0, the nearest kick-off sets the lifetime, held between 30 seconds and 10
// minutes: three minutes stays, two hours becomes ten minutes, a minute ago becomes 30 seconds. A
// postponed match is not awaited, which leaves one hour.
test.each([
  [
    'a match at half-time',
    [
      ['finished', 0],
      ['halftime', 0],
    ],
    30_000,
  ],
  [
    'a kick-off in three minutes',
    [
      ['upcoming', HOUR_MS],
      ['upcoming', 3 * MINUTE_MS],
    ],
    3 * MINUTE_MS,
  ],
  ['a kick-off in two hours', [['upcoming', 2 * HOUR_MS]], 10 * MINUTE_MS],
  ['a late kick-off', [['upcoming', -MINUTE_MS]], 30_000],
  [
    'nothing to come',
    [
      ['finished', 0],
      ['postponed', MINUTE_MS],
    ],
    HOUR_MS,
  ],
] as const)('the life of a board with %s', (_, states, lifeMs) => {
  const matches = states.map(([status, startsAt]) => scoreboardMatch('A', 'B', { status, startsAt }));
  expect(ttlForMatches(matches, 0)).toBe(lifeMs);
});

test.each([
  ['STATUS_DELAYED', 'pre'],
  ['STATUS_SUSPENDED', 'in'],
])('a board is read again soon when its only match has %s', (name, state) => {
  // Kick-off was a minute ago, so 30 seconds results whether the status counts as running or as
  // awaited.
  const held = scoreboardMatch('A', 'B', { ...statusOf(name, state), startsAt: 0 });
  expect(ttlForMatches([held], MINUTE_MS)).toBe(30_000);
});
