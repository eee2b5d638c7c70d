/*
 * Tests the small stores and timing helpers together, without React. Timed tests pass a driven
 * clock as the schedule, so that advancing it runs the tasks at exact times.
 */
import { DrivenClock } from '@test/support/driven-clock';
import { expect, test, vi } from 'vitest';
import { createLogger, createMemorySink } from '@/core/base';
import { logListenerFaultsTo } from './bus';
import { selectedSnapshot } from './selected-snapshot';
import { trailingThrottle } from './trailing-throttle';
import { createVersionStore } from './version-store';
import { createVisibleReporter } from './visible-reporter';

test('a throttled task runs at the end of the window that the first trigger opened', async () => {
  const clock = new DrivenClock(0);
  const runs: number[] = [];
  const trigger = trailingThrottle(
    () => runs.push(clock.now()),
    15,
    (task, ms) => clock.after(ms, task),
  );
  // The trigger at 0 opens a window that closes at 15, and those at 5 and 14 fall inside it. The
  // one at 16 opens another, which closes at 31.
  for (const at of [0, 5, 14, 16]) clock.after(at, trigger);
  await clock.advance(100);
  expect(runs).toEqual([15, 31]);
});

test('visible items are reported once each; one seen during a report waits for the next', async () => {
  const clock = new DrivenClock();
  const batches: string[][] = [];
  const see = createVisibleReporter(
    (items) => {
      // Sees `b` from inside the first report, at 400. The window has closed and the pending items
      // are cleared by then, so `b` opens a new window that ends at 800.
      if (batches.push(items.map(({ kind, id }) => `${kind} ${id}`)) === 1) see({ kind: 'movie', id: 'b' });
    },
    400,
    (task, ms) => clock.after(ms, task),
  );
  // The second movie has the same kind and id as the first, so it adds nothing. The series shares
  // only the id and counts separately.
  for (const kind of ['movie', 'series', 'movie'] as const) see({ kind, id: 'a' });
  await clock.advance(800);
  expect(batches).toEqual([['movie a', 'series a'], ['movie b']]);
});

test('a bump reaches the other listeners when one throws, which is logged', () => {
  const { sink, records } = createMemorySink();
  logListenerFaultsTo(createLogger(sink));
  const version = createVersionStore();
  // Reads the version when notified, so a returned 1 proves that the value was set before the
  // listeners ran.
  const listener = vi.fn(version.get);
  version.subscribe(() => {
    throw new Error('broken');
  });
  version.subscribe(listener);
  version.bump();
  expect(listener).toHaveReturnedWith(1);
  expect(records()).toMatchObject([{ event: 'listener_failed', fields: { error: 'Error: broken' } }]);
});

test('a slice keeps its identity for as long as its content stays equal', () => {
  let state = { tracks: ['fr'], positionMs: 0 };
  const snapshot = selectedSnapshot(
    () => state,
    ({ tracks }) => [...tracks],
    (a, b) => `${a}` === `${b}`,
  );
  const first = snapshot();
  state = { ...state, positionMs: 500 };
  expect(snapshot()).toBe(first);
  state = { ...state, tracks: ['fr', 'en'] };
  expect(snapshot()).toEqual(['fr', 'en']);
});
