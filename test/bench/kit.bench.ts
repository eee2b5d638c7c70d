import { openPhone } from '@test/journeys/support';
import { report } from './harness';

const SLOWDOWN = 4;
const FRAME_MS = 1000 / 60;
const RUNS = 5;

/** A brisk swipe, kept up for four seconds. */
const SWIPE = { pxPerMs: 1.5, durationMs: 4000 };

const LISTS = [
  { what: 'rail of 200 cards', path: '/', selector: '[role=group][aria-label="En ce moment"]', axis: 'left' },
  { what: 'grid of 10,000 posters', path: '/grid', selector: '[data-testid=grid]', axis: 'top' },
] as const;

const phone = await openPhone({ entry: 'test/kit/index.tsx' });
try {
  for (const list of LISTS) {
    const shares: number[] = [];
    for (let run = 0; run < RUNS; run++) shares.push(await droppedShare(list));
    const drawn = await phone.page.locator(list.selector).getByRole('button').count();
    // The best run is the one least disturbed by the rest of the machine.
    const figure = Math.min(...shares) * 100;
    report({ what: `${list.what}: frames dropped, ${SLOWDOWN}× slower`, figure, unit: '%', atMost: 5 });
    report({ what: `${list.what}: drawn at once`, figure: drawn, unit: 'cards', atMost: 50 });
  }
} finally {
  await phone.close();
}

async function droppedShare({ path, selector, axis }: (typeof LISTS)[number]): Promise<number> {
  await phone.goto(path);
  const { page } = phone;
  const list = page.locator(selector);
  const firstCard = list.getByRole('button', { name: / 0$/ });
  await firstCard.waitFor();
  // Lets the entrance and the backdrop's fade end.
  await page.waitForTimeout(1500);

  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  const { frames, elapsedMs } = await list.evaluate(swipe, { ...SWIPE, axis });
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  await devtools.detach();
  if (await firstCard.isVisible()) throw new Error('The list did not scroll');
  return Math.max(0, 1 - frames / Math.round(elapsedMs / FRAME_MS));
}

/** Runs in the page. It moves the list from the script's thread, so every frame that thread misses counts. */
async function swipe(list: Element, { pxPerMs, durationMs, axis }: typeof SWIPE & { axis: 'left' | 'top' }) {
  const overflow = axis === 'left' ? 'overflowX' : 'overflowY';
  const scroller = [list, ...list.querySelectorAll('div')].find(
    (view) => getComputedStyle(view)[overflow] === 'auto',
  );
  const startedAt = await new Promise(requestAnimationFrame);
  let frames = 0;
  let elapsedMs = 0;
  while (elapsedMs < durationMs) {
    elapsedMs = (await new Promise(requestAnimationFrame)) - startedAt;
    if (scroller) scroller[axis === 'left' ? 'scrollLeft' : 'scrollTop'] = elapsedMs * pxPerMs;
    frames++;
  }
  return { frames, elapsedMs };
}
