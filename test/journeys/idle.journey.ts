import { expect, onTestFinished, test } from 'vitest';
import { groupBy, MINUTE_MS } from '@/core/base';
import { openSample } from './support';
import { driveWorldClock } from './support/world-clock';

declare global {
  /** The delays of the timers that have fired; a frame counts as one of 16 ms. */
  var wakeUps: Set<number>;
}

const STEP_MS = 5000;
const IDLE_MINUTES = 10;
const STEPS = (IDLE_MINUTES * MINUTE_MS) / STEP_MS;
const ADULT_LOCK_CHECK_MS = 5000;
/** A board with a match under way is read twice a minute. */
const MOST_BOARD_READS = 2 * IDLE_MINUTES + 1;
/** The audio languages of films are learnt from the heads of their files, and the hero shows other pictures. */
const BACKGROUND_READS = /^\/(movie|series|pictures)\/|action=get_(vod|series)_info/;

test('left alone on the home page, the app only wakes for its known timers and only polls the scores', async () => {
  const phone = await openSample({ hasCloud: true });
  onTestFinished(() => phone.close());
  const { page, world } = phone;
  const clock = await driveWorldClock(phone);
  await page.addInitScript(recordWakeUps);
  await phone.goto('/');
  await phone.settle();
  await clock.advance(MINUTE_MS);
  await phone.settle();
  for (const server of [world.provider, world.cloud, world.scores]) server.requests.length = 0;

  const wakeUps: number[] = [];
  for (let step = 0; step < STEPS; step++) {
    await page.evaluate('wakeUps.clear()');
    await clock.advance(STEP_MS);
    wakeUps.push(...(await page.evaluate<number[]>('[...wakeUps]')));
  }

  // Whatever ticks faster than a step, or animates without end, shows in every step.
  const restless = [...groupBy(wakeUps, (delayMs) => delayMs)].filter(([, steps]) => steps.length === STEPS);
  expect(restless.map(([delayMs]) => delayMs)).toEqual([ADULT_LOCK_CHECK_MS]);
  expect(world.provider.requests.filter((path) => !BACKGROUND_READS.test(path))).toEqual([]);
  expect(world.cloud.requests.map(({ path }) => path)).toEqual([]);
  for (const [board, reads] of groupBy(world.scores.requests, (board) => board))
    expect(reads.length, board).toBeLessThanOrEqual(MOST_BOARD_READS);
  expect(phone.errors).toEqual([]);
}, 300_000);

/** Runs in the page. */
function recordWakeUps(): void {
  const { setTimeout, setInterval, requestAnimationFrame } = window;
  globalThis.wakeUps = new Set();
  const noted =
    (task: (time: number) => void, delayMs = 0) =>
    (time: number) => {
      if (delayMs > 0) wakeUps.add(delayMs);
      task(time);
    };
  Object.assign(window, {
    setTimeout: (task: () => void, delayMs?: number) => setTimeout(noted(task, delayMs), delayMs),
    setInterval: (task: () => void, delayMs?: number) => setInterval(noted(task, delayMs), delayMs),
    requestAnimationFrame: (task: FrameRequestCallback) => requestAnimationFrame(noted(task, 16)),
  });
}
