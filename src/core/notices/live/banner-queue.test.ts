/*
 * Checks the banner queue as plain values: events are enqueued, and a snapshot of time and holding
 * decides what can be taken and how long to wait. The film check is tested apart, as the condition
 * under which banners are held.
 */
import { scoreboardMatch } from '@test/support/scoreboard-match';
import { expect, test } from 'vitest';
import { MINUTE_MS } from '@/core/base';
import type { ScoreEvent } from '@/core/sports';
import {
  EMPTY_BANNER_QUEUE,
  enqueueBanner,
  filmEnding,
  nextBannerCheckMs,
  type PlaybackSnapshot,
  takeBanner,
} from './banner-queue';

function event(matchId: string, kind: ScoreEvent['kind'], at = 0): ScoreEvent {
  return { key: `${matchId}:${kind}@${at}`, kind, matchId, match: scoreboardMatch('A', 'B'), side: null, at };
}

const queueOf = (...events: ScoreEvent[]) => events.reduce(enqueueBanner, EMPTY_BANNER_QUEUE);
const at = (now: number, holding = false) => ({ now, holding });

// The waiting event is at 0 and the new one at 1, so the suffix tells which survived. A red card
// gives way to a goal or a final; between equals the newer stays.
test.each([
  ['goal', 'goal', 'goal@1'],
  ['goal', 'red-card', 'goal@0'],
  ['final', 'red-card', 'final@0'],
  ['red-card', 'goal', 'goal@1'],
  ['red-card', 'red-card', 'red-card@1'],
] as const)('of a waiting %s and a new %s of one match, %s stays', (waiting, added, kept) => {
  expect(queueOf(event('a', waiting), event('a', added, 1)).pending.map(({ key }) => key)).toEqual([
    `a:${kept}`,
  ]);
});

// The loop jumps by the wait it is told, and a millisecond before each later banner takes nothing.
// Goals d and c come by age, at 2 and 3, then final b, then red card a, though a is the oldest.
test('banners come a minute apart, goals first and the oldest first, and never twice', () => {
  const firstGoal = event('d', 'goal', 2);
  let queue = queueOf(event('a', 'red-card'), event('b', 'final', 1), event('c', 'goal', 3), firstGoal);
  const shown: [string | undefined, number][] = [];
  let now = 10;
  for (
    let waitMs = nextBannerCheckMs(queue, at(now));
    waitMs !== null;
    waitMs = nextBannerCheckMs(queue, at(now))
  ) {
    now += waitMs;
    if (waitMs > 0) expect(takeBanner(queue, at(now - 1))).toEqual({ banner: null, queue });
    const taken = takeBanner(queue, at(now));
    shown.push([taken.banner?.matchId, waitMs]);
    queue = taken.queue;
  }
  expect(shown).toEqual([
    ['d', 0],
    ['c', MINUTE_MS],
    ['b', MINUTE_MS],
    ['a', MINUTE_MS],
  ]);
  // A goal already shown leaves the very same queue object.
  expect(enqueueBanner(queue, firstGoal)).toBe(queue);
});

// At ten minutes and 1 ms, a is just past the limit while b, exactly ten minutes old, stays. While
// held, the next check is due in five seconds.
test('while banners are held, those older than ten minutes are dropped', () => {
  const { banner, queue } = takeBanner(
    queueOf(event('a', 'goal', 0), event('b', 'goal', 1)),
    at(10 * MINUTE_MS + 1, true),
  );
  expect(banner).toBeNull();
  expect(queue.pending.map(({ matchId }) => matchId)).toEqual(['b']);
  expect(nextBannerCheckMs(queue, at(0, true))).toBe(5000);
});

// The base film has exactly two minutes left, which still counts; one millisecond earlier does
// not. A missing or zero duration never holds banners.
test.each<[Partial<PlaybackSnapshot>, boolean]>([
  [{}, true],
  [{ kind: 'series-episode', status: 'paused' }, true],
  [{ positionMs: 8 * MINUTE_MS - 1 }, false],
  [{ kind: 'live' }, false],
  [{ status: 'loading' }, false],
  [{ durationMs: 0 }, false],
  [{ durationMs: null }, false],
])('whether the last two minutes of a film hold banners, given %o', (change, holds) => {
  const film = {
    kind: 'movie',
    status: 'playing',
    positionMs: 8 * MINUTE_MS,
    durationMs: 10 * MINUTE_MS,
  } as const;
  expect(filmEnding({ ...film, ...change })).toBe(holds);
});
