/*
 * Takes a phone with a cloud from choosing a city to an event's reminders and its calendar file.
 * The cloud's answer for events is set by the test, first as a failure and then as a list of 300,
 * and the page's clock is set to a known Wednesday so that the headings by date are predictable. A
 * single test runs it all, each step starting where the last one left the phone.
 */
import { readFile } from 'node:fs/promises';
import { pictureUrl } from '@test/stand-ins/cloud/web/pictures';
import { nearbyEvent } from '@test/support/feed-items';
import { expect, onTestFinished, test } from 'vitest';
import { DAY_MS } from '@/core/base';
import { openSample } from './support';
import { button, field, heading } from './support/locators';
import { watchToasts } from './support/toasts';

const WEDNESDAY_NOON = Date.parse('2031-06-04T12:00:00+02:00');
const VENUE = { name: 'Halle des Quais', city: 'Lyon', lat: 45.76, lng: 4.84 };

function concert(title: string, inDays: number) {
  const event = nearbyEvent(title, {
    title,
    venue: VENUE,
    image: pictureUrl('concert', title),
    priceFrom: 12.5,
  });
  // Fractions of a day set the hour: 1.3 days after Wednesday noon is Thursday at 19:12, and 3.3
  // days is Saturday at 19:12, both in the offset given above.
  return { ...event, startsAt: new Date(WEDNESDAY_NOON + inDays * DAY_MS).toISOString() };
}

test('a city brings its events by date; one gets its reminders and goes to the calendar', async () => {
  const phone = await openSample({
    hasCloud: true,
    size: { width: 412, height: 1500 },
    browser: { permissions: ['notifications'] },
  });
  onTestFinished(() => phone.close());
  const { page, world } = phone;
  // With the three events below these make the 300 that the page announces, all 40 days away or
  // more and so under "Plus tard".
  const later = Array.from({ length: 297 }, (_, index) => concert(`Tournée ${index}`, 40 + index));
  const events = [
    concert('Jeudi jazz', 1.3),
    concert('Samedi rock', 3.3),
    concert('Fête du fleuve', 20),
    ...later,
  ];
  // Set before a city is chosen, so that the first request for events is the one that fails.
  world.cloud.misbehave('/v1/events', '500');
  await page.clock.setSystemTime(WEDNESDAY_NOON);
  await phone.goto('/evenements');

  await field(page, 'Chercher ma ville').fill('ly');
  await button(page, 'Lyon, Rhône').click();
  await heading(page, 'Les agendas ne répondent pas').waitFor();
  world.cloud.misbehave('/v1/events', { json: { generatedAt: WEDNESDAY_NOON, radiusKm: 50, events } });
  await button(page, 'Réessayer').click();
  await page.getByText('Lyon · 50 km · 300 évènements').waitFor();
  for (const title of ['Cette semaine', 'Ce week-end', 'Ce mois-ci', 'Plus tard'])
    await heading(page, title).waitFor();
  // Of 300 events fewer than 20 cards may be in the document: the list mounts those around the
  // screen, even on this tall one.
  expect(await page.getByRole('button', { name: /^Concert, / }).count()).toBeLessThan(20);

  await button(page, 'Changer de ville').click();
  await field(page, 'Chercher ma ville').waitFor();
  await page.keyboard.press('Escape');
  await button(page, 'Concerts').click();
  const card = page.getByRole('button', { name: /^Concert, Samedi rock, Samedi · / });
  // A double tap opens one page.
  await card.evaluate((element: HTMLElement) => {
    element.click();
    element.click();
  });
  await page.getByText('dès 12,50 €').waitFor();
  // The watch starts before the press, since a toast could come and go before a later look.
  const toast = await watchToasts(page);
  await button(page, 'M’alerter').click();
  await toast('Ivro vous préviendra la veille et 2 h avant.');

  // The wait is set up before the click, or a quick download could be over before anyone listens.
  const download = page.waitForEvent('download');
  await button(page, 'Ajouter au calendrier').click();
  expect((await download).suggestedFilename()).toBe('ivro-evenement.ics');
  expect(await readFile(await (await download).path(), 'utf8')).toContain('SUMMARY:Samedi rock');

  await button(page, 'Près de chez vous').click();
  // The filter chosen before the event was opened must still be on.
  await page.getByRole('button', { name: 'Concerts', pressed: true }).waitFor();
  await card.click();
  await button(page, 'Alerte programmée').click();
  await button(page, 'M’alerter').waitFor();

  // An address that matches no event gets a page of its own, with a way back to the list.
  await phone.goto('/evenements/inconnu');
  await heading(page, 'Cet évènement n’est plus listé').waitFor();
  await button(page, 'Près de chez vous').click();
  await heading(page, 'Cette semaine').waitFor();
  expect(phone.errors).toEqual([]);
});
