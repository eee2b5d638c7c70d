/*
 * Checks the polling delays as plain functions of a match and a time, then drives the poll loop
 * with a clock that the tests advance by hand. The loop's tests share one counting load, whose
 * values show how many loads succeeded and in what order.
 */
import { DrivenClock } from '@test/support/driven-clock';
import { scoreboardMatch } from '@test/support/scoreboard-match';
import { expect, test, vi } from 'vitest';
import { type MatchStatus, MINUTE_MS } from '@/core/base';
import { boardIntervalMs, pollIntervalMs } from './poll-delays';
import { startPollLoop } from './poll-loop';

const match = (status: MatchStatus, startsAt = 0) => scoreboardMatch('Lens', 'Lille', { status, startsAt });

// The time is 0 in each case, so `startsAt` is the wait until kick-off. Exactly 15 minutes still
// counts as near, and one millisecond more doesn't.
test.each([
  ['not found', null, 300_000],
  ['at half-time', match('halftime'), 30_000],
  ['a quarter of an hour away', match('upcoming', 15 * MINUTE_MS), 30_000],
  ['further away', match('upcoming', 15 * MINUTE_MS + 1), 60_000],
  ['over', match('finished'), null],
  ['postponed', match('postponed'), null],
])('the pace for a match %s', (_, followed, delayMs) => {
  expect(pollIntervalMs(followed, 0)).toBe(delayMs);
});

test('a board is read faster while one of its matches runs', () => {
  const boards = [undefined, [], [match('finished')], [match('finished'), match('halftime')]];
  expect(boards.map((board) => boardIntervalMs(board))).toEqual([300_000, 300_000, 60_000, 30_000]);
});

/** Counts from 1, a second apart, and stops at 3. */
function startCounting(load = vi.fn(async (previous?: number) => (previous ?? 0) + 1)) {
  const clock = new DrivenClock();
  const app = { isForeground: true };
  const values: number[] = [];
  const onError = vi.fn();
  const stop = startPollLoop<number>({
    load,
    // Value 3 gives null, which lets a test see the loop end by itself with no timer left.
    delayOf: (value) => (value === 3 ? null : 1000),
    isForeground: () => app.isForeground,
    onValue: (value) => values.push(value),
    onError,
    timers: clock,
  });
  return { clock, app, values, load, onError, stop };
}

test('a failed load keeps the last value, and a null delay ends the loop', async () => {
  const { clock, values, load, onError } = startCounting();
  // The first load has already begun inside `startPollLoop`, so the second one fails. The third
  // then gets 1 again and returns 2.
  load.mockRejectedValueOnce(new Error('offline'));
  await clock.advance(MINUTE_MS);
  expect(values).toEqual([1, 2, 3]);
  expect(onError).toHaveBeenCalledOnce();
  expect(clock.pendingTimers).toBe(0);
});

test('nothing is loaded in the background, and loading resumes within 5 s of the return', async () => {
  const { clock, app, values } = startCounting();
  // The first load is already under way, so 1 still arrives. The ticks at 1, 6 and 11 s find the
  // app in the background and only arm the timer again; the one at 16 s loads 2.
  app.isForeground = false;
  await clock.advance(11_000);
  expect(values).toEqual([1]);
  app.isForeground = true;
  await clock.advance(5000);
  expect(values).toEqual([1, 2]);
});

test('an answer that comes after the end is dropped', async () => {
  const { clock, values, stop } = startCounting();
  // The loop ends while its first load is pending. Advancing by 0 lets that load settle, which
  // must neither publish a value nor arm a timer.
  stop();
  await clock.advance(0);
  expect([values, clock.pendingTimers]).toEqual([[], 0]);
});
