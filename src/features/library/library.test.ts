/*
 * Checks how histories are grouped, worded and merged, and when a shelf offers a choice of kinds.
 * The helpers build entries at whole days before a fixed `NOW`, so the results don't depend on the
 * real clock.
 */
import { poster } from '@test/support/posters';
import { expect, test } from 'vitest';
import { DAY_MS } from '@/core/base';
import type { DecoratedChannel } from '@/core/library';
import type { VodHistoryEntry } from '@/core/vod';
import { groupVodHistory, historyLine, mergeHistory } from './history';
import { filterShelf, shelfKinds } from './shelf';

/**
 * Far enough from zero that an entry 20 days old still has a positive time.
 */
const NOW = 100 * DAY_MS;
const SERIES = poster('s', { kind: 'series' });

const film = (meta: string, watchedAt = NOW): VodHistoryEntry => ({
  kind: 'movie',
  poster: poster('f', { meta }),
  watchedAt,
});
const episode = (number: number, daysAgo: number): VodHistoryEntry => ({
  kind: 'episode',
  poster: SERIES,
  season: 2,
  episode: number,
  watchedAt: NOW - daysAgo * DAY_MS,
});

// The four episodes are out of order on purpose: the line must name episode 5, the newest. In the
// last case an episode is exactly 7 days old, which is just outside the week.
test.each([
  [[film('2019 · 104 min')], 'Film · 2019 · 104 min'],
  [[film('')], 'Film'],
  [[episode(5, 1)], 'S2 · É5'],
  [[episode(3, 3), episode(5, 1), episode(4, 2), episode(1, 20)], '3 épisodes cette semaine · S2 É5'],
  [[episode(5, 1), episode(4, 7)], '2 épisodes · S2 É5'],
])('a history makes one row: %#', (entries, line) => {
  expect(groupVodHistory(entries).map((row) => historyLine(row, NOW))).toEqual([line]);
});

test('channels, films and series are merged, a series at the time of its newest episode', () => {
  const channel = { channel: { id: 'tf1' } as DecoratedChannel, watchedAt: NOW - 2 * DAY_MS };
  // The series has episodes from 9 days and 1 day ago. It must come before the channel at 2 days
  // and the film at 3; placed by its older episode, it would come last.
  const rows = mergeHistory([channel], [episode(1, 9), film('', NOW - 3 * DAY_MS), episode(2, 1)]);
  expect(rows.map(({ kind }) => kind)).toEqual(['series', 'channel', 'movie']);
});

test('a shelf offers its kinds only when it holds both', () => {
  const items = [poster('a'), SERIES, poster('b')];
  expect(shelfKinds(items).map(({ label, count }) => `${label} ${count}`)).toEqual([
    'Tout 3',
    'Films 2',
    'Séries 1',
  ]);
  expect(filterShelf(items, 'series')).toEqual([SERIES]);
  expect([shelfKinds([]), shelfKinds([SERIES]), shelfKinds([poster('a')])]).toEqual([[], [], []]);
});
