import { expect, onTestFinished, test } from 'vitest';
import { openSample } from './support';
import { button, field, heading } from './support/onboarding';

test('a first club asks once about alerts, a removal is undone in place, and adult envies wait for the PIN', async () => {
  const phone = await openSample({ path: '/envies' });
  onTestFinished(() => phone.close());
  const { page } = phone;
  const box = field(page, 'Ajouter une envie');
  const question = page.getByRole('alertdialog');
  const chips = page.getByRole('button', { name: /^[^,]+, (Club|Mot-clé)$/ });
  const followed = () => chips.evaluateAll((all) => all.map((chip) => chip.ariaLabel));

  await box.fill('psg');
  await page.getByRole('button', { name: 'Ajouter PSG, club' }).click();
  await question.getByRole('button', { name: 'Plus tard' }).click();
  await expect.poll(() => box.inputValue()).toBe('');
  await button(page, 'Real Madrid').click();
  await button(page, 'Real Madrid, Club').waitFor();
  await box.fill('volcans');
  await box.press('Enter');
  await page.getByText('3 envies suivies, Ivro les cherche pour vous.').waitFor();
  expect(await question.count()).toBe(0);
  const all = ['PSG, Club', 'Real Madrid, Club', 'volcans, Mot-clé'];
  expect(await followed()).toEqual(all);

  await page.context().grantPermissions(['notifications']);
  await button(page, 'PSG, Club').click();
  await page.getByRole('switch', { name: 'M’alerter au coup d’envoi : PSG' }).click();
  await page.getByRole('switch', { name: /^Alerte activée pour PSG/, checked: true }).waitFor();
  await phone.screenshot('envies-sheet');
  await button(page, 'Retirer cette envie').click();
  await page.getByText('Envie retirée : PSG').waitFor();
  await expect.poll(followed).toEqual(all.slice(1));
  await phone.screenshot('envies-undo');
  await button(page, 'Annuler').click();
  await expect.poll(followed).toEqual(all);
  await page.getByRole('button', { name: 'PSG, Club', pressed: true }).waitFor();

  await button(page, 'Débloquer pour voir les envies adultes').click();
  await field(page, 'Nouveau code').fill('1234');
  await field(page, 'Confirmer le code').fill('1234');
  await button(page, 'Définir et ouvrir').click();
  await heading(page, 'Envies +18').waitFor();
  expect(phone.errors).toEqual([]);
});
