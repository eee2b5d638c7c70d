/*
 * Checks the badge rules from facts to announcement, then the streak and day-list helpers that
 * supply some of those facts. The badge tests start from `EMPTY_FACTS` and set just the fields of
 * interest, so the other badges stay at level 0.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { DAY_MS, dayKey } from '@/core/base';
import { evaluateBadges, newlyUnlocked, unlockMessage } from './badges';
import { EMPTY_FACTS, type RewardFacts } from './facts';
import { addDay, bestStreak, currentStreak, MAX_DAYS } from './watch-days';

// Progress runs within the current step: 12 favourites lie between 10 and 50, hence (12 - 10) /
// (50 - 10) = 0.05.
test.each([
  [0, 0, 1, 0, '0 / 1 favoris'],
  [10, 2, 50, 0, '10 / 50 favoris'],
  [12, 2, 50, 0.05, '12 / 50 favoris'],
  [1234, 3, null, 1, '1234 favoris · niveau or atteint'],
])('%i favourites reach level %i', (favorites, level, next, progress, progressText) => {
  const badge = evaluateBadges({ ...EMPTY_FACTS, favorites }).find(({ id }) => id === 'premiers-favoris');
  expect(badge).toMatchObject({ level, next, progress, progressText });
});

// A current streak earns nothing because no badge reads it. A best streak of 30 jumps straight to
// silver and is announced once, without bronze.
test.each<[Partial<RewardFacts>, string | null]>([
  [{ currentStreak: 9 }, null],
  [{ bestStreak: 30 }, '🏆 Nouveau badge : 🎯 Fidèle (argent)'],
  [
    { languages: 2, moviesWatched: 10, hockeyScore: 3 },
    '🏆 3 nouveaux badges : 🏒 Fan de hockey, 🍿 Cinéphile, 🌍 Globe-trotter',
  ],
  [{ lateNightPlays: 3, footScore: 3, bingeEpisodes: 5, adsBlocked: 25 }, '🏆 4 nouveaux badges !'],
])('%o is announced as %s', (facts, message) => {
  // The stored value holds no badge id, so the announced levels count from 0.
  const { unlocked } = newlyUnlocked(['damaged'], evaluateBadges({ ...EMPTY_FACTS, ...facts }));
  expect(unlockMessage(unlocked)).toBe(message);
});

test('a streak lasts through the day after its last one', () => {
  // Unsorted and with a double on purpose. The best run crosses the leap day: 29 February, 1 and 2
  // March.
  const days = ['2024-03-04', '2024-02-29', '2024-03-01', '2024-03-02', '2024-03-02'];
  expect(bestStreak(days)).toBe(3);
  expect([2, 4, 5, 6].map((day) => currentStreak(days, new Date(2024, 2, day, 23).getTime()))).toEqual([
    3, 1, 1, 0,
  ]);
});

test('a clock change breaks no streak where noon is noon UTC in winter', () => {
  vi.stubEnv('TZ', 'Europe/London');
  onTestFinished(() => void vi.unstubAllEnvs());
  // Local noon is 11:00 UTC on the 26th and 12:00 UTC on the 27th, 25 hours apart, yet the day
  // numbers must differ by one.
  expect(bestStreak(['2024-10-26', '2024-10-27', '2024-10-28'])).toBe(3);
});

test('a new day pushes the oldest out of a full list', () => {
  const first = new Date(2024, 0, 1, 12).getTime();
  const days = Array.from({ length: MAX_DAYS }, (_, index) => dayKey(first + index * DAY_MS));
  // 400 days after 1 January 2024 is 4 February 2025, as 2024 has 366 days.
  expect(addDay(days, first + MAX_DAYS * DAY_MS)).toEqual([...days.slice(1), '2025-02-04']);
});
