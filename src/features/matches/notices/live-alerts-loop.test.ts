/*
 * Drives the polling loop with a manual clock, a stubbed service and two emitters, one for
 * wake-ups and one for changes of the app's state. The tests count the polls and their modes to
 * show when the loop sleeps, retries, goes on in the background and stops. Starting it makes the
 * first poll right away, before any time passes.
 */
import { DrivenClock } from '@test/support/driven-clock';
import { scoreboardMatch } from '@test/support/scoreboard-match';
import { expect, test, vi } from 'vitest';
import { Emitter, HOUR_MS, MINUTE_MS, silentLogger } from '@/core/base';
import type { LiveAlertsService } from '@/core/notices';
import type { ScoreEvent } from '@/core/sports';
import { LiveAlertsLoop } from './live-alerts-loop';

const GOAL: ScoreEvent = {
  key: 'goal',
  kind: 'goal',
  matchId: 'm',
  match: scoreboardMatch('Lens', 'Lille'),
  side: 'home',
  at: 0,
};

function startLoop(nextDelayMs: number | null) {
  const clock = new DrivenClock();
  const [wakeUps, appChanges] = [new Emitter(), new Emitter()];
  const app = { isForeground: true, isPlaying: false };
  const poll = vi.fn<LiveAlertsService['poll']>(async () => ({ events: [GOAL], nextDelayMs }));
  const onEvents = vi.fn();
  const stop = new LiveAlertsLoop({
    liveAlerts: { poll, onWakeUp: (listener) => wakeUps.subscribe(listener) },
    foreground: { get: () => app.isForeground, subscribe: (listener) => appChanges.subscribe(listener) },
    isPlaying: () => app.isPlaying,
    onEvents,
    timers: clock,
    logger: silentLogger,
  }).start();
  const modes = () => poll.mock.calls.map(([mode]) => mode);
  return { clock, wakeUps, appChanges, app, poll, modes, onEvents, stop };
}

test('a loop with nothing to follow wakes up, also when asked during a poll', async () => {
  const { clock, wakeUps, poll } = startLoop(null);
  // Sent while the first poll is still pending. It starts no second poll alongside, but isn't lost
  // either: one follows when the first is done. With a null delay, the rest of the hour then
  // brings no other.
  wakeUps.emit();
  expect(poll).toHaveBeenCalledTimes(1);
  await clock.advance(HOUR_MS);
  expect(poll).toHaveBeenCalledTimes(2);
  wakeUps.emit();
  expect(poll).toHaveBeenCalledTimes(3);
});

test('a failed poll is tried again a minute later', async () => {
  const { clock, poll } = startLoop(1000);
  // The first poll was made by `startLoop`, so this makes the second one fail, at 1 s. The retry
  // is due at 61 s: there are still two polls after a minute, and three a second later.
  poll.mockRejectedValueOnce(new Error('storage'));
  await clock.advance(MINUTE_MS);
  expect(poll).toHaveBeenCalledTimes(2);
  await clock.advance(1000);
  expect(poll).toHaveBeenCalledTimes(3);
});

test('in the background it polls only while something plays, and queues no banner', async () => {
  const { clock, app, appChanges, modes, onEvents, stop } = startLoop(1000);
  // Nothing is emitted here, so the loop has to read these flags itself when its timer is due.
  Object.assign(app, { isForeground: false, isPlaying: true });
  await clock.advance(1000);
  app.isPlaying = false;
  await clock.advance(HOUR_MS);
  expect(modes()).toEqual(['foreground', 'background']);
  // The background poll returned the goal too, but just the first poll, in the foreground, passed
  // it on.
  expect(onEvents).toHaveBeenCalledOnce();

  app.isForeground = true;
  // Coming back polls at once, without waiting for a timer. After `stop`, another hour adds
  // nothing.
  appChanges.emit();
  stop();
  await clock.advance(HOUR_MS);
  expect(modes()).toEqual(['foreground', 'background', 'foreground']);
});
