import { CRESTS_HOST } from '@test/stand-ins/scores';
import { expect, onTestFinished, test } from 'vitest';
import { openSample, SMALLEST } from './support';
import { readDatabase } from './support/read-database';

test('the sample account is offered and imported, and what the page loads by name reaches a stand-in', async () => {
  const phone = await openSample({ hasCloud: true, size: SMALLEST });
  onTestFinished(() => phone.close());
  const { page, world } = phone;
  await page.getByRole('tab', { name: 'Accueil', selected: true }).waitFor();
  await expect
    .poll(() => readDatabase(phone, 'SELECT name, status FROM sources'))
    .toEqual([{ name: 'Compte de test', status: 'ok' }]);

  // Listening starts before the image is requested, or a quick response would be missed.
  const asked = page.waitForResponse(`${world.scores.url}/any.svg`);
  await page.evaluate(
    (address) => new Image().setAttribute('src', address),
    `https://${CRESTS_HOST}/any.svg`,
  );
  await asked;
  expect(phone.errors).toEqual([]);
});
