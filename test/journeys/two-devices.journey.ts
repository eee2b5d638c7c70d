/*
 * Drives two simulated phones through moving a user's setup from one to the other: first by an
 * encrypted-style backup file, then by pairing them for sync. The first phone starts from a sample
 * with a source, the second goes through onboarding with a playlist of its own, and both use the
 * same cloud endpoint. The tests share both phones and must run in order: the last one needs the
 * pairing made by the one before it. Text is matched in French, as the app shows it.
 */
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { RELAY_PATH } from '@/platform/relay/protocol';
import { openPhone, openSample, type Phone, type SamplePhone } from './support';
import { appOf } from './support/app-context';
import { button, field, openTab } from './support/locators';
import { goToSourceForm, submitLink } from './support/onboarding';
import { readDatabase } from './support/read-database';
import { type ExpectToast, watchToasts } from './support/toasts';

const PASSPHRASE = 'marée haute à Ouessant';
/**
 * Holds one channel whose name is not TF1, so the TF1 that plays after the restore can only come
 * from the restored source.
 */
const OWN_PLAYLIST =
  '#EXTM3U\n#EXTINF:-1 group-title="FR | Info",FR | Télé Quartier\nhttp://127.0.0.1:9/quartier.ts\n';
const HALF_OF_FILM_SECONDS = 900;
const PATIENT = { timeout: 120_000 };

let first: SamplePhone;
let second: Phone;
let toastOnFirst: ExpectToast;
let toastOnSecond: ExpectToast;

// Gets twice the patient timeout, 240 seconds, because two apps start here and one of them goes
// through onboarding. The toast watchers come last, once both pages are past their first screens.
beforeAll(async () => {
  first = await openSample({ path: '/settings', hasCloud: true });
  const { leads, cloud, provider } = first.world;
  second = await openPhone({ leads, cloud: cloud.endpoint });
  await goToSourceForm(second.page);
  await submitLink(second.page, provider.serve('/quartier.m3u', OWN_PLAYLIST));
  await button(second.page, 'Découvrir Ivro').click();
  await second.page.getByRole('tab', { name: 'Accueil', selected: true }).waitFor();
  toastOnFirst = await watchToasts(first.page);
  toastOnSecond = await watchToasts(second.page);
}, 2 * PATIENT.timeout);
// The optional calls matter when the setup fails before a phone is assigned: the phone that did
// open is still closed.
afterAll(() => Promise.all([first?.close(), second?.close()]));
// Emptying both lists with splice keeps an error from being reported again by the next test.
afterEach(() => expect([...first.errors.splice(0), ...second.errors.splice(0)]).toEqual([]));

/**
 * The exact option counts for plain strings only; Playwright ignores it for a regular expression,
 * which is why those carry their own anchors.
 */
const shown = (page: Page, text: string | RegExp) => page.getByText(text, { exact: true }).waitFor();
const digitsOn = (page: Page) => page.getByLabel(/^Code de vérification \d{4}$/).innerText();
/**
 * The checked state is part of the locator, so waiting for the opposite state after a click proves
 * that the switch has moved.
 */
const matchNight = (page: Page, checked: boolean) =>
  page.getByRole('switch', { name: 'Soirée match', checked });
/**
 * A page without a video counts as being at 0 seconds, so the wait goes on until one exists and
 * has moved beyond the given time.
 */
const playsPast = (page: Page, seconds: number) =>
  page.waitForFunction((wanted) => (document.querySelector('video')?.currentTime ?? 0) > wanted, seconds);

test('a backup made on one device is read, restored and played on another', async () => {
  // Turned off here so that the second phone, which must show it off after the restore, proves
  // that the setting travelled in the file.
  await matchNight(first.page, true).click();
  await matchNight(first.page, false).waitFor();
  await (await appOf(first.page)).evaluate(async ({ services }) => {
    await services.interests.add({ kind: 'team', label: 'PSG', notify: true });
    await services.personalAlerts.setSettings({ episodes: true, envies: false });
  });
  await button(first.page, 'Exporter ma configuration').click();
  await field(first.page, 'Phrase de passe').fill(PASSPHRASE);
  await field(first.page, 'Confirmer la phrase de passe').fill(PASSPHRASE);
  await first.screenshot('devices-export');
  // The wait for the download is set up before the click, or a quick download could start with
  // nobody listening.
  const [download] = await Promise.all([
    first.page.waitForEvent('download'),
    button(first.page, 'Exporter').click(),
  ]);
  const file = join(first.profile, download.suggestedFilename());
  await download.saveAs(file);
  await toastOnFirst('Configuration exportée');

  const { page } = second;
  await second.goto('/settings');
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    button(page, 'Importer une configuration').click(),
  ]);
  await chooser.setFiles(file);
  // A wrong passphrase comes first, to show that the same form then accepts the right one without
  // choosing the file again.
  await field(page, 'Phrase de passe').fill('marée basse');
  await button(page, 'Lire le fichier').click();
  await shown(page, /^Phrase de passe incorrecte/);
  await field(page, 'Phrase de passe').fill(PASSPHRASE);
  await button(page, 'Lire le fichier').click();
  await shown(page, '1 source, 0 favori, 0 élément d’historique');
  await second.screenshot('devices-preview');
  await button(page, 'Restaurer').click();
  await toastOnSecond('Configuration restaurée. Synchronisation des sources…');
  await matchNight(page, false).waitFor();
  await page.getByRole('switch', { name: 'Nouveaux épisodes', checked: true }).waitFor();
  await page.getByRole('alertdialog', { name: 'Être alerté au coup d’envoi' }).waitFor();
  await second.screenshot('devices-alerts');
  await button(page, 'Plus tard').click();

  await button(page, 'Sources et guide TV').click();
  await page
    .getByRole('group', { name: 'Compte de test, Active' })
    .getByText('Synchronisée à l’instant')
    .waitFor(PATIENT);
  // Two active sources: the second phone's own playlist and the restored account. A restore that
  // replaced the existing source would give 1.
  expect(await page.getByRole('group', { name: /, Active$/ }).count()).toBe(2);
  await openTab(page, 'Direct');
  await page
    .getByRole('button', { name: /^TF1, / })
    .first()
    .click();
  await playsPast(page, 0);
});

test('a sync code that no device uses is refused, and stays in its field', async () => {
  const { page } = second;
  await second.goto('/settings');
  await page.getByRole('switch', { name: 'Synchroniser mes appareils' }).click();
  await page.getByText('J’ai déjà un code', { exact: true }).click();
  const code = field(page, 'Code ou phrase de synchronisation');
  // Well formed but unknown, so the refusal concerns the code's use and not its shape.
  await code.fill('ABCD-EFGH-JKMN-PQRS-TUVW-XYZ2');
  await button(page, 'Rejoindre').click();
  await shown(page, /^Aucun appareil n’utilise ce code/);
  expect(await code.inputValue()).toBe('ABCD-EFGH-JKMN-PQRS-TUVW-XYZ2');
  await button(page, 'Annuler').click();
});

test('paired by code, both show the same digits, and a film half seen on one resumes on the other', async () => {
  const { page } = first;
  await page.getByRole('switch', { name: 'Synchroniser mes appareils' }).click();
  await first.screenshot('devices-setup');
  await button(page, 'Activer').click();
  await shown(page, 'Synchronisé à l’instant');
  // The stray spaces are deliberate: the other phone must later show this name as "Téléphone de
  // Léa", trimmed and with single spaces.
  await field(page, 'Nom de cet appareil').fill('  Téléphone   de Léa ');
  const held = Promise.withResolvers<void>();
  // Holds each relay request until the promise is resolved, then aborts it. The page thus stays in
  // "Synchronisation…" long enough to be seen, and then goes offline. The route must be in place
  // before the click that starts the request.
  await page.route(`**${RELAY_PATH}`, (route) => held.promise.then(() => route.abort()));
  await button(page, 'Code d’appairage').click();
  await page.getByLabel(/^Code \w{4}-/).waitFor();
  await shown(page, 'Synchronisation…');
  held.resolve();
  await shown(page, /^Hors connexion/);
  await first.screenshot('devices-joined');
  // Waits for handlers still running, so that no late abort hits the pairing that follows.
  await page.unrouteAll({ behavior: 'wait' });
  await button(page, 'Ajouter un appareil').click();
  await shown(page, /^Valable \d:\d\d$/);
  const code = await page
    .getByRole('dialog')
    .getByLabel(/^Code /)
    .innerText();
  await first.screenshot('devices-offer');

  await second.goto('/settings');
  await button(second.page, 'Scanner le QR code').click();
  // Typed in lower case to show that the field accepts a code whatever its case.
  await field(second.page, 'Code affiché sous le QR code').fill(code.toLowerCase());
  await button(second.page, 'Continuer').click();
  await button(second.page, 'Associer').click();
  expect(await digitsOn(second.page)).toBe(await digitsOn(page));
  await first.screenshot('devices-request');
  await button(page, 'Associer').click();
  await toastOnFirst('Android est associé');
  await toastOnSecond('Appareil associé. Synchronisation…');

  // The id read on the first phone later opens the same page on the second, so both must give this
  // film the same id.
  const [film] = await readDatabase(first, "SELECT id FROM movies WHERE title = 'Angle aveugle'");
  const filmPage = `/movie/${encodeURIComponent(Object.values(film ?? {}).join())}`;
  await first.goto(filmPage);
  await page
    .getByRole('button', { name: /^(Lire|Regarder|Lecture)/ })
    .first()
    .click();
  await playsPast(page, 0);
  await page
    .locator('video')
    .evaluate((video: HTMLVideoElement, at) => (video.currentTime = at), HALF_OF_FILM_SECONDS);
  // Being past 901 seconds after a jump to 900 shows that playback went on from there, not just
  // that the position was set.
  await playsPast(page, HALF_OF_FILM_SECONDS + 1);
  await page.keyboard.press('Escape');
  await button(page, 'Fermer la lecture').click();

  // Each attempt asks for a sync and then looks in the second phone's own database, every 2
  // seconds, until exactly one progress row has arrived.
  await expect
    .poll(
      async () => {
        await button(second.page, 'Synchroniser maintenant').click();
        return readDatabase(second, 'SELECT 1 FROM playback_progress');
      },
      { ...PATIENT, interval: 2000 },
    )
    .toHaveLength(1);
  await shown(second.page, 'Aussi sur : Téléphone de Léa');
  await second.goto(filmPage);
  await second.page
    .getByRole('button', { name: /^Reprendre/ })
    .first()
    .waitFor();
});

test('a spent or malformed pairing link is refused, and erasing the space switches the sync off', async () => {
  const { page } = second;
  await second.goto('/sync?code=abc');
  await shown(page, 'Lien d’appairage invalide');
  // This one has a valid shape, unlike "abc", so the page gets as far as warning that the phone
  // would leave its present space. The refusal comes only after confirming.
  await second.goto('/sync?code=ABCDEFGHJKMNPQRSTUVWXYZ2');
  await shown(page, /^Android est déjà synchronisé\. .* il quittera la sienne\./);
  await second.screenshot('devices-leaving');
  await button(page, 'Associer').click();
  await shown(page, /^Ce code n’est plus valable/);
  await second.screenshot('devices-spent');
  // Cancelling leaves the phone in its space, which the erasing below needs.
  await button(page, 'Annuler').click();

  await button(page, 'Supprimer mes données synchronisées').click();
  await button(page, 'Supprimer').click();
  await toastOnSecond('Données synchronisées supprimées. La synchronisation est désactivée ici.');
  await button(page, 'Scanner le QR code').waitFor();
});
