import { openSample } from '@test/journeys/support';
import { changeDatabase } from '@test/journeys/support/read-database';
import { MINUTE_MS, systemSleep } from '@/core/base';
import { report } from './harness';
import { FRAME_MS, PHONE_SPEED, SWIPE, slowly, swipe } from './slow-page';

const RUNS = 3;
const TYPING_DELAY_MS = 120;
/** Eight streams make six films, and a few of those share a title or are in another language. */
const COUNTS = { live: 2000, films: 130_000, series: 5000, episodes: 0 };
const STAR = { name: 'Ada Toujourslà', titlesPerKind: 300 };

const phone = await openSample({
  prepare: ({ provider: { content } }) => {
    Object.assign(content.counts, COUNTS);
    const [filmAt, seriesAt] = [content.film.bind(content), content.series.bind(content)];
    const castAt = (index: number) => index < STAR.titlesPerKind && { cast: [STAR.name] };
    content.film = (index) => ({ ...filmAt(index), ...castAt(index) });
    content.series = (index) => ({ ...seriesAt(index), ...castAt(index) });
  },
  // Seasonal particles and entrances would make the figures depend on the day.
  browser: { reducedMotion: 'reduce' },
});

try {
  // Providers send JPEG, which is decoded apart. The sample's SVG would be drawn on the script's thread.
  const jpeg = await phone.page.screenshot({ type: 'jpeg' });
  await phone.page.route('**/pictures/*', (route) =>
    route.fulfill({ body: jpeg, contentType: 'image/jpeg' }),
  );

  const opening = await bestFrom('/library', () =>
    phone.page.getByRole('tab', { name: 'Films' }).evaluate(openFilms),
  );
  const [size] = (await phone.page.getByText(/ films dans vos langues/).innerText()).split(' dans ');
  report({
    what: `films page, ${size}: tap to first posters, ${PHONE_SPEED}`,
    figure: opening,
    unit: 'ms',
    atMost: 1000,
  });

  for (const text of ['a', 'nuit']) {
    const elapsedMs = await bestFrom('/search', () =>
      phone.page.getByPlaceholder('Chaîne, film').evaluate(search, text),
    );
    report({
      what: `search "${text}": typing delay to all results, ${PHONE_SPEED}`,
      figure: elapsedMs - TYPING_DELAY_MS,
      unit: 'ms',
      atMost: 500,
    });
  }

  const dropped = await bestFrom('/movies?sort=rating', async () => {
    const { frames, elapsedMs } = await swipeDown('catalogue-movie', false);
    return Math.max(0, 1 - (frames * FRAME_MS) / elapsedMs) * 100;
  });
  report({
    what: `films grid, fling: frames dropped, ${PHONE_SPEED}`,
    figure: dropped,
    unit: '%',
    atMost: 5,
  });
  // A grid that draws nothing drops no frame.
  const bare = await bestFrom('/movies?sort=rating', async () => {
    const { frames, bareFrames } = await swipeDown('catalogue-movie', true);
    return (bareFrames / frames) * 100;
  });
  report({ what: 'films grid, fling: frames with cards missing', figure: bare, unit: '%', atMost: 5 });

  await phone.goto(`/person/${encodeURIComponent(STAR.name)}`);
  await phone.page.getByText('Acteur dans 400 titres').waitFor();
  await reportDrawn('person with 400 titles', 'person');

  await changeDatabase(phone, "INSERT INTO favorites SELECT 'movie', id, 1 FROM movies LIMIT 1000");
  await phone.goto('/library?tab=favorites');
  await phone.page
    .getByRole('button', { name: /^Lire / })
    .first()
    .waitFor();
  await reportDrawn('1,000 favourites', 'library');
} finally {
  await phone.close();
}

/** Each run starts the app anew, with nothing cached. */
async function bestFrom(path: string, measure: () => Promise<number>): Promise<number> {
  const figures: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    await phone.goto(path);
    await phone.settle();
    await examinationUnderWay();
    figures.push(await slowly(phone.page, measure));
  }
  return Math.min(...figures);
}

/** At each start, the language check reads every film to build its queue. Its first request marks the end of that. */
async function examinationUnderWay(): Promise<void> {
  const { requests } = phone.world.provider;
  const from = requests.length;
  const deadline = Date.now() + MINUTE_MS;
  while (!requests.slice(from).some((path) => /^\/movie\/|_info/.test(path))) {
    if (Date.now() > deadline) throw new Error('The language check did not start');
    await systemSleep(100);
  }
}

function swipeDown(testId: string, watchesCards: boolean) {
  return phone.page.getByTestId(testId).evaluate(swipe, { ...SWIPE, axis: 'top' as const, watchesCards });
}

async function reportDrawn(what: string, testId: string): Promise<void> {
  const { mostCards } = await swipeDown(testId, true);
  report({ what: `${what}: most drawn at once`, figure: mostCards, unit: 'buttons', atMost: 60 });
}

/** Runs in the page. */
async function openFilms(tab: HTMLElement): Promise<number> {
  const tappedAt = performance.now();
  tab.click();
  while (!document.querySelector('[data-testid=catalogue-movie] [aria-label^="Affiche d"]')) {
    await new Promise(requestAnimationFrame);
  }
  return performance.now() - tappedAt;
}

/** Runs in the page. Films may lie below the fold, so it waits until the list says that it is complete. */
async function search(field: HTMLInputElement, text: string): Promise<number> {
  field.focus();
  const typedAt = performance.now();
  document.execCommand('insertText', false, text);
  const isShown = (selector: string) => document.querySelector(`[data-testid=search] ${selector}`) !== null;
  while (!isShown('[data-testid=search-group]') || isShown('[aria-busy=true]')) {
    await new Promise(requestAnimationFrame);
  }
  return performance.now() - typedAt;
}
