/*
 * Checks the routes into the app other than its own menus: tapped notifications and a link that
 * carries a spoken channel name. One sample phone serves all the tests, each loading its own start
 * page. The notification tests make alerts ring at once, tap them in a caught notification shade,
 * then read the player's state from the running app to see what was loaded and how it is
 * presented.
 */
import { newsFeed, worldAlert } from '@test/support/feed-items';
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { openSample, type SamplePhone } from './support';
import { appOf } from './support/app-context';
import { button, heading, openTab } from './support/locators';
import { catchNotifications } from './support/notifications';
import { recordTexts } from './support/onboarding';
import { playChannel, waitUntilPlaying } from './support/player';
import { openInApp } from './support/tour';

let phone: SamplePhone;

beforeAll(async () => {
  phone = await openSample({ path: '/movies', hasCloud: true });
});
afterAll(() => phone?.close());
// Taking the errors out of the list ties each one to the test that just ended.
afterEach(() => expect(phone.errors.splice(0)).toEqual([]));

/** On the browser host, the page's own timer rings a notification: here each is due at once. */
async function ringWithoutWaiting() {
  // The shade is caught before anything can be scheduled. The changed schedule function lives in
  // the running page, so tests call this after their goto.
  const shade = await catchNotifications(phone.page);
  const app = await appOf(phone.page);
  await app.evaluate(({ platform: { adapters } }) => {
    const port = adapters.notifications;
    if (!port) throw new Error('No notification port');
    const { schedule } = port;
    port.schedule = (notice) => schedule({ ...notice, at: 0 });
  });
  return { app, shade };
}

/** The title that is loaded and how it shows, as "TF1 full". */
async function inPlayer(): Promise<string> {
  const app = await appOf(phone.page);
  // With nothing loaded the title reads "undefined", which no expected text matches, so a poll
  // simply goes on.
  return app.evaluate(({ player }) => `${player.getState().item?.title} ${player.getState().presentation}`);
}

const expectInPlayer = (wanted: string) => expect.poll(inPlayer).toBe(wanted);

test('a programme alert, tapped, closes the open sheet and plays its channel', async () => {
  const { page } = phone;
  await phone.goto('/settings');
  const { app, shade } = await ringWithoutWaiting();
  await app.evaluate(async ({ services }) => {
    await services.interests.add({ kind: 'keyword', label: 'journal', notify: true });
    // Reconciling after the interest is added is what schedules the alert; with its time set to 0
    // it rings right away.
    await services.alerts.reconcile();
  });
  await button(page, 'Raccourcis').click();
  const sheet = page.getByRole('dialog', { name: 'Raccourcis' });
  await sheet.waitFor();

  const body = await shade.tap('Coup d’envoi');
  // The pattern is greedy and strips all up to the last " · ", along with a following "sur ". A
  // body such as "Journal · sur TF1" leaves "TF1", so the expected text is "TF1 full".
  await expectInPlayer(`${body.replace(/^.* · (sur )?/, '')} full`);
  await sheet.waitFor({ state: 'detached' });
});

test.each([
  ['/salon', /^Mode salon/],
  ['/annee', /^Votre année Ivro/],
])('tapped over %s, an alert leaves it, as it hides the mini player', async (path, name) => {
  const { page } = phone;
  await phone.goto('/settings');
  const { app, shade } = await ringWithoutWaiting();
  await playChannel(page, 'TF1');
  // The mini presentation is set before the covering page opens. The alert must change the channel
  // but keep that presentation, hence "France 2 mini" at the end.
  await app.evaluate(({ player }) => player.setPresentation('mini'));
  await openInApp(page, path);
  const cover = page.getByRole('dialog', { name });
  await cover.waitFor();

  await app.evaluate(async ({ services: { library }, platform: { adapters } }) => {
    const [found] = await library.search('France 2');
    const target = { channelId: found?.channel.id ?? '', key: '' };
    await adapters.notifications?.schedule({ id: 'alert', at: 0, title: 'Ce soir', body: '', target });
  });
  await shade.tap('Ce soir');
  await expectInPlayer('France 2 mini');
  await cover.waitFor({ state: 'detached' });
});

test('a news alert opens the news in front of the player, and is unread until the inbox lists it', async () => {
  const { page, world } = phone;
  const at = Date.now();
  const feed = { ...newsFeed([], [worldAlert('seisme', { at })]), generatedAt: at };
  // Set before the page loads, so that whatever the app fetches from the news address is this one
  // alert. Its time is now, which keeps it recent.
  world.cloud.misbehave('/v1/news', { json: feed });
  await phone.goto('/movies');
  const { app, shade } = await ringWithoutWaiting();
  await playChannel(page, 'TF1');
  await app.evaluate(async ({ services: { news, newsAlerts } }) => {
    await news.refresh({ isByUser: true });
    // Spreads the current settings so that only the mode changes, and polls afterwards so that the
    // new mode applies.
    await newsAlerts.setSettings({ ...(await newsAlerts.settings()), mode: 'breaking' });
    await newsAlerts.poll();
  });

  await shade.tap('Alerte monde · Séisme');
  await heading(page, 'Actus').waitFor();
  await expectInPlayer('TF1 mini');

  await openTab(page, 'Films');
  // Tapping the notification did not mark the alert as read: the count still says one. Opening the
  // inbox does.
  await button(page, 'Notifications, 1 nouvelle').click();
  await page.getByRole('button', { name: /^Alerte monde · Séisme\. Tonga\. / }).click();
  await page.waitForURL('**/actus');
  await openTab(page, 'Films');
  await button(page, 'Notifications').waitFor();
});

test('a spoken name plays its channel, and an unknown one opens the search', async () => {
  const { page } = phone;
  await phone.goto(`/ouvrir?chaine=${encodeURIComponent('mets france 2')}`);
  await waitUntilPlaying(page);
  await page.waitForURL('**/live');
  // "mets france 2" must be reduced to the channel's name, whatever its case.
  expect(await inPlayer()).toBe('France 2 full');

  await phone.goto('/ouvrir?chaine=Zorglub');
  // Recorded while the app starts, since the toast of a new badge may replace this one at once.
  const toasts = await recordTexts(page, '[role=alert]');
  await expect
    .poll(toasts)
    .toContain('Aucune chaîne ne s’appelle «\u202FZorglub\u202F»\u00A0: voici la recherche.');
  await expect.poll(() => page.getByRole('searchbox').inputValue()).toBe('Zorglub');
});
