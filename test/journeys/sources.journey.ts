import { Content } from '@test/stand-ins';
import type { Locator } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { failureSentence } from '@/features/sources/failure-sentence';
import { openSample, type SamplePhone } from './support';
import { appOf } from './support/app-context';
import { button, field, group, heading } from './support/locators';
import { recordTexts } from './support/onboarding';
import { type ExpectToast, watchToasts } from './support/toasts';

const PLAYLIST =
  '#EXTM3U\n#EXTINF:-1 group-title="FR | Info",FR | Télé Quartier\nhttp://127.0.0.1:9/quartier.ts\n';

let phone: SamplePhone;
let toast: ExpectToast;

beforeAll(async () => {
  phone = await openSample({ path: '/sources' });
  toast = await watchToasts(phone.page);
});
// `phone` is still undefined if `openSample` failed; the `?.` keeps that first error from being
// followed by a second one here.
afterAll(() => phone?.close());
// `splice(0)` empties the list as it reads it, so the errors of one test are not counted against
// the next.
afterEach(() => expect(phone.errors.splice(0)).toEqual([]));

const card = (name: string) => group(phone.page, name);
const sheet = () => phone.page.getByRole('dialog');
/**
 * The card must be in the state its name gives: after a failed refresh, "Voisins, Active" no
 * longer matches and "Voisins, Inaccessible" does.
 */
const press = (cardName: string, name: string) =>
  card(cardName).getByRole('button', { name, exact: true }).click();

/**
 * The card's button and the one that confirms in the dialog have the same name, so each is looked
 * up within its own container. Waiting for the card to go lets the caller act on the list right
 * after.
 */
async function remove(source: Locator): Promise<void> {
  await source.getByRole('button', { name: 'Supprimer' }).click();
  await sheet().getByRole('button', { name: 'Supprimer' }).click();
  await toast('Source supprimée');
  await source.waitFor({ state: 'detached' });
}

/**
 * Needs the add sheet to be open or opening already, and leaves the toast to the caller. The sheet
 * starts on "Compte", and the switch to "Lien" waits for that starting choice.
 */
async function addLink(name: string, address: string): Promise<void> {
  await sheet()
    .getByRole('radio', { name: /^Compte/, checked: true })
    .waitFor();
  await sheet().getByRole('radio', { name: /^Lien/ }).click();
  await field(phone.page, 'Nom (facultatif)').fill(name);
  await field(phone.page, 'Adresse de la playlist').fill(address);
  await button(phone.page, 'Ajouter').click();
  await sheet().waitFor({ state: 'detached' });
}

test('a second source is added, moved up, edited, refreshed and removed', async () => {
  const { page, world } = phone;
  await card('Compte de test, Active').getByText('Compte actif').waitFor();
  // `count()` reads once without waiting, so the card has to be there first; on a page not yet
  // drawn, zero would prove nothing.
  expect(await page.getByText(/^Priorité/).count()).toBe(0);

  await button(page, 'Ajouter une source').click();
  await addLink('Quartier', world.provider.serve('/quartier.m3u', PLAYLIST));
  await toast('Source ajoutée');
  await card('Quartier, Active').getByText('Priorité 2').waitFor();
  await press('Quartier, Active', 'Afficher l’adresse');
  await page.getByText(/^Lien\s· .*127\.0\.0\.1/).waitFor();

  await button(page, 'Monter Quartier').click();
  await card('Quartier, Active').getByText('Priorité 1').waitFor();
  expect(await button(page, 'Monter Quartier').isDisabled()).toBe(true);

  await press('Quartier, Active', 'Modifier');
  await field(page, 'Nom (facultatif)').fill('Voisins');
  await button(page, 'Enregistrer').click();
  await toast('Source modifiée');

  // The fault is set on this playlist's path and holds until `behave()` below, so the second
  // refresh can succeed.
  world.provider.misbehave('/quartier.m3u', '401');
  await press('Voisins, Active', 'Actualiser');
  await page
    .getByRole('alert')
    .filter({ hasText: /^«\sVoisins\s»\s: / })
    .waitFor();
  await card('Voisins, Inaccessible').waitFor();
  await phone.screenshot('sources-failed');
  world.provider.behave();
  await press('Voisins, Inaccessible', 'Actualiser');
  await toast('Source à jour');
  await card('Voisins, Active').getByText('Dernière synchronisation : réussie').waitFor();

  // A refresh that ends leaves the other card busy, and its failure is brought into sight.
  const app = await appOf(page);
  // Each refresh now hangs until the test rejects it. The handle keeps the array of `reject`
  // functions in the page, since functions can't be sent out of it.
  const refusals = await app.evaluateHandle(({ services: { importer } }) => {
    const pending: ((reason: Error) => void)[] = [];
    importer.resync = () => new Promise((_, reject) => pending.push(reject));
    return pending;
  });
  await press('Voisins, Active', 'Actualiser');
  await press('Compte de test, Active', 'Actualiser');
  await expect.poll(() => refusals.evaluate(({ length }) => length)).toBe(2);
  // The refreshes were pressed in order, so index 0 is "Voisins" and index 1 the test account.
  // Only the second is refused, which leaves "Voisins" synchronising.
  await refusals.evaluate(([, second]) => second?.(new Error('Refused')));
  const banner = page.getByRole('alert').filter({ hasText: /^«\sCompte de test\s»\s: / });
  // `y` counts from the top of the window: a banner scrolled out above it has a negative value,
  // and the poll waits until it has come down into sight.
  await expect.poll(async () => (await banner.boundingBox())?.y).toBeGreaterThan(0);
  await card('Compte de test, Active').waitFor();
  await card('Voisins, Synchronisation…').getByText('Synchronisation en cours').waitFor();

  await phone.goto('/sources');
  // Matches the name with any state, as the refresh of "Voisins" was never settled.
  await remove(page.getByRole('group', { name: /^Voisins, / }));
});

test('a card comes whole, so that its buttons stay under the finger', async () => {
  const { page, world } = phone;
  await phone.goto('/sources?add=1');
  const app = await appOf(page);
  await app.evaluate(({ services: { sourceHealth } }) => {
    // `bind` keeps `this` for the original method, which is called one second late. That widens
    // the gap in which a half-drawn card would show.
    const overview = sourceHealth.overview.bind(sourceHealth);
    sourceHealth.overview = () => new Promise((resolve) => setTimeout(() => resolve(overview()), 1000));
  });
  await addLink('Quartier', world.provider.serve('/quartier.m3u', PLAYLIST));
  const added = card('Quartier, Active');
  await added.waitFor();
  // `isVisible()` doesn't wait, so a priority that came after the card itself would fail here.
  expect(await added.getByText('Priorité 2').isVisible()).toBe(true);
  await remove(added);
});

test('the banner of a failed refresh goes once a source is edited, or removed', async () => {
  const { page, world } = phone;
  const banner = page.getByRole('alert').filter({ hasText: /^«\sQuartier\s»\s: / });
  // Expects the card to be active, and so works a second time only once the edit has brought it
  // back from "Inaccessible".
  const refuse = async (path: `/${string}`) => {
    world.provider.misbehave(path, '401');
    await press('Quartier, Active', 'Actualiser');
    await banner.waitFor();
  };
  await phone.goto('/sources?add=1');
  await addLink('Quartier', world.provider.serve('/quartier.m3u', PLAYLIST));
  await refuse('/quartier.m3u');
  await press('Quartier, Inaccessible', 'Modifier');
  // No fault is set on the new path, so saving makes the source reachable again.
  await field(page, 'Adresse de la playlist').fill(world.provider.serve('/voisins.m3u', PLAYLIST));
  await button(page, 'Enregistrer').click();
  await card('Quartier, Active').waitFor();
  await banner.waitFor({ state: 'detached' });

  await refuse('/voisins.m3u');
  await remove(card('Quartier, Inaccessible'));
  await card('Compte de test, Active').waitFor();
  await banner.waitFor({ state: 'detached' });
  world.provider.behave();
});

test('on a phone that got the files of another one, the account typed again brings the channels back', async () => {
  const { page, world } = phone;
  await phone.goto('/sources');
  const app = await appOf(page);
  // Deletes the secrets but keeps the sources, which is the state of an app whose files were
  // copied without them.
  await app.evaluate(async ({ services: { library, secrets } }) => {
    for (const { secretRef } of await library.sources()) await secrets.delete(secretRef);
  });
  await phone.goto('/sources');
  const source = card('Compte de test, À reconnecter');
  await source.getByText(/^Cet appareil n’a pas les accès/).waitFor();
  expect(await source.getByRole('button', { name: 'Actualiser' }).isDisabled()).toBe(true);
  await phone.screenshot('sources-moved');
  await press('Compte de test, À reconnecter', 'Modifier');
  expect(await field(page, 'Serveur').inputValue()).toBe(world.provider.url);
  await button(page, 'Enregistrer').click();
  await page.getByText('Indiquez votre mot de passe.').waitFor();
  await field(page, 'Identifiant').fill(world.provider.username);
  await field(page, 'Mot de passe').fill(world.provider.password);
  await button(page, 'Enregistrer').click();
  await toast('Source modifiée');
  await card('Compte de test, Active').getByText('Dernière synchronisation : réussie').waitFor();
});

test('an account that gives no channels any more is not said to be up to date', async () => {
  const { page, world } = phone;
  await phone.goto('/sources');
  // Recording starts before the refresh, because a toast that has come and gone can't be found
  // afterwards.
  const texts = await recordTexts(page, '[role=alert]');
  world.provider.misbehave('get_live_streams', 'empty');
  await press('Compte de test, Active', 'Actualiser');
  const source = card('Compte de test, Chaînes indisponibles');
  await source.getByText('Dernière synchronisation : réussie, sans les chaînes').waitFor();
  await phone.settle();
  await phone.screenshot('sources-without-channels');
  expect(await texts()).not.toContain('Source à jour');
  world.provider.behave();
  await press('Compte de test, Chaînes indisponibles', 'Actualiser');
  // The same words do appear once the channels are back, so the check above was looking for the
  // right text.
  await toast('Source à jour');
});

test('an import that fails after its sheet was closed says so', async () => {
  const { page } = phone;
  await phone.goto('/sources');
  const app = await appOf(page);
  const refuse = await app.evaluateHandle(({ services: { importer } }) => {
    const { promise, reject } = Promise.withResolvers<never>();
    importer.addSource = () => promise;
    return reject;
  });
  await button(page, 'Ajouter une source').click();
  await sheet()
    .getByRole('radio', { name: /^Compte/, checked: true })
    .waitFor();
  await button(page, 'Ajouter').click();
  // Escape must come while the import is running, so the busy label is awaited first.
  await button(page, 'Ajout en cours…').waitFor();
  await page.keyboard.press('Escape');
  await sheet().waitFor({ state: 'detached' });
  await refuse.evaluate((reject) => reject(new Error('Refused')));
  await toast(failureSentence('unexpected'));
});

test('a link opens the add sheet and is then forgotten; an empty source says so', async () => {
  const { page, world } = phone;
  // Nothing puts the content back, so a test added after this one would find the provider empty.
  world.provider.content = new Content(0);
  await phone.goto('/sources?add=1');
  await sheet()
    .getByRole('radio', { name: /^Compte/, checked: true })
    .waitFor();
  await button(page, 'Ajouter').click();
  await heading(page, 'Cette playlist ne contient rien').waitFor();
  await expect.poll(() => new URL(page.url()).search).toBe('');
  await button(page, 'Modifier le lien').click();
  await heading(page, 'Modifier la source').waitFor();
});
