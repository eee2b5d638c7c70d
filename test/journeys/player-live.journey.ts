/*
 * Watches live channels on one shared phone: starting, shrinking, zapping, the side gestures, and
 * what happens when streams fail. Two tests run once upright and once turned, the others choose
 * their own screen. Most checks set what the player shows against the stream requests the provider
 * received, since a needless reopening would not be visible. After each test the player is stopped
 * and the provider behaves again, so that faults do not leak into the next.
 */
import type { Page, Request } from 'playwright-core';
import { afterAll, afterEach, beforeAll, describe, expect, test } from 'vitest';
import { openSample, PHONE_VIEWPORT, type SamplePhone, TURNED } from './support';
import { appOf } from './support/app-context';
import { accessibilityFaults, keyboardGaps, sidewaysOverflow } from './support/inspect';
import { button } from './support/locators';
import {
  dragFinger,
  menuLine,
  pickControl,
  playChannel,
  tapControl,
  videoOf,
  waitUntilPlaying,
} from './support/player';

/** The panel's streams of TF1, best first. */
const TF1_STREAMS = [1, 2, 3];

let phone: SamplePhone;
let page: Page;

beforeAll(async () => {
  phone = await openSample();
  page = phone.page;
});
afterEach(async () => {
  // Stopped first, so that nothing goes on streaming into the next test.
  await (await appOf(page)).evaluate(({ player }) => player.stop());
  phone.world.provider.behave();
  expect(phone.errors.splice(0)).toEqual([]);
});
afterAll(() => phone.close());

function streamPath(id: number, extension: string) {
  const { username, password } = phone.world.provider;
  return `/live/${username}/${password}/${id}.${extension}` as const;
}

/** The relay takes its target in a header. */
function isForStream(request: Request): boolean {
  return [request.url(), ...Object.values(request.headers())].some((text) => text.includes('/live/'));
}

/**
 * What the provider was really asked for. Tests compare its length before and after a step.
 */
const streamRequests = () => phone.world.provider.requests.filter((path) => path.startsWith('/live/'));
const playingName = async () => (await appOf(page)).evaluate(({ player }) => player.getState().item?.title);
/**
 * Read by name, because the standard type of screen has no brightness.
 */
const brightness = () => page.evaluate(() => Reflect.get(screen, 'brightness'));

describe.each([
  ['upright', PHONE_VIEWPORT],
  ['turned', TURNED],
])('%s', (posture, { width, height }) => {
  beforeAll(() => page.setViewportSize({ width, height }));

  test('a channel starts, its controls leave, and the stream outlasts the mini bar', async () => {
    const logo = page.getByLabel('Chargement du flux').first().locator('..').locator('img');
    // A gate for the stream: its requests wait here until the loading state has been looked at,
    // while others pass.
    const held = Promise.withResolvers<void>();
    await page.route('**/*', async (route) => {
      if (isForStream(route.request())) await held.promise;
      await route.continue();
    });
    await playChannel(page, 'France 2');
    await logo.waitFor();
    // Timed in the page: this process may hear of the start seconds late.
    const start = await (await appOf(page)).evaluateHandle(({ player }) => {
      // Infinity stands for "not started". If playback never began, the time since would be minus
      // infinity and the check below would fail.
      const moment = { at: Number.POSITIVE_INFINITY };
      player.subscribe(() => {
        // The state may return to playing several times. The minimum keeps the first moment.
        if (player.getState().status === 'playing') moment.at = Math.min(moment.at, performance.now());
      });
      return moment;
    });
    await page.getByTestId('player').getByText('France 2 · 2').waitFor();
    held.resolve();
    // Waits for the handlers still running, so that no held request is left half handled.
    await page.unrouteAll({ behavior: 'wait' });
    await waitUntilPlaying(page);
    expect(await logo.count()).toBe(0);
    await phone.screenshot(`player-channel-${posture}`);
    await button(page, 'Réduire (Échap)').waitFor({ state: 'detached' });
    // The controls must have stayed for about five seconds from the start of playback, not from
    // the tap.
    expect(await start.evaluate(({ at }) => performance.now() - at)).toBeGreaterThan(4900);

    const opened = streamRequests().length;
    const before = await videoOf(page);
    await page.keyboard.press('Escape');
    const bar = page.getByRole('button', { name: /^En cours de lecture : / });
    await bar.waitFor();
    // 92 pixels is the width of the video in the mini bar.
    expect(await videoOf(page)).toMatchObject({ width: 92, isPaused: false });
    await phone.screenshot(`player-mini-${posture}`);
    await bar.tap();
    await button(page, 'Réduire (Échap)').waitFor();
    const after = await videoOf(page);
    expect(after).toMatchObject({ width, isPaused: false });
    expect(after.seconds).toBeGreaterThan(before.seconds);
    // Shrinking and growing must carry on the same stream, so no further request may have reached
    // the provider.
    expect(streamRequests()).toHaveLength(opened);
  });

  test('swipes zap with a preview, and drags at the sides set the volume and the brightness', async () => {
    // Puts a brightness on the page's screen object for the app to change, at a known start.
    await page.evaluate(() => Object.assign(screen, { brightness: 0.5 }));
    await playChannel(page, 'France 2');
    await waitUntilPlaying(page);
    const middle = { x: width / 2, y: 180 };

    // Up goes to the next channel and down to the previous one, so the two swipes end where they
    // began.
    for (const [dy, hint] of [
      [-140, 'Chaîne suivante'],
      [140, 'Chaîne précédente'],
    ] as const) {
      const left = await playingName();
      const lift = await dragFinger(page, middle, { ...middle, y: middle.y + dy });
      await page.getByText(hint, { exact: true }).waitFor();
      // Starts reading before the finger is lifted and is awaited after, because the preview
      // leaves once the zap is done.
      const previewed = page.getByLabel(/, Ensuite · \d\d:\d\d /).getAttribute('aria-label');
      await lift();
      const preview = await previewed;
      await phone.screenshot(`player-zap-${posture}`);
      await expect.poll(playingName).not.toBe(left);
      expect(preview).toContain(`, ${await playingName()}, `);
      // The second swipe must not read the preview of the first.
      await page.getByLabel(/, Ensuite · /).waitFor({ state: 'detached' });
    }
    expect(await playingName()).toBe('France 2');

    // A drag over 40% of the height takes off about 0.36: the volume falls from 1 to 0.64, the
    // brightness from 0.5 to 0.14.
    const drop = height * 0.4;
    const liftRight = await dragFinger(page, { x: width - 60, y: 100 }, { x: width - 60, y: 100 + drop });
    await page.getByText(/^Volume 6\d\s%$/).waitFor();
    await phone.screenshot(`player-volume-${posture}`);
    await liftRight();
    expect((await videoOf(page)).volume).toBeCloseTo(0.64, 1);
    // The next posture counts on a full volume again.
    await (await appOf(page)).evaluate(({ player }) => player.setVolume(1));

    const liftLeft = await dragFinger(page, { x: 60, y: 100 }, { x: 60, y: 100 + drop });
    await page.getByText(/^Luminosité 1\d\s%$/).waitFor();
    await liftLeft();
    expect(await brightness()).toBeCloseTo(0.14, 1);
    await page.keyboard.press('Escape');
    // Leaving the full player gives the screen back the brightness it had.
    await expect.poll(brightness).toBe(0.5);
  });
});

test('of quick zaps, only the last channel is opened', async () => {
  await playChannel(page, 'France 2');
  await waitUntilPlaying(page);
  const opened = streamRequests().length;
  await tapControl(page, 'Pause');
  // The three clicks happen in one turn of the page, so no time passes between them for a stream
  // to open.
  await button(page, 'Chaîne suivante (↓)').evaluate((next: HTMLElement) => {
    for (let zaps = 0; zaps < 3; zaps++) next.click();
  });
  await expect.poll(playingName).not.toBe('France 2');
  await waitUntilPlaying(page);
  // Three zaps, but a single new request.
  expect(streamRequests()).toHaveLength(opened + 1);
});

test('on a small phone, each panel is accessible and within the screen', async () => {
  await page.setViewportSize({ width: 360, height: 640 });
  await playChannel(page, 'TF1');
  await waitUntilPlaying(page);
  for (const [control, role, name] of [
    ['Source et qualité', 'menu', 'Source · TF1'],
    ['Veille', 'menu', 'Veille'],
    ['Réparer ce flux', 'group', 'Réparer ce flux'],
  ] as const) {
    await pickControl(page, control);
    await page.getByRole(role, { name }).waitFor();
    // Each check returns a list of faults. They are joined, so a failure shows them together.
    const faults = await Promise.all([accessibilityFaults(page), keyboardGaps(page), sidewaysOverflow(page)]);
    expect(faults.flat()).toEqual([]);
  }
});

test('a silent version is diagnosed and replaced; with all of them dead, the failure shows', async () => {
  const { provider } = phone.world;
  await page.setViewportSize(PHONE_VIEWPORT);
  // The best version fails both ways: its .ts never answers and its .m3u8 is not found.
  provider.misbehave(streamPath(1, 'ts'), 'hang');
  provider.misbehave(streamPath(1, 'm3u8'), '404');
  await playChannel(page, 'TF1');
  await pickControl(page, 'Réparer ce flux');
  await page.getByText('La source ne répond plus : essayez une autre version').waitFor();
  // Both are watched from the same moment, so neither is missed if the tap takes the message away.
  await Promise.all([
    page.getByText('La lecture prend du temps.').waitFor(),
    button(page, 'Changer de source').last().tap(),
  ]);
  await waitUntilPlaying(page);
  // The choice has moved on to the HD line, which the menu marks as current.
  await menuLine(page, /^HD/).and(page.locator('[aria-current=true]')).waitFor();

  // Three streams with two extensions each: six paths, leaving the player nothing to fall back on.
  for (const id of TF1_STREAMS) {
    for (const extension of ['ts', 'm3u8']) provider.misbehave(streamPath(id, extension), '404');
  }
  await menuLine(page, /^SD/).tap();
  await page.getByRole('heading', { name: 'Reconnexion au direct…' }).waitFor();
  await button(page, 'Changer de source').waitFor();
  await phone.screenshot('player-failure');
  await page.keyboard.press('Escape');
  const retry = page.getByRole('button', { name: 'Reconnexion au direct… Réessayer maintenant' });
  await retry.waitFor();
  await phone.screenshot('player-mini-failure');
  await retry.tap();
  provider.behave();
  await waitUntilPlaying(page);
});
