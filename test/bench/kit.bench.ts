import { openPhone } from '@test/journeys/support';
import { report } from './harness';

const SLOWDOWN = 4;
const FRAME_MS = 1000 / 60;
const RUNS = 5;

/** A brisk swipe, kept up for four seconds. `gapPx` is the most that lies between two cards, caption included. */
const SWIPE = { pxPerMs: 1.5, durationMs: 4000, gapPx: 50 };

const LISTS = [
  { what: 'rail of 200 cards', path: '/', selector: '[role=group][aria-label="En ce moment"]', axis: 'left' },
  { what: 'grid of 10,000 posters', path: '/grid', selector: '[data-testid=grid]', axis: 'top' },
] as const;

type Swipe = typeof SWIPE & { axis: 'left' | 'top'; watchesCards: boolean };
type Run = Awaited<ReturnType<typeof swipe>>;

const phone = await openPhone({ entry: 'test/kit/index.tsx' });
try {
  for (const list of LISTS) {
    const runs: Run[] = [];
    for (let run = 0; run < RUNS; run++) runs.push(await scroll(list, false));
    // Looking at the cards takes time of its own, so it gets a run of its own.
    const { frames, bareFrames, mostCards } = await scroll(list, true);
    const dropped = runs.map((run) => 1 - run.frames / Math.round(run.elapsedMs / FRAME_MS));
    const slower = `${SLOWDOWN}× slower`;
    report({
      what: `${list.what}: frames dropped, ${slower}, median`,
      figure: asPercent(median(dropped)),
      unit: '%',
      atMost: 5,
    });
    // Far below the median, it says that the machine was busy with something else.
    report({
      what: `${list.what}: the same, best of ${RUNS}`,
      figure: asPercent(Math.min(...dropped)),
      unit: '%',
    });
    // A list that draws nothing drops no frame.
    report({
      what: `${list.what}: frames with cards missing`,
      figure: asPercent(bareFrames / frames),
      unit: '%',
      atMost: 5,
    });
    report({ what: `${list.what}: most drawn at once`, figure: mostCards, unit: 'cards', atMost: 50 });
  }
} finally {
  await phone.close();
}

async function scroll({ path, selector, axis }: (typeof LISTS)[number], watchesCards: boolean): Promise<Run> {
  await phone.goto(path);
  const { page } = phone;
  const list = page.locator(selector);
  const firstCard = list.getByRole('button', { name: / 0$/ });
  await firstCard.waitFor();
  // Lets the entrance and the backdrop's fade end.
  await page.waitForTimeout(1500);

  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  const run = await list.evaluate(swipe, { ...SWIPE, axis, watchesCards });
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  await devtools.detach();
  if (await firstCard.isVisible()) throw new Error('The list did not scroll');
  return run;
}

/** Runs in the page. It moves the list from the script's thread, so every frame that thread misses counts. */
async function swipe(list: Element, { pxPerMs, durationMs, gapPx, axis, watchesCards }: Swipe) {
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

function median(values: number[]): number {
  return [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;
}

function asPercent(share: number): number {
  return Math.max(0, share) * 100;
}
