/*
 * Works through the settings as a user does, and compares what was chosen with what the page shows
 * or the `kv` table holds. One phone serves all the tests, and they build on each other: several
 * start on the page that the test before them left, the ticker test needs the switch that an
 * earlier one turned on, and the diagnostic needs the key that the cloud test saved. A test that
 * must start afresh begins with `phone.goto`.
 */
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { openSample, type SamplePhone } from './support';
import { appOf } from './support/app-context';
import { button, field, heading } from './support/locators';
import { readDatabase } from './support/read-database';
import { watchToasts } from './support/toasts';

/** By label, the state that a new phone starts in. */
const SWITCHES = {
  'Inclure la VO sous-titrée en français': true,
  'Afficher les titres sans langue indiquée': false,
  'Masquer les autres langues': true,
  'Afficher les pronostics sur l’accueil': false,
  'Soirée match': true,
  'Alertes info': false,
  'Heures calmes': false,
  'Marchés sur l’accueil': false,
  'Alertes bons plans': false,
  'Buts de vos matchs': true,
  'Nouveaux épisodes': false,
  'Vos envies arrivées': false,
  'Télécharger seulement en Wi-Fi': true,
  'Supprimer 24 heures après le visionnage': true,
  'Thèmes de saison': true,
  'Bloquer les publicités': true,
  'Retour haptique': true,
};

let phone: SamplePhone;

beforeAll(async () => {
  phone = await openSample({ path: '/live', browser: { permissions: ['notifications'] } });
});
afterAll(() => phone?.close());
// The list is emptied as it is checked, so an error fails the test that caused it and not the next
// ones too.
afterEach(() => expect(phone.errors.splice(0)).toEqual([]));

/**
 * Without `checked` the switch is found in either state. With it, waiting for the locator means
 * waiting for that state.
 */
const toggle = (name: string, checked?: boolean) =>
  phone.page.getByRole('switch', { name, checked, exact: true });
const chosen = (name: string) => phone.page.getByRole('button', { name, pressed: true, exact: true });
const shown = (text: string | RegExp) => phone.page.getByText(text, { exact: true }).waitFor();

/**
 * Goes through the More sheet and not by `phone.goto`, so the page isn't loaded anew and a service
 * replaced inside it stays replaced. The sheet has to be gone before the caller looks for anything
 * by its text.
 */
async function openSettings(): Promise<void> {
  await button(phone.page, 'Sources et réglages').click();
  await phone.page.getByRole('link', { name: 'Réglages' }).click();
  await phone.page.getByRole('dialog').waitFor({ state: 'detached' });
}

async function storedValue(key: string): Promise<unknown> {
  const [row] = await readDatabase(phone, `SELECT value FROM kv WHERE key = '${key}'`);
  // A key that isn't stored yet gives undefined, which lets a poll try again. The row has one
  // column, so joining its values gives just the JSON text.
  return row && JSON.parse(Object.values(row).join());
}

test('two quick taps on languages both count, and English brings its channels into the live list', async () => {
  const { page } = phone;
  const englishChannel = page.getByRole('button', { name: /^BBC News, / });
  await page.getByRole('button', { name: /^Information, / }).click();
  await page
    .getByRole('button', { name: /^LCI, / })
    .first()
    .waitFor();
  // Means something only because a French channel has been waited for: a list that is still
  // loading would hold no English channel either.
  expect(await englishChannel.count()).toBe(0);

  await openSettings();
  // Both clicks happen in one call inside the page, so the second comes before the page has had
  // time to answer the first. If each tap started from the same old list, one language would be
  // lost. French was there already, and the other two follow in the order of the taps.
  await page.evaluate(() => {
    for (const name of ['Deutsch', 'English'])
      document.querySelector<HTMLElement>(`[aria-label="${name}"]`)?.click();
  });
  await expect
    .poll(() => storedValue('preferences'))
    .toMatchObject({ preferredLanguages: ['fr', 'de', 'en'] });
  await button(page, 'Retour').click();
  await englishChannel.first().waitFor();
});

test('every switch and choice holds after a reload', async () => {
  const { page } = phone;
  await phone.goto('/settings');
  for (const [name, wasOn] of Object.entries(SWITCHES)) {
    // Looking for the switch in its listed state also checks that state: one that starts otherwise
    // is not found.
    await toggle(name, wasOn).click();
    await toggle(name, !wasOn).waitFor();
  }
  await page.getByRole('radio', { name: /^Top actus/ }).click();
  await button(page, 'Changer ma région').click();
  await button(page, 'Canada · Québec').click();
  await shown('Choisie par vous');
  await button(page, '32 Go').click();
  await button(page, 'Jamais').click();
  await chosen('Jamais').waitFor();
  // `\s` also matches the no-break spaces that French typography puts before a unit or a colon.
  await page.getByText(/ sur 32\sGo/).waitFor();
  expect(await page.getByText(/^Automatique\s: /).innerText()).not.toMatch(/32\sGo/);

  // The page is left while the field still has the focus.
  await field(page, 'Mots-clés').fill('AirPods,, PS5 ,airpods');
  // The click is sent straight to the tab, as a real one would first take the focus from the
  // field. The keywords must be saved all the same: the empty part is dropped, " PS5 " is trimmed,
  // and "airpods" goes as a repeat of "AirPods", whose spelling is kept.
  await page.getByRole('tab', { name: 'Direct' }).dispatchEvent('click');
  await expect
    .poll(() => storedValue('deal-alerts.settings'))
    .toEqual({ enabled: true, keywords: ['AirPods', 'PS5'] });

  await phone.goto('/settings');
  // The page has been loaded anew, so these states come from storage and not from memory.
  for (const [name, wasOn] of Object.entries(SWITCHES)) await toggle(name, !wasOn).waitFor();
  // It could be clicked at the start of this test. With the switches turned over it is disabled,
  // yet still shows the state it was given.
  expect(await toggle('Inclure la VO sous-titrée en français').isDisabled()).toBe(true);
  await page.getByRole('radio', { name: /^Top actus/, checked: true }).waitFor();
  await Promise.all([shown('Canada · Québec'), chosen('32 Go').waitFor(), chosen('Jamais').waitFor()]);
  expect(await field(page, 'Mots-clés').inputValue()).toBe('AirPods, PS5');
  await button(page, 'Suivre mon appareil').click();
  await shown('Détectée sur cet appareil');
});

test('the settings speak of this phone, and of no other brand’s', async () => {
  const { page } = phone;
  await phone.goto('/settings');
  await button(page, 'Raccourcis').click();
  await shown('Avec Google Assistant (Android)');
  expect(await page.locator('body').innerText()).not.toMatch(/Siri|iPhone|iPad|\bMac\b/);
  await page.keyboard.press('Escape');
});

test('the market ticker, changed on another page, is read again on return', async () => {
  const { page } = phone;
  await button(page, 'Sources et guide TV').click();
  await heading(page, 'Sources').waitFor();
  // The test above left the ticker on, so this is a real change. It is made through the service,
  // behind the back of the settings page, which can only learn of it by reading again.
  await (await appOf(page)).evaluate(({ services }) => services.markets.watchlist.setHomeTicker(false));
  await button(page, 'Retour').click();
  await toggle('Marchés sur l’accueil', false).waitFor();
});

test('no code can be set while the lock cannot be read', async () => {
  const { page } = phone;
  await phone.goto('/sources');
  // Replaced on another page, before the settings ask for the status. The replacement lives in
  // this page only, and the `phone.goto` of the next test ends it.
  await (await appOf(page)).evaluate(({ services }) => {
    services.adult.status = () => Promise.reject(new Error('Unreadable'));
  });
  await openSettings();
  await shown('Le code n’a pas pu être lu · contenus masqués.');
  // Counted once the message is there, as the button could also be missing just because the page
  // is still loading.
  expect(await button(page, 'Définir un code').count()).toBe(0);
});

test('the parental code is set, opens adult content and keeps its delay', async () => {
  const { page } = phone;
  await phone.goto('/settings');
  await button(page, 'Définir un code').click();
  await field(page, 'Nouveau code').fill('1234');
  await field(page, 'Confirmer le code').fill('1234');
  await button(page, 'Enregistrer').click();
  await shown('Code activé · contenus masqués.');
  await button(page, '1 h').click();
  await chosen('1 h').waitFor();

  // Loading the page anew shows that the delay was stored with the code, and that adult content
  // starts out hidden.
  await phone.goto('/settings');
  await chosen('1 h').waitFor();
  await button(page, 'Afficher').click();
  await field(page, 'Code actuel').fill('1234');
  await field(page, 'Code actuel').press('Enter');
  await shown('Visibles pour cette session.');
  await phone.screenshot('settings-adult');
  await button(page, 'Verrouiller').click();
  await shown('Code activé · contenus masqués.');
});

test('the cloud service is entered and tested', async () => {
  const { page } = phone;
  const { baseUrl, key } = phone.world.cloud.endpoint;
  async function save(address: string, accessKey: string): Promise<void> {
    await field(page, 'Adresse du service').fill(address);
    await field(page, 'Clé d’accès').fill(accessKey);
    await button(page, 'Enregistrer').click();
  }
  async function expectTest(outcome: string): Promise<void> {
    // The key field empties once the save has gone through. A test started sooner could still use
    // the settings from before.
    await expect.poll(() => field(page, 'Clé d’accès').inputValue()).toBe('');
    await button(page, 'Tester la connexion').click();
    await shown(outcome);
  }

  await toggle('Recherche et conseils intelligents').click();
  await shown('En attente de l’adresse et de la clé du service');
  // This address is turned down by the form itself, whereas the wrong key below is accepted by the
  // form and refused by the service.
  await save('http://exemple.com', key);
  await shown('Adresse ou clé invalide : l’adresse doit commencer par https://.');
  await save(`${baseUrl}/chemin`, 'fausse');
  await expectTest('La clé est refusée par le service.');
  // Only the base of the address is kept: the "/chemin" that was typed after it is gone.
  expect(await field(page, 'Adresse du service').inputValue()).toBe(baseUrl);
  await save(baseUrl, key);
  // The refused attempt just before has not been counted, so the day still stands at 0 of 20.
  await expectTest('Connexion réussie. 0 requête sur 20 aujourd’hui · 0 lot d’accroches sur 10 aujourd’hui.');
  await phone.screenshot('settings-cloud');
});

test('the diagnostic shows a log without credentials, and the version line has its secret', async () => {
  const { page } = phone;
  await button(page, 'Diagnostic').click();
  await button(page, 'Afficher le journal technique').click();
  // This button shows that the log is open. Before that, the key would be absent from the page in
  // any case.
  await button(page, 'Masquer').waitFor();
  expect(await page.locator('body').innerText()).not.toContain(phone.world.cloud.endpoint.key);
  // Watching starts before the seven clicks, so that a toast which soon goes away is not missed.
  const toast = await watchToasts(page);
  await page.getByLabel(/^Ivro, version /).click({ clickCount: 7 });
  await toast('🌊 Vous avez trouvé le secret d’Ivro !');
  await phone.screenshot('settings-diagnostic');
});
