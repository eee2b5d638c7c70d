import { openPhone } from '@test/journeys/support';
import { button } from '@test/journeys/support/locators';
import { startStandInsApart } from '@test/stand-ins';
import { report } from './harness';

const STARTS = 5;
const IMPORT_PATIENCE_MS = 300_000;
/** The hero's dots are a named tab list; the dock has no name. */
const DOCK = '[role=tablist]:not([aria-label])';

const standIns = await startStandInsApart({ entries: 100_000 });
const phone = await openPhone();
const { page } = phone;

/** From the request for the page to the first frame that holds the dock. The best of a few starts. */
async function startMs(): Promise<number> {
  let best = Number.POSITIVE_INFINITY;
  for (let start = 0; start < STARTS; start++) {
    await page.goto('about:blank');
    await page.goto(phone.url, { waitUntil: 'commit' });
    const shownAt = await page.waitForFunction(
      (dock) => document.querySelector(dock) && performance.now(),
      DOCK,
    );
    best = Math.min(best, Number(await shownAt.jsonValue()));
  }
  return best;
}

try {
  await button(page, 'Commencer').waitFor();
  report({ what: 'Chromium: start to the welcome', figure: await startMs(), unit: 'ms', atMost: 1000 });

  await button(page, 'Commencer').tap();
  await button(page, 'Continuer').tap();
  await page.getByLabel('Adresse de la playlist').fill(standIns.playlistUrl);
  await button(page, 'Ajouter la source').tap();
  await button(page, 'Découvrir Ivro').tap({ timeout: IMPORT_PATIENCE_MS });
  await page.locator(DOCK).waitFor();
  report({
    what: 'Chromium: start to the shell, 100,000 entries',
    figure: await startMs(),
    unit: 'ms',
    atMost: 1000,
  });
} finally {
  await Promise.all([phone.close(), standIns.close()]);
}
