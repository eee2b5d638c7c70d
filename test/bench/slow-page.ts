import type { Page } from 'playwright-core';
import { report } from './harness';

/** How long a mid-range phone takes for `fixedWork`. */
const PHONE_WORK_MS = 80;
const WORK_RUNS = 30;
export const PHONE_SPEED = 'at a phone’s speed';
export const FRAME_MS = 1000 / 60;

/** A brisk swipe, kept up for four seconds. `gapPx` is the most that lies between two cards, caption included. */
export const SWIPE = { pxPerMs: 1.5, durationMs: 4000, gapPx: 50 };

type Swipe = typeof SWIPE & { axis: 'left' | 'top'; watchesCards: boolean };

let slowdown: Promise<number> | undefined;

/** Runs `work` while the page's processor is slowed to a phone's, however fast this computer is. */
export async function slowly<Result>(page: Page, work: () => Promise<Result>): Promise<Result> {
  slowdown ??= measureSlowdown(page);
  const rate = await slowdown;
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate });
  const result = await work();
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  await devtools.detach();
  return result;
}

/** In a page of its own: the app's has other work to do. */
async function measureSlowdown(page: Page): Promise<number> {
  const blank = await page.context().newPage();
  const runs: number[] = [];
  for (let run = 0; run < WORK_RUNS; run++) runs.push(await blank.evaluate(fixedWork));
  await blank.close();
  await page.bringToFront();
  const rate = Math.max(1, PHONE_WORK_MS / Math.min(...runs));
  report({ what: 'the browser, slowed to a phone’s speed', figure: rate, unit: '×' });
  return rate;
}

/** Runs in the page: script, styles and layout, as a screen of the app needs them. */
function fixedWork(): number {
  const startedAt = performance.now();
  const list = document.body.appendChild(document.createElement('div'));
  for (let index = 0; index < 950; index++) {
    const card = list.appendChild(document.createElement('div'));
    card.style.cssText = `display: flex; width: ${100 + (index % 50)}px; padding: 4px`;
    for (const text of [`Film ${index}`, `${1950 + (index % 70)} · Drame`]) {
      card.appendChild(document.createElement('span')).textContent = text;
    }
  }
  list.getBoundingClientRect();
  list.remove();
  return performance.now() - startedAt;
}

/** Runs in the page. It moves the list from the script's thread, so every frame that thread misses counts. */
export async function swipe(list: Element, { pxPerMs, durationMs, gapPx, axis, watchesCards }: Swipe) {
  const overflow = axis === 'left' ? 'overflowX' : 'overflowY';
  const scroller = [list, ...list.querySelectorAll('div')].find(
    (view) => getComputedStyle(view)[overflow] === 'auto',
  );
  if (!scroller) throw new Error('The list has no scroll area');
  const end = axis === 'left' ? 'right' : 'bottom';
  const edge = scroller.getBoundingClientRect()[end];
  const startedAt = await new Promise(requestAnimationFrame);
  let frames = 0;
  let bareFrames = 0;
  let mostCards = 0;
  let elapsedMs = 0;
  while (elapsedMs < durationMs) {
    elapsedMs = (await new Promise(requestAnimationFrame)) - startedAt;
    scroller[axis === 'left' ? 'scrollLeft' : 'scrollTop'] = elapsedMs * pxPerMs;
    frames++;
    if (!watchesCards) continue;
    const cards = [...list.querySelectorAll('[role=button]')];
    if (cards.every((card) => card.getBoundingClientRect()[end] + gapPx < edge)) bareFrames++;
    mostCards = Math.max(mostCards, cards.length);
  }
  return { frames, bareFrames, mostCards, elapsedMs };
}
