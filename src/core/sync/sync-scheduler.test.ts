/*
 * Drives the scheduler with a clock that moves only when told, so hours pass without waiting. The
 * helper starts the scheduler at once and records what triggered each run; the tests then advance
 * time to either side of a limit and compare the list.
 */
import { DrivenClock } from '@test/support/driven-clock';
import { expect, test } from 'vitest';
import { DAY_MS, HOUR_MS } from '@/core/base';
import {
  backoffDelay,
  SYNC_INTERVAL_MS,
  type SyncRunResult,
  SyncScheduler,
  type SyncTrigger,
} from './sync-scheduler';

const RUN_MS = 1000;

/** Each run takes a second and returns the next of `results`, then succeeds. */
function schedulerWith(...results: (SyncRunResult | 'throws')[]) {
  const clock = new DrivenClock();
  const runs: SyncTrigger[] = [];
  async function run(trigger: SyncTrigger) {
    runs.push(trigger);
    await new Promise<void>((resolve) => clock.after(RUN_MS, resolve));
    const result = results.shift() ?? { ok: true };
    if (result === 'throws') throw new Error('Disk full');
    return result;
  }
  // A draw of 0.5 makes the backoff factor exactly 1, so the first retry comes after 30 s sharp.
  const scheduler = new SyncScheduler({ run, now: clock.now, timers: clock, random: () => 0.5 });
  scheduler.start();
  return { clock, runs, scheduler };
}

test('runs every five minutes from the last run, and not twice for a quick return', async () => {
  const { clock, runs, scheduler } = schedulerWith();
  // Ten seconds after the first run, a return falls within the 20 s gap and is dropped; playback
  // isn't bound by that gap.
  await clock.advance(RUN_MS + 10_000);
  void scheduler.trigger('foreground');
  void scheduler.trigger('playback');
  // Now exactly 20 s have passed since the second run ended, which is enough.
  await clock.advance(RUN_MS + 20_000);
  void scheduler.trigger('foreground');
  await clock.advance(RUN_MS + SYNC_INTERVAL_MS - 1);
  expect(runs).toEqual(['start', 'playback', 'foreground']);
  await clock.advance(1);
  expect(runs.at(-1)).toBe('interval');
});

test('backs off after failures, for as long as the service asks, unless the user insists', async () => {
  const { clock, runs, scheduler } = schedulerWith('throws', { ok: false, retryAfterMs: HOUR_MS });
  // The first run fails at 1 s, the retry runs from 31 s to 32 s, and time stops 1 ms before its
  // hour is over.
  await clock.advance(RUN_MS + 30_000 + RUN_MS + HOUR_MS - 1);
  await scheduler.trigger('playback');
  expect([runs, scheduler.failures]).toEqual([['start', 'retry'], 2]);

  void scheduler.trigger('manual');
  await clock.advance(RUN_MS + SYNC_INTERVAL_MS);
  expect([runs.slice(2), scheduler.failures]).toEqual([['manual', 'interval'], 0]);
});

test('runs at the next return once a clock that ran ahead, and so cut every connection, is set right', async () => {
  const { clock, runs, scheduler } = schedulerWith({ ok: false });
  await clock.advance(RUN_MS);
  // The last run now lies a day ahead, which must not count as recent.
  await clock.advance(-DAY_MS);
  void scheduler.trigger('foreground');
  expect(runs).toEqual(['start', 'foreground']);
});

test('folds the triggers of one run into one more, which they all wait for', async () => {
  const { clock, runs, scheduler } = schedulerWith();
  const released: SyncTrigger[] = [];
  // The later trigger replaces the waiting one, so only manual runs, yet both callers wait for it.
  for (const reason of ['playback', 'manual'] as const)
    void scheduler.trigger(reason).then(() => released.push(reason));
  await clock.advance(RUN_MS);
  expect(released).toEqual([]);
  await clock.advance(RUN_MS);
  expect([runs, released.length]).toEqual([['start', 'manual'], 2]);
});

test('stopped during a run, it runs nothing more', async () => {
  const { clock, runs, scheduler } = schedulerWith();
  void scheduler.trigger('manual');
  scheduler.stop();
  await clock.advance(RUN_MS);
  await scheduler.trigger('manual');
  // The run that was going on ends without arming another timer.
  expect([runs, clock.pendingTimers]).toEqual([['start'], 0]);
});

// One failure with the lowest draw gives 30,000 × 0.8. Six give 30,000 × 32, and twenty are capped
// at 30 minutes before the 0.8 applies.
test.each([
  [0, 0.5, 30_000],
  [1, 0, 24_000],
  [6, 0.5, 960_000],
  [20, 0, 1_440_000],
])('after %i failures and a draw of %d, waits %i ms', (failures, draw, delayMs) => {
  expect(backoffDelay(failures, () => draw)).toBe(delayMs);
});
