/*
 * Times how soon the live tab shows a first channel, then how the guide keeps up while it is flung
 * down and sideways. `openLive` and `fling` are handed to `evaluate`, so they run in the page and
 * can use nothing of this module but their arguments. Figures come from three runs: times, dropped
 * frames and holes keep the best one, rows drawn and drift the worst. The guide's runs depend on
 * the click on "Guide TV" still holding after `goto('/live')`, as `fling` throws without a guide.
 */
import { openSample } from '@test/journeys/support';
import { report } from './harness';
import { FRAME_MS, PHONE_SPEED, slowly } from './slow-page';

const RUNS = 3;
/** Two streams make a channel. */
const LIVE_STREAMS = 40_000;
/**
 * At 1.5 px/ms for 3,000 ms, a fling covers about 4,500 px.
 */
const FLING = { pxPerMs: 1.5, durationMs: 3000 };

const phone = await openSample({
  provider: { guide: { channels: 600 } },
  prepare: ({ provider }) => {
    Object.assign(provider.content.counts, { live: LIVE_STREAMS, films: 0, series: 0, episodes: 0 });
  },
  // Seasonal particles and entrances would make the figures depend on the day.
  browser: { reducedMotion: 'reduce' },
});
const { page } = phone;

try {
  // Providers send PNG, which is decoded apart. The sample's SVG would be drawn on the script's thread.
  const png = await page.screenshot({ clip: { x: 0, y: 0, width: 256, height: 144 } });
  await page.route('**/pictures/*', (route) => route.fulfill({ body: png, contentType: 'image/png' }));

  const openings: number[] = [];
  // Starting again from the films puts another screen up before the tap, so that no run begins
  // with channels already drawn.
  for (let run = 0; run < RUNS; run++) {
    await phone.goto('/movies');
    await phone.settle();
    openings.push(await slowly(page, () => page.getByRole('tab', { name: 'Direct' }).evaluate(openLive)));
  }
  report({
    what: `live screen, 20,000 channels: tap to first channels, ${PHONE_SPEED}`,
    figure: Math.min(...openings),
    unit: 'ms',
    atMost: 500,
  });

  await page.getByRole('radio', { name: 'Guide TV' }).click();
  await phone.settle();
  for (const [way, testId, axis] of [
    ['down', 'guide-rows', 'scrollTop'],
    ['sideways', 'guide-timeline', 'scrollLeft'],
  ] as const) {
    const runs: Awaited<ReturnType<typeof fling>>[] = [];
    for (let run = 0; run < RUNS; run++) {
      await phone.goto('/live');
      await page.getByRole('button', { name: /, en cours sur TF1$/ }).waitFor();
      await phone.settle();
      runs.push(await slowly(page, () => page.getByTestId(testId).evaluate(fling, { ...FLING, axis })));
    }
    // The share of the time that the counted frames do not fill. Were a frame 16 ms, 150 frames in
    // 3,000 ms would fill 2,400 and leave 0.2. A run slightly ahead of the nominal rate would go
    // below zero, hence the floor.
    const dropped = runs.map(({ frames, elapsedMs }) => Math.max(0, 1 - (frames * FRAME_MS) / elapsedMs));
    const most = (key: 'mostRows' | 'driftPx') => Math.max(...runs.map((run) => run[key]));
    const bare = runs.map(({ bareLooks, looks }) => bareLooks / looks);
    const what = `guide, fling ${way}`;
    report({
      what: `${what}: frames dropped, ${PHONE_SPEED}`,
      figure: Math.min(...dropped) * 100,
      unit: '%',
      atMost: 5,
    });
    // A guide that draws nothing drops no frame.
    report({ what: `${what}: looks with a hole`, figure: Math.min(...bare) * 100, unit: '%', atMost: 10 });
    report({ what: `${what}: most drawn at once`, figure: most('mostRows'), unit: 'rows', atMost: 40 });
    report({ what: `${what}: drift of channels and hours`, figure: most('driftPx'), unit: 'px', atMost: 0 });
  }
} finally {
  await phone.close();
}

/** Runs in the page. */
async function openLive(tab: HTMLElement): Promise<number> {
  const tappedAt = performance.now();
  tab.click();
  // Looks right after the click, then once a frame, so the figure is rounded up to the frame in
  // which a channel is found.
  while (!document.querySelector('[data-testid=live] [role=group] [role=button]')) {
    await new Promise(requestAnimationFrame);
  }
  return performance.now() - tappedAt;
}

type Fling = typeof FLING & { axis: 'scrollTop' | 'scrollLeft' };

/** Runs in the page. It scrolls from the script's thread, so every frame that thread misses counts. */
async function fling(scroller: HTMLElement, { pxPerMs, durationMs, axis }: Fling) {
  const guide = document.querySelector('[data-testid=guide]');
  if (!guide) throw new Error('The guide is not shown');
  const box = guide.getBoundingClientRect();
  const run = { frames: 0, elapsedMs: 0, looks: 0, bareLooks: 0, mostRows: 0, driftPx: 0 };
  const from = scroller[axis];
  let pinned: { left: number; top: number } | undefined;
  const startedAt = await new Promise(requestAnimationFrame);

  while (run.elapsedMs < durationMs) {
    run.elapsedMs = (await new Promise(requestAnimationFrame)) - startedAt;
    // The position follows the clock, not the number of frames: after 1,000 ms it is 1,500 px on,
    // however many were missed. A slow page thus has as far to go as a fast one.
    scroller[axis] = from + run.elapsedMs * pxPerMs;
    // Looking takes time of its own.
    if (run.frames++ % 15 > 0) continue;
    // Reached at frames 0, 15, 30 and so on; the first look therefore sets the reference for
    // drift.
    const rows = guide.querySelectorAll('[data-testid=guide-channel]');
    // Without a row or a "now" mark the position is NaN, which `Math.max` carries to the end of
    // the run, so a missing part cannot pass for a drift of 0.
    const left = rows[0]?.getBoundingClientRect().left ?? Number.NaN;
    const top = guide.querySelector('[data-testid=guide-now]')?.getBoundingClientRect().top ?? Number.NaN;
    pinned ??= { left, top };
    const blocks = [...guide.querySelectorAll('[data-testid=guide-timeline] [role=button]')];
    // The fling goes towards the bottom or the right, so the corner where both meet is among the
    // last places to be filled. One block that reaches it is enough.
    const reachesCorner = blocks.some((block) => {
      const { right, bottom } = block.getBoundingClientRect();
      return right >= box.right && bottom >= box.bottom;
    });
    run.looks++;
    if (!reachesCorner) run.bareLooks++;
    run.mostRows = Math.max(run.mostRows, rows.length);
    run.driftPx = Math.max(run.driftPx, Math.abs(left - pinned.left), Math.abs(top - pinned.top));
  }
  return run;
}
