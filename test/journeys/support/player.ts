import type { Locator, Page } from 'playwright-core';
import { appOf } from './app-context';
import { button } from './locators';

const DRAG_STEPS = 10;
/** Lifted in full swing, a finger starts a fling, and the browser spends the next tap on stopping it. */
const REST_MS = 150;
/** Longer than a double tap. */
const KEEP_UP_MS = 500;

type Point = { x: number; y: number };

export function videoOf(page: Page) {
  return page.locator('video').evaluate((video: HTMLVideoElement) => ({
    seconds: video.currentTime,
    volume: video.volume,
    rate: video.playbackRate,
    isPaused: video.paused,
    hasSource: video.readyState > video.HAVE_NOTHING,
    width: video.getBoundingClientRect().width,
  }));
}

/** Plays a channel of the library by its name, with the first page of channels to zap through. */
export async function playChannel(page: Page, name: string): Promise<void> {
  const app = await appOf(page);
  await app.evaluate(async ({ services, playChannel }, wanted) => {
    const channels = await services.library.liveChannels();
    const channel = channels.find((candidate) => candidate.name.toUpperCase() === wanted.toUpperCase());
    if (!channel) throw new Error(`No channel named ${wanted}`);
    await playChannel(channel, channels);
  }, name);
}

export async function waitUntilPlaying(page: Page): Promise<void> {
  await page.waitForFunction(({ player }) => player.getState().status === 'playing', await appOf(page));
}

/** Taps a control of the full player, whose controls are kept up however long a busy machine takes. */
export async function tapControl(page: Page, control: string | Locator, position?: Point): Promise<void> {
  const keeper = await page.evaluate(keepControlsUp, KEEP_UP_MS);
  await (typeof control === 'string' ? button(page, control) : control).tap({ position });
  await page.evaluate((timer) => clearInterval(timer), keeper);
}

/** Runs in the page. A key pressed on the controls restarts their delay. */
function keepControlsUp(everyMs: number): number {
  return window.setInterval(() => {
    const minimize = document.querySelector('[aria-label="Réduire (Échap)"]');
    if (minimize) minimize.dispatchEvent(new KeyboardEvent('keydown', { key: 'Shift', bubbles: true }));
    else document.querySelector<HTMLElement>('[aria-label="Afficher les commandes"]')?.click();
  }, everyMs);
}

/** Picks a secondary control, in the row or under "Plus d’options". */
export async function pickControl(page: Page, name: string): Promise<void> {
  await tapControl(page, 'Plus d’options');
  await button(page, name).or(menuLine(page, name)).tap();
}

export const menuLine = (page: Page, name: string | RegExp) => page.getByRole('menuitem', { name });

/** Puts a finger down and moves it. It stays down until the function that this returns is called. */
export async function dragFinger(page: Page, from: Point, to: Point): Promise<() => Promise<void>> {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [from] });
  for (let step = 1; step <= DRAG_STEPS; step++) {
    const share = step / DRAG_STEPS;
    const point = { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share };
    await devtools.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [point] });
  }
  return async () => {
    await page.waitForTimeout(REST_MS);
    await devtools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    await devtools.detach();
  };
}

/** Leaves the full player, then closes the mini player. */
export async function stopPlaying(page: Page): Promise<void> {
  await page.keyboard.press('Escape');
  await button(page, 'Fermer la lecture').click();
}
