import { type StandIns, startStandIns } from '@test/stand-ins';
import type { Locator } from 'playwright-core';
import { afterAll, afterEach, beforeAll, describe, expect, test } from 'vitest';
import { openPhone, PHONE_VIEWPORT, type Phone } from './support';
import { damageDatabase } from './support/damage-database';
import { button, heading, link, tab } from './support/locators';
import { readDatabase } from './support/read-database';

let standIns: StandIns;
let phone: Phone;

/**
 * `phone.url` has no slash at its end, so "/live" keeps its own.
 */
const address = () => phone.page.url().slice(phone.url.length);
// The dots of a hero are tabs too, but have no caption.
const selectedTabs = () =>
  phone.page.getByRole('tab', { selected: true }).filter({ hasText: /\S/ }).allTextContents();

/**
 * The address is polled after the heading, as the two needn't change at the same moment. For "/"
 * the title isn't looked at.
 */
async function expectPage(title: string, path: string): Promise<void> {
  // Home is headed by a greeting that changes with the hour and the season.
  await (path === '/'
    ? phone.page.getByTestId('home').getByRole('heading').first()
    : heading(phone.page, title)
  ).waitFor();
  await expect.poll(address).toBe(path);
}

async function openFromMore(label: string): Promise<void> {
  await button(phone.page, 'Sources et réglages').tap();
  await link(phone.page, label).tap();
  // Until the sheet is gone, its rows could be taken for headings or buttons of the page that was
  // opened.
  await heading(phone.page, 'Plus').waitFor({ state: 'detached' });
}

async function expectTitleBelow(banner: Locator): Promise<void> {
  const title = phone.page.getByTestId('home').getByRole('heading', { includeHidden: true }).first();
  // A banner at 0 with a height of 40 and a title at 56 give a gap of 16. If either isn't drawn
  // the gap is NaN, which is never greater than 0, so the poll goes on.
  const gap = async () => {
    const [above, below] = await Promise.all([banner.boundingBox(), title.boundingBox()]);
    return above && below ? below.y - (above.y + above.height) : Number.NaN;
  };
  await expect.poll(gap).toBeGreaterThan(0);
}

async function screenshot(name: string): Promise<void> {
  // Otherwise the picture could show the loading screen in place of the page.
  await phone.page.getByLabel('Chargement d’Ivro').waitFor({ state: 'detached' });
  await phone.screenshot(name);
}

beforeAll(async () => {
  standIns = await startStandIns();
  phone = await openPhone();
  // The first import gets as far as its guide, and stays there.
  standIns.misbehave('guide', 'hang');
  await button(phone.page, 'Commencer').tap();
  await button(phone.page, 'Continuer').tap();
  await phone.page.getByLabel('Nom (facultatif)').fill('Salon');
  await phone.page.getByLabel('Adresse de la playlist').fill(standIns.playlistUrl());
  await button(phone.page, 'Ajouter la source').tap();
  // The tests start from an import that is known to stand still here.
  await phone.page.getByText(/^Ivro range «.*83\s%$/).waitFor();
});
afterAll(() => Promise.all([phone?.close(), standIns.close()]));
afterEach(() => expect(phone.errors.splice(0)).toEqual([]));

test('under the welcome, out of a screen reader’s reach, the shell shows the import or the lost network', async () => {
  const importBanner = phone.page.getByText('Ivro range «\u202FSalon\u202F»… 83 %');
  await importBanner.waitFor();
  await expectTitleBelow(importBanner);
  // Role queries leave out what is hidden from a screen reader, so 0 means that the dock can't be
  // reached while the welcome is up. `getByText` has no such limit and still finds the banners.
  expect(await tab(phone.page, 'Accueil').count()).toBe(0);

  await phone.page.context().setOffline(true);
  const offlineBanner = phone.page.getByText('Pas de connexion Internet', { exact: true });
  await offlineBanner.waitFor();
  await expectTitleBelow(offlineBanner);
  // The two banners never share the screen here: the lost network takes the place of the import,
  // which returns with the connection.
  expect(await importBanner.count()).toBe(0);

  await phone.page.context().setOffline(false);
  await importBanner.waitFor();
});

describe('after a restart in the middle of that import', () => {
  // Being inside the group, this runs only after the test above has seen the import under way.
  beforeAll(() => phone.restart());

  test('the shell opens, and the More sheet points at the source that was cut short', async () => {
    await expectPage('Accueil', '/');
    await screenshot('shell-home');
    await button(phone.page, 'Sources et réglages').tap();
    await link(phone.page, 'Sources').getByText('À vérifier').waitFor();
    await screenshot('shell-more');

    // The sheet would cover the dock that the next test taps.
    await phone.page.keyboard.press('Escape');
    await heading(phone.page, 'Plus').waitFor({ state: 'detached' });
  });

  // Each row gives the tab's name for a screen reader, the shorter caption that is drawn, and its
  // path.
  test.each([
    ['Direct', 'Direct', '/live'],
    ['Films', 'Films', '/movies'],
    ['Séries', 'Séries', '/series'],
    ['Ma bibliothèque', 'Biblio.', '/library'],
    ['Rechercher', 'Chercher', '/search'],
    ['Accueil', 'Accueil', '/'],
  ])('the dock opens %s', async (name, caption, path) => {
    await tab(phone.page, name).tap();
    await expectPage(path === '/search' ? 'Recherche' : name, path);
    expect(await selectedTabs()).toEqual([caption]);
  });

  test('going back and forth between tabs doesn’t pile screens up', async () => {
    for (const name of ['Films', 'Direct', 'Films', 'Direct', 'Films']) {
      await tab(phone.page, name).tap();
      await heading(phone.page, name).waitFor();
    }
    // Hidden headings count too, since a screen left behind by an earlier visit would be out of
    // sight. Three visits to "Films" must leave one.
    expect(
      await phone.page.getByRole('heading', { name: 'Films', exact: true, includeHidden: true }).count(),
    ).toBe(1);
  });

  test('a tab comes back scrolled as it was left', async () => {
    // Below 0 once the heading has been scrolled off the top. A heading that isn't drawn gives 0,
    // so it can't pass for a scrolled one.
    const titleTop = async () => (await heading(phone.page, 'Films').boundingBox())?.y ?? 0;
    // On a screen this low even a short page has something to scroll. The wheel then acts on
    // whatever is under the mouse, hence the move.
    await phone.page.setViewportSize({ width: 915, height: 260 });
    await phone.page.mouse.move(450, 100);
    // The wheel is turned again at each try, as a turn that comes before the page can scroll has
    // no effect.
    await expect.poll(() => phone.page.mouse.wheel(0, 500).then(titleTop)).toBeLessThan(0);

    for (const name of ['Direct', 'Films']) {
      await tab(phone.page, name).tap();
      await heading(phone.page, name).waitFor();
    }
    expect(await titleTop()).toBeLessThan(0);
    await phone.page.setViewportSize(PHONE_VIEWPORT);
  });

  // The last column holds the captions of the selected tabs. Only the history belongs to a page of
  // the dock, so the other rows leave no tab selected.
  test.each([
    ['Actus', 'Actus', '/actus', []],
    ['Pronostics', 'Pronostics', '/pronostics', []],
    ['Sources', 'Sources', '/sources', []],
    ['Historique', 'Ma bibliothèque', '/library?tab=history', ['Biblio.']],
    ['Réglages', 'Réglages', '/settings', []],
  ])('the More sheet opens %s', async (label, title, path, selected) => {
    await openFromMore(label);
    await expectPage(title, path);
    expect(await selectedTabs()).toEqual(selected);
  });

  // A browser follows a focused link on Enter but not on Space, so the second row tests what the
  // app adds.
  test.each([
    ['Enter', 'Réglages'],
    ['Space', 'Actus'],
  ])('%s opens a row of the More sheet', async (key, label) => {
    await button(phone.page, 'Sources et réglages').tap();
    await link(phone.page, label).press(key);
    await heading(phone.page, 'Plus').waitFor({ state: 'detached' });
    await heading(phone.page, label).waitFor();
  });

  test('the next start returns to the last tab worth returning to, unless a link opens the app', async () => {
    await tab(phone.page, 'Séries').tap();
    await expectPage('Séries', '/series');
    // The route must be in the database before the restart, or the next start would have nothing
    // to return to.
    await expect
      .poll(() => readDatabase(phone, "SELECT value ->> 'route' AS route FROM kv WHERE key = 'session'"))
      .toEqual([{ route: '/series' }]);
    await openFromMore('Actus');
    await phone.restart();
    // "Actus" was the page left open, but it isn't a tab of the dock and so didn't replace the
    // stored route.
    await expectPage('Séries', '/series');

    await phone.restart('/live');
    await expectPage('Direct', '/live');
    await openFromMore('Actus');
    await phone.page.goBack();
    await expectPage('Direct', '/live');
  });

  test('"ivro://film/abc" opens the film’s route with its id, and has a way back', async () => {
    // The link arrives as a path of the site, behind its first slash, and the app has to turn it
    // into a route.
    await phone.goto('/ivro://film/abc');
    await expectPage('Ce contenu n’est plus disponible', '/movie/abc');
    expect(await selectedTabs()).toEqual(['Films']);
    await screenshot('shell-film');

    // The link opened the film directly, so "Retour" leads to the list that the film belongs to.
    await button(phone.page, 'Retour').tap();
    await expectPage('Films', '/movies');
  });

  test.each([
    ['/ivro://sync?code=K7M2', 'Mes appareils', '/sync?code=K7M2'],
    ['/ivro://nulle-part', 'Introuvable', '/nulle-part'],
  ])('the link %s opens "%s"', async (typed, title, path) => {
    await phone.goto(typed);
    await expectPage(title, path);
  });

  test('a link to an unknown channel ends in the search for its name', async () => {
    // Capitals in the scheme and in the kind of link make no difference. "%20" becomes a space
    // while "+" stays a plus, as it does in a path, so the search gets "zénith+ zz".
    await phone.goto('/IVRO:Chaîne/zénith+%20zz');
    await heading(phone.page, 'Recherche').waitFor();
    await expect.poll(() => phone.page.getByPlaceholder(/^Chaîne, film/).inputValue()).toBe('zénith+ zz');
  });

  test('the offline banner stays until the network is back, and lets the page be used', async () => {
    await tab(phone.page, 'Direct').tap();
    const banner = phone.page.getByRole('alert').filter({ hasText: 'Pas de connexion' });
    await phone.page.context().setOffline(true);
    await button(phone.page, 'Réessayer').tap();
    // The retry was tapped while still offline, so the banner has to be there yet. `textContent`
    // joins the message and the button's label without a space.
    expect(await banner.textContent()).toBe('Pas de connexion InternetRéessayer');
    await tab(phone.page, 'Films').tap();
    await heading(phone.page, 'Films').waitFor();
    await screenshot('shell-offline');
    await openFromMore('Réglages');
    await heading(phone.page, 'Réglages').waitFor();

    await phone.page.context().setOffline(false);
    await banner.waitFor({ state: 'detached' });
  });

  test('a second tab is told that Ivro is open in the first', async () => {
    // A page of the same context shares the site's storage with the first, which a page of a new
    // context would not.
    const second = await phone.page.context().newPage();
    await second.goto(phone.url);
    await second.getByRole('heading', { name: 'Ivro est ouvert dans un autre onglet' }).waitFor();
    await second.close();
  });

  test('an unreadable database is explained; once it is mended, "Réessayer" opens the app with its library', async () => {
    // The app is left first, so that it isn't using the database while the file is damaged.
    await phone.page.goto('about:blank');
    const mend = await damageDatabase(phone);
    await phone.goto('/live');
    await heading(phone.page, 'Ivro n’a pas pu enregistrer vos données').waitFor();
    // The `s` flag lets the dots run across line breaks between the advice and the technical
    // detail.
    await phone.page.getByText(/Libérez de la place.*Détail technique\s: .*not a database/s).waitFor();
    await screenshot('shell-boot-failure');

    await mend();
    // The page isn't loaded again by the test: the button alone has to open the database and lead
    // on to the address asked for at first.
    await button(phone.page, 'Réessayer').tap();
    await expectPage('Direct', '/live');
  });
});
