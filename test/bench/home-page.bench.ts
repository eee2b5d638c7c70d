/*
 * Measures the home page in the browser with 100,000 entries and ten envies: how fast it fills,
 * how smoothly it scrolls on a slowed page, and what a reload of the feed disturbs. The envies are
 * stored before the first visit, since the feed is built from them. The last two measures share
 * one scroll position, set once before them, so nothing in between may scroll the page. Functions
 * that run in the page are sent there as text and can use nothing from this module but their
 * arguments.
 */
import { openSample } from '@test/journeys/support';
import { appOf } from '@test/journeys/support/app-context';
import { playChannel, waitUntilPlaying } from '@test/journeys/support/player';
import { guessKind } from '@/core/interests';
import { report } from './harness';
import { FRAME_MS, PHONE_SPEED, SWIPE, slowly, swipe } from './slow-page';

const RUNS = 3;
const ENVIES = 'PSG, OM, Real Madrid, Liverpool, Ligue 1, Top 14, Comédie, Policier, volcan, cuisine'.split(
  ', ',
);
const SCROLLED_PX = 1500;

const phone = await openSample({
  hasCloud: true,
  provider: { entries: 100_000 },
  // Seasonal particles and entrances would make the figures depend on the day.
  browser: { reducedMotion: 'reduce' },
});
const { page } = phone;
const home = page.getByTestId('home');

try {
  // The kinds are guessed on the Node side and travel with the labels, because the function in the
  // page can't reach guessKind.
  await (await appOf(page)).evaluate(
    async ({ services }, envies) => {
      for (const envie of envies) await services.interests.add(envie);
    },
    ENVIES.map((label) => ({ kind: guessKind(label), label })),
  );

  const fillings: number[] = [];
  const drops: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    await phone.goto('/');
    // This must come before settle: on a page that is already full, both moments would be found at
    // once and the figure would be close to zero.
    fillings.push(await page.evaluate(timeFilling));
    await phone.settle();
    const { frames, elapsedMs } = await slowly(page, () =>
      home.evaluate(swipe, { ...SWIPE, axis: 'top' as const, watchesCards: false }),
    );
    // Frames times FRAME_MS is the time that the drawn frames account for. If they cover 950 ms of
    // 1000, 5% were dropped. A surplus of frames would give a negative share, so it counts as 0.
    drops.push(Math.max(0, 1 - (frames * FRAME_MS) / elapsedMs) * 100);
  }
  report({
    what: 'home page, 100,000 entries, ten envies: shell to filled page',
    figure: Math.min(...fillings),
    unit: 'ms',
    atMost: 1500,
  });
  report({
    what: `home page, scrolling: frames dropped, ${PHONE_SPEED}`,
    figure: Math.min(...drops),
    unit: '%',
    atMost: 5,
  });

  await home.evaluate((scroller, top) => scroller.scroll({ top }), SCROLLED_PX);
  await phone.settle();
  const redrawn = await countRedrawnCards();
  report({
    what: 'home page, reload with the same feed: redrawn',
    figure: redrawn,
    unit: 'cards',
    atMost: 0,
  });

  await playChannel(page, 'TF1');
  await waitUntilPlaying(page);
  await page.keyboard.press('Escape');
  await phone.settle();
  report({
    what: 'home page, reload after a playback start: scroll lost',
    figure: Math.abs((await home.evaluate(({ scrollTop }) => scrollTop)) - SCROLLED_PX),
    unit: 'px',
    atMost: 0,
  });
} finally {
  await phone.close();
}

/** The feed follows the clock, so copies of one are served. The least of a few runs leaves the cards' own clocks out. */
async function countRedrawnCards(): Promise<number> {
  const app = await appOf(page);
  const restore = await app.evaluateHandle(async ({ services: { home: service } }) => {
    const load = service.home;
    const feed = await service.home();
    // Each call gets a new copy with equal content, so a card that compares its data by identity
    // would be drawn again and show up in the count.
    service.home = async () => structuredClone(feed);
    return () => Object.assign(service, { home: load });
  });
  const counts: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    // The map stays in the page behind a handle. Its keys are elements and its props are compared
    // by identity, and both would be lost in a copy sent to Node.
    const before = await home.evaluateHandle(propsOfCards);
    await app.evaluate(({ refresh }) => refresh());
    await phone.settle();
    const after = await home.evaluateHandle(propsOfCards);
    // A card counts when its props are another object than before. One that wasn't there before
    // has no entry in the old map, so it counts too.
    counts.push(
      await after.evaluate(
        (now, then) => [...now].filter(([card, props]) => then.get(card) !== props).length,
        before,
      ),
    );
  }
  // The undo function returns the service itself, and void keeps that from being sent back to
  // Node.
  await restore.evaluate((undo) => void undo());
  return Math.min(...counts);
}

/** Runs in the page: from the dock's first frame to a page with its hero, its shelf and the first rails. */
async function timeFilling(): Promise<number> {
  const until = async (selector: string) => {
    while (!document.querySelector(selector)) await new Promise(requestAnimationFrame);
    return performance.now();
  };
  // The waits run in turn, so the last one ends when all the parts have been seen. A shell at 300
  // ms and a first poster at 1100 ms give 800.
  const shellAt = await until('[role=tab]');
  await until('[aria-label="Titres à la une"]');
  return (await until('[aria-label=Tendances] [aria-label^="Affiche d"]')) - shellAt;
}

/** Runs in the page. React hands an element new props each time it draws it again. */
function propsOfCards(root: Element): Map<Element, unknown> {
  const cards = [...root.querySelectorAll('[role=group] :is([role=button], [role=link])')];
  // React keeps an element's current props under a key with a random ending, so the key is found
  // by its prefix.
  const propsOf = (card: Element) =>
    Object.entries(card).find(([key]) => key.startsWith('__reactProps$'))?.[1];
  return new Map(cards.map((card) => [card, propsOf(card)]));
}
