/*
 * Follows one phone's list of envies through additions, an alert, a removal with its undo, and the
 * part behind the PIN. The app's own services are reached through its context and replaced in the
 * page, to hold back one addition or to make chosen writes fail. The steps build on each other:
 * the four envies added first are the list that the undo must bring back in the same order.
 */
import { expect, onTestFinished, test } from 'vitest';
import { openSample } from './support';
import { appOf } from './support/app-context';
import { button, field, heading } from './support/locators';

const UNDO_MS = 6000;

test('a first club asks once about alerts, a removal is undone in place, and adult envies wait for the PIN', async () => {
  const phone = await openSample({ path: '/envies' });
  onTestFinished(() => phone.close());
  const { page } = phone;
  const box = field(page, 'Ajouter une envie');
  const question = page.getByRole('alertdialog');
  // The capital in "Club" or "Mot-clé" tells a followed envie from an offer such as "Ajouter PSG,
  // club", which ends in lower case.
  const chips = page.getByRole('button', { name: /^[^,]+, (Club|Mot-clé)$/ });
  const followed = () => chips.evaluateAll((all) => all.map((chip) => chip.ariaLabel));

  await box.fill('psg');
  await page.getByRole('button', { name: 'Ajouter PSG, club' }).click();
  await question.getByRole('button', { name: 'Plus tard' }).click();
  // The field empties once the addition is done, which makes it the signal to go on.
  await expect.poll(() => box.inputValue()).toBe('');

  // What is typed while an addition is being stored outlives it.
  const app = await appOf(page);
  // Additions now wait for a promise whose resolve function is handed back to the test. Once it is
  // resolved, later additions pass straight through, so the original needn't be put back.
  const release = await app.evaluateHandle(({ services: { interests } }) => {
    const { promise, resolve } = Promise.withResolvers<void>();
    const add = interests.add.bind(interests);
    interests.add = (request) => promise.then(() => add(request));
    return resolve;
  });
  await button(page, 'Real Madrid').click();
  await box.fill('volcans');
  await release.evaluate((resolve) => resolve());
  await button(page, 'Real Madrid, Club').waitFor();
  // This offer is made for the text in the field, so it proves that "volcans" outlived the end of
  // the other addition.
  await page.getByRole('button', { name: 'Ajouter volcans, mot-clé' }).click();
  await expect.poll(() => box.inputValue()).toBe('');

  // An envie that was stored is a success, whatever becomes of the offer of an alert.
  await app.evaluate(({ services: { store } }) => {
    const update = store.kv.update.bind(store.kv);
    // The refusal is limited to the one key that remembers the question. Other writes still reach
    // the store, or the envie itself would fail.
    store.kv.update = (key, change) =>
      key === 'interests.alertsAsked' ? Promise.reject(new Error('Unwritable')) : update(key, change);
  });
  await box.fill('Barcelone');
  await box.press('Enter');
  await expect.poll(() => box.inputValue()).toBe('');
  await page.getByText('4 envies suivies, Ivro les cherche pour vous.').waitFor();
  expect(await question.count()).toBe(0);
  const all = ['PSG, Club', 'Real Madrid, Club', 'volcans, Mot-clé', 'Barcelone, Club'];
  expect(await followed()).toEqual(all);

  await page.context().grantPermissions(['notifications']);
  await button(page, 'PSG, Club').click();
  await page.getByRole('switch', { name: 'M’alerter au coup d’envoi : PSG' }).click();
  await page.getByRole('switch', { name: /^Alerte activée pour PSG/, checked: true }).waitFor();
  await phone.screenshot('envies-sheet');
  // The undo bar is kept from leaving by itself, which it could do first on a busy machine.
  await page.evaluate((heldMs) => {
    const { setTimeout } = window;
    Object.assign(window, {
      setTimeout: (task: () => void, delayMs?: number) =>
        delayMs === heldMs ? 0 : setTimeout(task, delayMs),
    });
  }, UNDO_MS);
  await button(page, 'Retirer cette envie').click();
  await page.getByText('Envie retirée : PSG').waitFor();
  await expect.poll(followed).toEqual(all.slice(1));
  await phone.screenshot('envies-undo');
  // An undo that can't be stored can be tried again.
  await app.evaluate(({ services: { interests } }) => {
    const { restore } = interests;
    interests.restore = () => {
      // Puts the real function back before failing, so the first undo is refused and the second
      // goes through.
      interests.restore = restore;
      return Promise.reject(new Error('Unwritable'));
    };
  });
  await button(page, 'Annuler').click();
  await page.getByText('Impossible de modifier cette envie pour l’instant.').waitFor();
  await button(page, 'Annuler').click();
  // PSG must be first again, not added at the end, and selected as it was.
  await expect.poll(followed).toEqual(all);
  await page.getByRole('button', { name: 'PSG, Club', pressed: true }).waitFor();

  await button(page, 'Débloquer pour voir les envies adultes').click();
  await field(page, 'Nouveau code').fill('1234');
  await field(page, 'Confirmer le code').fill('1234');
  await button(page, 'Définir et ouvrir').click();
  await heading(page, 'Envies +18').waitFor();
  await button(page, 'Sensuel').click();
  // A suggestion and a followed envie can share this name; the one without an icon is taken.
  await page.getByRole('button', { name: 'Sensuel' }).and(page.locator(':not(:has(svg))')).click();
  await button(page, 'Retirer cette envie').click();
  await page.getByText('Envie retirée : Sensuel').waitFor();
  // The undo bar would still name the envie, as its timer was dropped, so locking has to remove
  // that mention too.
  await app.evaluate(({ services }) => services.adult.lock());
  await expect.poll(() => page.getByText('Sensuel').count()).toBe(0);
  expect(phone.errors).toEqual([]);
});
