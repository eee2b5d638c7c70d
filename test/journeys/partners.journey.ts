/*
 * Opens partner services inside the app and checks what happens to the channel that was playing,
 * then which services are offered for a chosen city. Both tests share one phone, on which the
 * partner's site is answered by a small local page. That page's single word is what shows that the
 * frame has loaded.
 */
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { openSample, type SamplePhone } from './support';
import { button, field } from './support/locators';

let phone: SamplePhone;

beforeAll(async () => {
  phone = await openSample({ path: '/live' });
  await phone.page.route('https://www.netflix.com/**', (route) =>
    route.fulfill({ contentType: 'text/html', body: '<h1>Catalogue</h1>' }),
  );
});
afterAll(() => phone?.close());
afterEach(() => expect(phone.errors.splice(0)).toEqual([]));

/**
 * Searched within the open dialog, so "Sources et réglages" has to be clicked first.
 */
const service = (name: string) =>
  phone.page.getByRole('dialog').getByRole('button', { name: `${name}. Ouvrir dans Ivro` });

test('a service opens over a playing channel, which pauses and then goes on', async () => {
  const { page } = phone;
  // The function runs in the page and cannot see this scope, so the wanted state is handed over as
  // an argument.
  const videoIs = (paused: boolean) =>
    page.waitForFunction((wanted) => {
      const video = document.querySelector('video');
      // A video that has not begun is paused too. Asking for a time above 0 rules it out.
      return video && video.currentTime > 0 && video.paused === wanted;
    }, paused);
  await page
    .getByRole('button', { name: /^TF1, / })
    .first()
    .click();
  await videoIs(false);
  await page.keyboard.press('Escape');

  await button(page, 'Sources et réglages').click();
  await service('Netflix').click();
  const browser = page.getByRole('dialog', { name: 'Netflix dans Ivro' });
  await browser.frameLocator('iframe').getByText('Catalogue').waitFor();
  await videoIs(true);

  await button(page, 'Fermer et revenir à Ivro').click();
  await browser.waitFor({ state: 'detached' });
  await videoIs(false);
});

test('the services follow the city chosen for events', async () => {
  const { page } = phone;
  await phone.goto('/evenements');
  await button(page, 'Sources et réglages').click();
  await service('France.tv').waitFor();
  await page.keyboard.press('Escape');

  await field(page, 'Chercher ma ville').fill('montréal');
  await page.getByRole('button', { name: /^Montréal, / }).click();
  await button(page, 'Sources et réglages').click();
  // Waits for the new city's list first, because count() does not wait and could still read the
  // old one.
  await service('ICI TOU.TV').waitFor();
  expect(await service('France.tv').count()).toBe(0);
});
