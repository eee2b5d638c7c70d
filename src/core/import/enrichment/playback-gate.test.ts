/*
 * Drives the playback gate with a manual clock, to show that a new viewing restarts the quiet time
 * and that the app must also be in front.
 */
import { DrivenClock } from '@test/support/driven-clock';
import { expect, test } from 'vitest';
import { PLAYBACK_QUIET_MS, PlaybackGate } from './playback-gate';

test('opens only with the app in front, a full quiet time after the last playback', async () => {
  const clock = new DrivenClock();
  const gate = new PlaybackGate(
    clock.now,
    (durationMs) => new Promise((resolve) => clock.after(durationMs, resolve)),
  );
  const watchFor = async (durationMs: number) => {
    gate.setPlaybackActive(true);
    await clock.advance(durationMs);
    gate.setPlaybackActive(false);
  };
  await watchFor(1000);
  let isOpen = false;
  void gate.untilPlaybackEnds().then(() => {
    isOpen = true;
  });

  await clock.advance(5000);
  await watchFor(5000);
  // One millisecond short of the quiet time, counted from the end of the second viewing.
  await clock.advance(PLAYBACK_QUIET_MS - 1);
  expect(isOpen).toBe(false);
  gate.setAppActive(false);
  await clock.advance(PLAYBACK_QUIET_MS);
  expect(isOpen).toBe(false);
  gate.setAppActive(true);
  // Lets waiting promises run without moving the time.
  await clock.advance(0);
  expect(isOpen).toBe(true);
});
