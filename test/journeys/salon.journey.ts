import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { MINUTE_MS, sumBy } from '@/core/base';
import { SALON_ROTATE_MS } from '@/core/notices';
import { openSample, type SamplePhone } from './support';
import { appOf } from './support/app-context';
import { button } from './support/locators';
import { setVisibility } from './support/visibility';

const MAX_SCENES = 12;
const POLL_RETRY_MS = 5000;
/** No club of the sample, whose own fixtures could otherwise hold the same match on the day of the run. */
const VISITORS = {
  ...{ name: 'Red Star', shortName: 'Red Star', guideName: 'Red Star' },
  ...{ abbreviation: 'RED', color: '00693e', altColor: 'ffffff' },
};
const MATCH = /^Voir les scores : PSG – Red Star$/;

let phone: SamplePhone;
beforeAll(async () => {
  phone = await openSample({
    hasCloud: true,
    // Which channels the salon shows depends on the hour, and some of the sample's are off the air.
    prepare({ provider: { content } }) {
      const channelAt = content.live.bind(content);
      content.live = (index) => ({ ...channelAt(index), isDead: false });
    },
  });
  await phone.page.clock.install();
  await phone.page.addInitScript(countTimers);
});
afterAll(() => phone?.close());
afterEach(async () => {
  await phone.page.clock.resume();
  expect(phone.errors.splice(0)).toEqual([]);
});

const salon = () => phone.page.getByRole('dialog', { name: 'Mode salon' });
const scene = () => salon().getByRole('button').first();
/** The whole text: a programme's hours, "22:20 – 00:25", hold a score too. */
const score = (text: string) => salon().getByText(text, { exact: true });
const pageTime = () => phone.page.evaluate(() => Date.now());
const sceneName = async () => (await scene().getAttribute('aria-label')) ?? '';

/** Runs in the page, and keeps the timers that are pending in `pendingTimers`. */
function countTimers(): void {
  const { setTimeout, setInterval, clearTimeout, clearInterval } = window;
  const pendingTimers = new Set<number>();
  const noted = (id: number) => pendingTimers.add(id) && id;
  Object.assign(window, {
    pendingTimers,
    setTimeout(task: () => void, delayMs?: number) {
      const id: number = Number(setTimeout(() => pendingTimers.delete(id) && task(), delayMs));
      return noted(id);
    },
    setInterval: (task: () => void, delayMs?: number) => noted(Number(setInterval(task, delayMs))),
    clearTimeout: (id: number) => pendingTimers.delete(id) && clearTimeout(id),
    clearInterval: (id: number) => pendingTimers.delete(id) && clearInterval(id),
  });
}

async function openSalon(): Promise<void> {
  await phone.goto('/');
  // The salon gives the scores 4 s, which a busy machine can exceed: have them in the cache.
  await (await appOf(phone.page)).evaluate(({ services }) => services.sports.todayBoard());
  await button(phone.page, 'Sources et réglages').tap();
  await phone.page.getByRole('dialog').getByRole('link', { name: 'Mode salon' }).tap();
  await expect.poll(sceneName, { timeout: 30_000 }).toMatch(/^Regarder /);
}

async function pauseClock(): Promise<void> {
  await phone.page.clock.pauseAt((await pageTime()) + SALON_ROTATE_MS);
}

/** On a paused clock. */
async function turnTo(name: RegExp): Promise<void> {
  for (let turn = 0; turn <= MAX_SCENES; turn++) {
    const before = await sceneName();
    await phone.page.clock.fastForward(SALON_ROTATE_MS);
    await expect.poll(sceneName, { timeout: 10_000 }).not.toBe(before);
    if (name.test(await sceneName())) return;
  }
  throw new Error(`No scene is named ${name}`);
}

test('a scene stays 8 s, and a score changes in place', async () => {
  const { page, world } = phone;
  const game = world.scores.schedule.add({ kickOff: world.cloud.now() - 20 * MINUTE_MS, away: VISITORS });
  await openSalon();
  // The salon doesn't load while the app is left, which lets the next load fall on the match's turn.
  await setVisibility(phone.page, 'hidden');
  await pauseClock();
  game.plays = [{ minute: 10, side: 'home', kind: 'goal', points: 1, player: 'Ali Benali' }];
  await page.clock.fastForward(MINUTE_MS);
  await turnTo(MATCH);
  await score('0 – 0').waitFor();

  await setVisibility(phone.page, 'visible');
  const turnEnd = (await pageTime()) + SALON_ROTATE_MS;
  await page.clock.fastForward(POLL_RETRY_MS);
  // A load gives way to the screen on timers, so the clock has to creep on.
  const creep = () => page.clock.runFor(10).then(() => score('1 – 0').count());
  await expect.poll(creep, { interval: 100, timeout: 25_000 }).toBe(1);
  await page.clock.fastForward(turnEnd - 1 - (await pageTime()));
  expect(await sceneName()).toMatch(MATCH);
  await page.clock.fastForward(1);
  await expect.poll(sceneName).not.toMatch(MATCH);
});

test('a long press leaves, and a tap on a channel plays it with its neighbours to zap to', async () => {
  const { page } = phone;
  await openSalon();
  await scene().hover();
  await page.mouse.down();
  await salon().waitFor({ state: 'detached' });
  await page.mouse.up();
  await expect.poll(() => new URL(page.url()).pathname).toBe('/');

  await openSalon();
  await setVisibility(phone.page, 'hidden');
  await pauseClock();
  await turnTo(/^Regarder /);
  await setVisibility(phone.page, 'visible');
  await page.touchscreen.tap(200, 400);
  await page.clock.resume();
  await page.waitForFunction(() => (document.querySelector('video')?.currentTime ?? 0) > 0);
  await page.getByLabel('Chaîne suivante').first().waitFor({ state: 'attached' });
  expect(await salon().count()).toBe(0);
});

test('half an hour of it leaves memory and timers where they were', async () => {
  const { page } = phone;
  const session = await page.context().newCDPSession(page);
  const pass = async (minutes: number) => {
    for (let passedMs = 0; passedMs < minutes * MINUTE_MS; passedMs += SALON_ROTATE_MS) {
      phone.world.cloud.advance(SALON_ROTATE_MS);
      await page.clock.fastForward(SALON_ROTATE_MS);
      await sceneName();
    }
    await phone.settle();
    await session.send('HeapProfiler.collectGarbage');
    const { usedSize } = await session.send('Runtime.getHeapUsage');
    // The browser's own counter also holds the insides of every drawn picture that it has cached.
    const { detachedNodes } = await session.send('DOM.getDetachedDomNodes');
    const shown = await page.locator('*').count();
    const nodes = shown + sumBy(detachedNodes, ({ retainedNodeIds }) => retainedNodeIds.length);
    return { megabytes: usedSize / 1e6, nodes, timers: await page.evaluate<number>('pendingTimers.size') };
  };

  await openSalon();
  const before = await pass(4);
  const after = await pass(30);
  // The margins are those between one scene and another; 225 scenes have gone by.
  expect(after.timers).toBeLessThanOrEqual(before.timers + 5);
  expect(after.nodes).toBeLessThan(before.nodes + 400);
  expect(after.megabytes).toBeLessThan(before.megabytes + 4);
});
