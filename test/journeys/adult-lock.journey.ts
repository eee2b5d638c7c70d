/*
 * Checks what stays on screen when the adult lock closes while the user is in the middle of
 * something. One sample phone serves all the tests, so each starts by going back to the settings
 * and unlocking, as the test before it has left the lock closed. The tests reach the app's own
 * services inside the page to prepare data and to close the lock. What is ordinary must survive
 * that, and an adult film's page must not.
 */
import type { Locator } from 'playwright-core';
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, test } from 'vitest';
import { MINUTE_MS } from '@/core/base';
import { openSample, type SamplePhone } from './support';
import { appOf } from './support/app-context';
import { PIN } from './support/lived-in';
import { button, heading } from './support/locators';
import { openInApp } from './support/tour';

let phone: SamplePhone;

beforeAll(async () => {
  phone = await openSample({ hasCloud: true, path: '/settings' });
  const app = await appOf(phone.page);
  // The function runs inside the page and can't see this module's constants, so the PIN is passed
  // in as an argument.
  await app.evaluate(async ({ services }, pin) => {
    await services.adult.setPin(pin);
    await services.interests.add({ kind: 'team', label: 'PSG' });
  }, PIN);
});
beforeEach(async () => {
  await phone.goto('/settings');
  const app = await appOf(phone.page);
  await app.evaluate(({ services }, pin) => services.adult.unlock(pin), PIN);
});
afterEach(() => expect(phone.errors).toEqual([]));
// The phone is still unset if opening it failed, and closing must not hide that error behind
// another.
afterAll(() => phone?.close());

describe('when the adult lock closes by itself', () => {
  test('an article opened from home stays open, though a section above it goes', async () => {
    const { page } = phone;
    const app = await appOf(page);
    await app.evaluate(async ({ services: { news, vod } }, minuteMs) => {
      // An adult film left at 12 of 30 minutes gives home a section to resume, which has to go
      // once the lock closes.
      const [film] = await vod.list('movie', { adult: true });
      await vod.saveProgress('movie', film?.id ?? '', 12 * minuteMs, 30 * minuteMs);
      // Home doesn't wait for news that come late, as on a busy machine.
      await news.latest();
    }, MINUTE_MS);
    await openInApp(page, '/');
    // The section must be there before the article opens, or nothing above the article would
    // vanish.
    await page
      .getByRole('button', { name: /^Reprendre/ })
      .first()
      .waitFor();
    await page
      .getByRole('link', { name: /, (il y a|à l’instant|hier)/ })
      .first()
      .click();
    await expectToOutliveLock(page.getByRole('dialog', { name: /^Article d/ }));
  });

  test.each([
    ['/movies', 'Filtres', 'Voir les titres'],
    ['/envies', 'PSG, Club', 'Retirer cette envie'],
  ])('on %s, the sheet "%s" stays open', async (path, opener, action) => {
    const { page } = phone;
    await openInApp(page, path);
    await button(page, opener).click();
    await expectToOutliveLock(button(page, action));
  });

  test('an ordinary series keeps its season', async () => {
    const { page } = phone;
    const app = await appOf(page);
    const [series] = await app.evaluate(({ services }) => services.vod.list('series', { query: 'Dormants' }));
    await openInApp(page, `/serie/${encodeURIComponent(series?.id ?? '')}`);
    await page.getByRole('radio', { name: 'Saison 2' }).click();
    // The locator asks for a checked radio, so falling back to another season fails just as a
    // vanished one does.
    await expectToOutliveLock(page.getByRole('radio', { name: 'Saison 2', checked: true }));
  });

  test('an adult film leaves its page before any reload', async () => {
    const { page } = phone;
    const app = await appOf(page);
    const [film] = await app.evaluate(({ services }) => services.vod.list('movie', { adult: true }));
    await openInApp(page, `/movie/${encodeURIComponent(film?.id ?? '')}`);
    const title = heading(page, film?.title ?? '');
    await title.waitFor();
    await app.evaluate(({ services: { adult, vod } }) => {
      // From here on, loading a film never ends. The title can then disappear only through the
      // lock itself, not through a reload that finds nothing.
      vod.movie = () => new Promise(() => {});
      adult.lock();
    });
    await title.waitFor({ state: 'detached' });
  });
});

/**
 * Settles once so that the element is fully open before the lock closes, and once more so that the
 * app has had time to react. The last check looks just once and doesn't wait, so an element that
 * has gone isn't given time to come back.
 */
async function expectToOutliveLock(element: Locator): Promise<void> {
  await element.waitFor();
  await phone.settle();
  const app = await appOf(phone.page);
  await app.evaluate(({ services }) => services.adult.lock());
  await phone.settle();
  expect(await element.isVisible()).toBe(true);
}
