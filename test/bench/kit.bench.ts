import { openPhone } from '@test/journeys/support';
import { report } from './harness';
import { FRAME_MS, PHONE_SPEED, SWIPE, slowly, swipe } from './slow-page';

const RUNS = 5;

const LISTS = [
  { what: 'rail of 200 cards', path: '/', selector: '[role=group][aria-label="En ce moment"]', axis: 'left' },
  { what: 'grid of 10,000 posters', path: '/grid', selector: '[data-testid=grid]', axis: 'top' },
] as const;

type Run = Awaited<ReturnType<typeof swipe>>;

const phone = await openPhone({ entry: 'test/kit/index.tsx' });
try {
  for (const list of LISTS) {
    const runs: Run[] = [];
    for (let run = 0; run < RUNS; run++) runs.push(await scroll(list, false));
    // Looking at the cards takes time of its own, so it gets a run of its own.
    const { frames, bareFrames, mostCards } = await scroll(list, true);
    const dropped = runs.map((run) => 1 - run.frames / Math.round(run.elapsedMs / FRAME_MS));
    report({
      what: `${list.what}: frames dropped, ${PHONE_SPEED}, median`,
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

  const run = await slowly(page, () => list.evaluate(swipe, { ...SWIPE, axis, watchesCards }));
  if (await firstCard.isVisible()) throw new Error('The list did not scroll');
  return run;
}

function median(values: number[]): number {
  return [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;
}

function asPercent(share: number): number {
  return Math.max(0, share) * 100;
}
