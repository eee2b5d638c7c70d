/*
 * Drives `WakefulTimers` with two separate clocks, one for the time of day and one for the usual
 * timers, so that either can stand still.
 */
import { DrivenClock } from '@test/support/driven-clock';
import { expect, test } from 'vitest';
import { WakefulTimers } from './wakeful-timers';

test('timers that the system holds back fire on the tick, once, in order, unless cancelled', async () => {
  const wall = new DrivenClock();
  const heldBack = new DrivenClock();
  const timers = new WakefulTimers(heldBack, wall.now);
  const fired: string[] = [];
  const cancelLast = timers.after(900, () => fired.push('cancelled'));
  timers.after(800, () => fired.push('second'));
  timers.after(500, () => {
    fired.push('first');
    cancelLast();
  });
  timers.after(5000, () => fired.push('later'));

  // Only the wall moves, so the tick alone can run what was due at 500 and 800.
  await wall.advance(1000);
  timers.tick();
  expect(fired).toEqual(['first', 'second']);

  // Now the usual timer runs 'later' and drops it from the pending set, so the tick finds nothing
  // to repeat.
  await Promise.all([wall.advance(5000), heldBack.advance(6000)]);
  timers.tick();
  expect(fired).toEqual(['first', 'second', 'later']);
});
