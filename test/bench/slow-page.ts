import type { Page } from 'playwright-core';

export const SLOWDOWN = 4;
export const FRAME_MS = 1000 / 60;

/** A brisk swipe, kept up for four seconds. `gapPx` is the most that lies between two cards, caption included. */
export const SWIPE = { pxPerMs: 1.5, durationMs: 4000, gapPx: 50 };

type Swipe = typeof SWIPE & { axis: 'left' | 'top'; watchesCards: boolean };

/** Runs `work` while the page's processor is slowed to a phone's. */
export async function slowly<Result>(page: Page, work: () => Promise<Result>): Promise<Result> {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  const result = await work();
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  await devtools.detach();
  return result;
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
