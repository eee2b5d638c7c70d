/*
 * Drives the home page in a real browser and reads the outcome back from what the page shows. The
 * tests of the first group share one phone and run in order, so each starts from the page, the
 * choices and the database that the one before has left; the last of them deletes the films for
 * good. Where a state is hard to reach by tapping, a test takes the running app from `appOf` and
 * calls its player or replaces a method of its services inside the page. The two tests after the
 * group open a phone of their own with a cloud service, and check its errors themselves.
 */
import type { Locator, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, describe, expect, onTestFinished, test } from 'vitest';
import { MINUTE_MS } from '@/core/base';
import { openSample, type SamplePhone } from './support';
import { appOf } from './support/app-context';
import { button, field, group, heading, LONG_PRESS, openTab, tab } from './support/locators';
import { followTeam, startMatchDay } from './support/match-day';
import { playChannel, videoOf, waitUntilPlaying } from './support/player';
import { changeDatabase, readDatabase } from './support/read-database';

/** The hero then stays on its slide. */
const STILL = { reducedMotion: 'reduce' } as const;

const sheet = (page: Page) => page.getByRole('dialog');
/**
 * Keeps the buttons that hold a poster, so the sheet's close button and its suggestions are not
 * counted as picks. The locator is evaluated anew at each use, so it also serves for a sheet
 * opened later.
 */
const picksOf = (page: Page) =>
  sheet(page)
    .getByRole('button')
    .filter({ has: page.getByLabel(/^Affiche d/) });
const headings = (page: Page) => page.getByRole('heading').allTextContents();
const topOf = async (target: Locator) => (await target.boundingBox())?.y ?? Number.NaN;

/** Those of the library's titles that the labels hold. */
async function titlesOf(page: Page, labels: string[], genre?: string): Promise<string[]> {
  const app = await appOf(page);
  // The function runs inside the page and sees nothing of this module, so the limit and the genre
  // go along as an argument. Films and series are listed together, films first.
  const titles = await app.evaluate(
    async ({ services: { vod } }, options) => {
      const lists = await Promise.all([vod.list('movie', options), vod.list('series', options)]);
      return lists.flat().map(({ title }) => title);
    },
    { limit: 1000, genre },
  );
  // A label holds more than the title, hence the search by inclusion. A label without a known
  // title adds nothing, so the result gets shorter: of three labels with one unknown title, two
  // titles come back, and a caller that compares lengths fails.
  return labels.flatMap((label) => titles.find((title) => label.includes(title)) ?? []);
}

/**
 * Reads the labels in one go and does not wait for any button to appear: on an empty page it gives
 * an empty list. Callers therefore wait for the first one, or poll.
 */
const labelsOf = (buttons: Locator) =>
  buttons.evaluateAll((all) => all.map(({ ariaLabel }) => ariaLabel ?? ''));

describe('after the first run, without a cloud service', () => {
  let phone: SamplePhone;
  beforeAll(async () => {
    phone = await openSample({ browser: STILL });
  });
  // The phone is undefined if opening it failed; the question mark keeps that first failure from
  // being followed by a second one here.
  afterAll(() => phone?.close());
  // `splice(0)` empties the list as it reads it, so an error fails the test that caused it and not
  // the next ones on the shared phone.
  afterEach(() => expect(phone.errors.splice(0)).toEqual([]));

  test('home shows its hero, its shelf and its rails, with pictures', async () => {
    const { page } = phone;
    await tab(page, 'Titre 1 sur 5').waitFor();
    await group(page, 'Tendances').locator('img').first().waitFor();
    await heading(page, 'Récemment ajoutés').waitFor();
    await phone.settle();
    // An image that has not loaded, or is broken, has a natural width of 0 and is dropped by the
    // filter. At least four real pictures must remain.
    const widths = await page.evaluate(() => [...document.images].map(({ naturalWidth }) => naturalWidth));
    expect(widths.filter(Boolean).length).toBeGreaterThan(3);
    // The invitation to type a wish is what the cloud tests below tap; without a cloud service it
    // must be absent.
    expect(await page.getByText('Dites ce que vous voulez voir').count()).toBe(0);
    await phone.screenshot('home');

    await button(page, 'Comédie').tap();
    await group(page, 'À voir en Comédie').locator('img').first().waitFor();
    await button(page, 'Tendu').tap();
    await group(page, 'J’ai du temps')
      .getByRole('button', { name: /^Lire / })
      .first()
      .waitFor();
  });

  test('“Tout voir” of a genre leads to its films, in the same order, and that of “Films pour vous” to all of them', async () => {
    const { page } = phone;
    const posters = (list: Locator) => list.getByRole('img', { name: /^Affiche / });
    // Relies on the first test, which tapped “Comédie” and waited for this group. The three labels
    // are kept to compare with the catalogue after leaving the page.
    const first = (await labelsOf(posters(group(page, 'À voir en Comédie')))).slice(0, 3);
    await page.getByRole('link', { name: 'Tout voir' }).first().tap();
    const grid = posters(page.getByTestId('catalogue-movie'));
    // The catalogue fills after the tap, so its first three labels are read again until they
    // match; comparing the order, and not just the presence, is the point.
    await expect.poll(async () => (await labelsOf(grid)).slice(0, 3)).toEqual(first);

    // No comedy names them.
    await field(page, 'Rechercher un film').fill('volcans');
    // `exact` keeps out longer names that merely contain “Tout”. Posters can only come back for
    // this search once the genre carried over from the home page has been dropped.
    await page.getByTestId('catalogue-movie').getByRole('button', { name: 'Tout', exact: true }).tap();
    await grid.first().waitFor();

    await openTab(page, 'Accueil');
    // The link is not inside the heading, so the locator climbs two levels to the block that holds
    // both. “Tout voir” alone would match the links of other blocks.
    await heading(page, 'Films pour vous').locator('../..').getByRole('link', { name: 'Tout voir' }).tap();
    await heading(page, 'Pour vous').waitFor();
    await openTab(page, 'Accueil');
  });

  test('the hero’s toggle lists its title, for the library too, and starts anew on the next slide', async () => {
    const { page } = phone;
    // Takes the second heading of the page for the hero's title. Another heading placed before it
    // would shift the index, and the steps below would look for the wrong title.
    const title = (await headings(page))[1] ?? '';
    await tab(page, 'Ma bibliothèque').tap();
    await page.getByText('À voir', { exact: true }).tap();
    await tab(page, 'Accueil').tap();
    await button(page, 'Ajouter à « À regarder »').tap();
    await button(page, 'Retirer de « À regarder »').waitFor();
    await tab(page, 'Ma bibliothèque').tap();
    await page.getByRole('button', { name: title }).first().waitFor();

    await tab(page, 'Accueil').tap();
    await heading(page, title).waitFor();
    // `selected: false` makes sure that the tap changes slides. The button must offer to add
    // again, since what was toggled belongs to the title and not to the hero.
    await page
      .getByRole('tab', { name: /^Titre \d sur 5$/, selected: false })
      .first()
      .tap();
    await button(page, 'Ajouter à « À regarder »').waitFor();
  });

  test('half a film watched, it offers to go on with the minutes left', async () => {
    const { page } = phone;
    await group(page, 'J’ai du temps')
      .getByRole('button', { name: /^Lire / })
      .first()
      .tap();
    await waitUntilPlaying(page);
    const app = await appOf(page);
    // The length is 0 or unset until the film's data has arrived; seeking waits for it.
    await page.waitForFunction(({ player }) => player.getState().durationMs, app);
    await app.evaluate(({ player }, positionMs) => player.seek(positionMs), 15 * MINUTE_MS);
    // Playback is stopped only once the picture itself has passed 15 minutes. Stopping right after
    // the seek could leave an earlier position to be remembered.
    await expect.poll(async () => (await videoOf(page)).seconds).toBeGreaterThan(15 * 60);
    await app.evaluate(({ player }) => player.stop());

    // Stopped just after 15 minutes with 15 left, the film is one of about 30 minutes.
    const row = page.getByRole('button', { name: /^Reprendre .+, 15 min restantes$/ });
    await row.scrollIntoViewIfNeeded();
    await phone.screenshot('home-continue');
    await row.tap();
    // The bound is a minute below the stopping point: a resume that steps back a little passes, a
    // start from zero does not.
    await expect.poll(async () => (await videoOf(page)).seconds).toBeGreaterThan(14 * 60);
    await app.evaluate(({ player }) => player.stop());
  });

  test('the banner blames Ivro for a full account only while Ivro streams from it', async () => {
    const { page } = phone;
    const [source] = (await readDatabase(phone, 'SELECT id FROM sources')) as { id: string }[];
    const app = await appOf(page);
    // Replaces the notice by one about the given source, then refreshes so that the page asks for
    // it again. The wording stays the same between both calls; only the source's id differs, so it
    // alone decides whom the banner blames.
    const warnOf = (sourceId = '') =>
      app.evaluate(({ services, refresh }, id) => {
        const text = '« Salon » : toutes les connexions sont utilisées.';
        services.sourceHealth.homeNotice = async () => ({
          sourceId: id,
          severity: 'warn',
          kind: 'connections',
          text,
        });
        refresh();
      }, sourceId);

    await playChannel(page, 'TF1');
    await waitUntilPlaying(page);
    // Leaves the player's screen while the channel goes on playing, as the last line needs a
    // stream that is still there to be stopped.
    await page.keyboard.press('Escape');
    await warnOf('another-source');
    await page.getByText(/^Une autre application ou un autre appareil/).waitFor();

    await warnOf(source?.id);
    await page.getByText('C’est la lecture en cours dans Ivro.').scrollIntoViewIfNeeded();
    await phone.screenshot('home-banner');
    await button(page, 'Arrêter l’autre lecture').tap();
    await button(page, 'Masquer ce message').waitFor({ state: 'detached' });
    expect(await app.evaluate(({ player }) => player.getState().status)).toBe('idle');
  });

  test('a feed read with the adult lock open leaves the page as the lock closes', async () => {
    const { page } = phone;
    const app = await appOf(page);
    await app.evaluate(async ({ services: { adult, home } }) => {
      // The true feed is fetched before the method is replaced, as the replacement answers with a
      // copy of it. While the lock is closed, the replacement gives a promise that never settles:
      // the unlocked page must then go because the lock closed, and not because a newer feed took
      // its place.
      const feed = await home.home();
      home.home = () =>
        adult.isUnlocked()
          ? Promise.resolve({ ...feed, modules: [], resumeChannel: null })
          : new Promise(() => {});
      await adult.setPin('1234');
      await adult.unlock('1234');
    });
    const unlockedPage = heading(page, 'Rien à proposer pour l’instant');
    await unlockedPage.waitFor();
    await app.evaluate(({ services }) => services.adult.lock());
    await unlockedPage.waitFor({ state: 'detached' });
  });

  test('a first load that fails says so under the greeting, and can be tried again', async () => {
    const { page } = phone;
    await phone.goto('/live');
    // The method is replaced while the app is on another page, so that the home page has no
    // earlier feed to fall back on when it opens.
    await (await appOf(page)).evaluate(({ services: { home } }) => {
      home.home = () => Promise.reject(new Error('Unreadable'));
    });
    await tab(page, 'Accueil').tap();
    await heading(page, 'L’accueil n’a pas pu se charger').waitFor();
    // Deleting the replacement uncovers the service's own method again. The click happens in the
    // same call, so the retry is the first load to reach the restored method.
    await button(page, 'Réessayer').evaluate(
      (retry: HTMLElement, { services }) => {
        Reflect.deleteProperty(services.home, 'home');
        retry.click();
      },
      await appOf(page),
    );
    await heading(page, 'Récemment ajoutés').waitFor();
  });

  test('without films, without a guide and offline, the page is shorter and has no empty block', async () => {
    // With the guide answering 404, the programmes deleted below can't be fetched again. The
    // channels are kept, so that one block still has something to show.
    phone.world.provider.misbehave('guide', '404');
    await changeDatabase(
      phone,
      "DELETE FROM entries WHERE kind <> 'live'; DELETE FROM movies; DELETE FROM series; DELETE FROM programs",
    );
    const { page } = phone;
    await heading(page, 'Services').waitFor();
    await page.context().setOffline(true);
    await page.getByText('Pas de connexion Internet', { exact: true }).waitFor();
    await (await appOf(page)).evaluate(({ refresh }) => refresh());
    await phone.settle();
    await phone.screenshot('home-bare');

    await group(page, 'À l’antenne pour vous').getByRole('button').first().waitFor();
    const titles = await headings(page);
    // Comparing the filtered headings with an empty list makes a failure print the headings that
    // should have gone.
    expect(titles.filter((title) => /Tendances|film|Ce soir|Récemment|Continuer/i.test(title))).toEqual([]);
    expect(await page.getByRole('tablist', { name: 'Titres à la une' }).count()).toBe(0);
  });
});

test('with a team, a city and a cloud service, the blocks keep their order, and a wish and a mood find titles', async () => {
  const phone = await openSample({ hasCloud: true, browser: STILL });
  onTestFinished(() => phone.close());
  const { page } = phone;
  const { game, goToMinute } = await startMatchDay(phone, []);
  await followTeam(phone, game.home.guideName);
  await phone.goto('/evenements');
  await field(page, 'Chercher ma ville').fill('ly');
  await button(page, 'Lyon, Rhône').click();
  await page.getByText(/^Lyon\s· 50 km/).waitFor();
  await goToMinute(10);
  await phone.goto('/');

  // Listed from top to bottom as the page must show them; the comparison of heights below depends
  // on this order.
  const blocks = [
    group(page, 'Soirée match'),
    page.getByRole('tablist', { name: 'Titres à la une' }),
    ...['Tendances', 'À la une', 'Vos envies', 'Scores en direct', 'Récemment ajoutés'].map((name) =>
      heading(page, name),
    ),
    page.getByRole('link', { name: 'Tous les évènements' }),
  ];
  for (const block of blocks) await block.waitFor();
  await phone.settle();
  const tops = await Promise.all(blocks.map(topOf));
  // `toSorted` gives a copy. Sorting in place would reorder `tops` itself, and the comparison
  // would then hold for any order. Tops of 100, 700 and 400 differ from their sorted copy 100, 400
  // and 700, and fail.
  expect(tops).toEqual(tops.toSorted((a, b) => a - b));
  await phone.screenshot('home-match-evening');
  await group(page, 'Vos envies').scrollIntoViewIfNeeded();
  await group(page, 'Vos envies')
    .getByRole('button', { name: /^Regarder sur / })
    .first()
    .waitFor();
  await phone.screenshot('home-envies');

  await page.getByRole('button', { name: /^Dites ce que vous voulez voir\./ }).tap();
  await button(page, 'Activer').tap();
  await button(page, 'Un film pour toute la famille ce soir').tap();
  const picks = picksOf(page);
  await picks.first().waitFor();
  const wished = await labelsOf(picks);
  // Equal lengths mean that each pick is a title of the library, and none was made up.
  expect(await titlesOf(page, wished)).toHaveLength(wished.length);
  await phone.screenshot('home-wish');
  await button(page, 'Fermer').last().tap();
  // The next sheet opens only after this one has left: with two dialogs on the page, the locator
  // for “the” dialog would be ambiguous and throw.
  await sheet(page).waitFor({ state: 'detached' });

  await page.getByRole('button', { name: /^Quoi regarder ce soir \?/ }).tap();
  await sheet(page)
    .getByRole('button', { name: /^Grand film/ })
    .tap();
  await page.getByText(/^Choisi par l’assistant d’Ivro/).waitFor();
  expect(await titlesOf(page, await labelsOf(picks))).toHaveLength(3);
  await phone.screenshot('home-mood');
  // A long press must lead to the film's own page.
  await picks.first().click(LONG_PRESS);
  await page.waitForURL(/\/movie\//);
  expect(phone.errors).toEqual([]);
});

test('right after the app was opened again, a wish finds titles by their meaning', async () => {
  const phone = await openSample({ hasCloud: true, provider: { entries: 300 } });
  onTestFinished(() => phone.close());
  // Both steps are awaited, so the index is finished before the restart and what the wish finds
  // afterwards must have been kept across it.
  await (await appOf(phone.page)).evaluate(async ({ services: { cloudAi, cloudSearch } }) => {
    await cloudAi.setEnabled(true);
    await cloudSearch.index();
  });

  await phone.restart();
  // The page is taken from the phone after the restart, not before, so that it is the one now
  // open.
  const { page } = phone;
  await page.getByRole('button', { name: /^Dites ce que vous voulez voir\./ }).tap();
  await button(page, 'Quelque chose de léger après une longue journée').tap();
  await picksOf(page).first().waitFor();
  // Only comedies are listed for the match. The wish doesn't name that genre, so three matches
  // show that it was understood and not merely searched for word by word.
  expect(await titlesOf(page, await labelsOf(picksOf(page)), 'Comédie')).toHaveLength(3);
  expect(phone.errors).toEqual([]);
});
