import { expect, onTestFinished, test } from 'vitest';
import { groupBy, MINUTE_MS } from '@/core/base';
import { openSample } from './support';
import { driveWorldClock } from './support/world-clock';

declare global {
  /** The delays of the timers that have fired; a frame counts as one of 16 ms. */
  var wakeUps: Set<number>;
}

const STEP_MS = 5000;
const IDLE_MS = 10 * MINUTE_MS;
const STEPS = IDLE_MS / STEP_MS;
const ADULT_LOCK_CHECK_MS = 5000;
/** The shortest pause between two reads of one address. */
const BOARD_POLL_MS = 15_000;
const NEWS_POLL_MS = 5 * MINUTE_MS;
/**
 * The audio languages of films are learnt from the heads of their files, while the account has a free connection.
 * The hero shows other pictures.
 */
const BACKGROUND_READS =
  /^\/(movie|series|pictures)\/|action=get_(vod|series)_info|^\/player_api\.php\?username=[^&]*&password=[^&]*$/;

test('left alone on the home page, the app only wakes for its known timers and only polls scores and news', async () => {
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
  const cloudCalls = world.cloud.requests.map(({ target }) => target);
  expect(cloudCalls.filter((target) => !target.startsWith('/v1/news'))).toEqual([]);
  expect(readTooOften(cloudCalls, NEWS_POLL_MS)).toEqual([]);
  expect(readTooOften(world.scores.requests, BOARD_POLL_MS)).toEqual([]);
  expect(phone.errors).toEqual([]);
}, 300_000);

function readTooOften(addresses: string[], pollMs: number): string[] {
  const reads = [...groupBy(addresses, (address) => address)];
  return reads.filter(([, { length }]) => length > IDLE_MS / pollMs + 1).map(([address]) => address);
}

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
