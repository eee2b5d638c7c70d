/*
 * Walks through the news pages of the app on one sample phone that the tests share and use in
 * turn. What a test leaves behind is the next one's start: the stored key, the tab that is open
 * and the moved page clock. The first test therefore needs a phone without a key, and the later
 * ones store a refused or a valid one through setKey. Failures of the service are staged with
 * misbehave and ended with behave, around the page load or click that should meet them.
 */
import { newsFeed, story } from '@test/support/feed-items';
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { MINUTE_MS } from '@/core/base';
import { AI_ENDPOINT_SECRET_KEY } from '@/core/device';
import { openSample, PHONE_VIEWPORT, type SamplePhone, TURNED } from './support';
import { button, heading, openTab } from './support/locators';
import { storeSecret } from './support/store-secret';

let phone: SamplePhone;

beforeAll(async () => {
  phone = await openSample({ path: '/actus' });
});
// The phone stays undefined when openSample throws, hence the question mark.
afterAll(() => phone?.close());
// Emptying the list as it is read charges an error to the test that caused it, not to the ones
// after.
afterEach(() => expect(phone.errors.splice(0)).toEqual([]));

/**
 * Stories are told from other links by the age in their name, after a comma. A function, because
 * the phone does not exist yet when this line runs.
 */
const stories = () => phone.page.getByRole('link', { name: /, (il y a|à l’instant|hier)/ });
const quote = (name: string) => phone.page.getByRole('listitem', { name: new RegExp(`^${name}, `) });
const goHome = () => openTab(phone.page, 'Accueil');

/**
 * Keeps the sample's own endpoint and swaps the key alone, then opens the news with that key
 * already stored.
 */
async function setKey(key: string): Promise<void> {
  await storeSecret(
    phone.page,
    AI_ENDPOINT_SECRET_KEY,
    JSON.stringify({ ...phone.world.cloud.endpoint, key }),
  );
  await phone.goto('/actus');
}

test('without a cloud service, the news lead to the settings', async () => {
  await heading(phone.page, 'Actus n’est pas encore réglé').waitFor();
  await button(phone.page, 'Réglages').click();
  await phone.page.waitForURL('**/settings');
});

test('with a refused key, each tab says that the service does not answer', async () => {
  const { page } = phone;
  await setKey('a-key-that-is-refused');
  await page.getByText('Le service d’actualité ne répond pas pour l’instant.').waitFor();
  await button(page, 'Tech').click();
  await page.getByText('Le service d’Ivro ne répond pas pour l’instant.').waitFor();
  await button(page, 'Bourse').click();
  // Tech shows the same sentence as Bourse, so without this wait its message could pass for that
  // of Bourse.
  await heading(page, 'Ma liste').waitFor();
  await page.getByText('Le service d’Ivro ne répond pas pour l’instant.').waitFor();
});

test('"Réessayer" brings news, tech and deals as soon as the service answers again', async () => {
  const { page, world } = phone;
  await setKey(phone.world.cloud.endpoint.key);
  // Each tab is paired with something that appears once its content has come. Locators look
  // nothing up until used, so they can be built before the page is open.
  for (const [tab, content] of [
    ['une', stories()],
    ['tech', heading(page, 'Lancements et annonces')],
    ['bons-plans', button(page, 'Voir l’offre')],
  ] as const) {
    world.cloud.misbehave('/v1/news', '500');
    await phone.goto(`/actus?tab=${tab}`);
    await button(page, 'Réessayer').waitFor();
    // The service must recover before the tap, or the retry would meet the 500 again.
    world.cloud.behave();
    await button(page, 'Réessayer').tap();
    await content.first().waitFor();
  }
});

test('a story opens in the reader, and the list keeps its place under it and when the phone is turned', async () => {
  const { page } = phone;
  await setKey(phone.world.cloud.endpoint.key);
  // An image has a natural width of 0 until it has loaded, so this shows that the picture really
  // arrived.
  const picture = stories().locator('img').first();
  await expect
    .poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth))
    .toBeGreaterThan(0);

  // The wheel turns whatever lies under the mouse, so the mouse goes over the list first.
  await page.mouse.move(200, 500);
  await page.mouse.wheel(0, 700);
  // The wheel call does not wait for the scrolling to end. A heading that began at y 60 ends at
  // -640 after 700 pixels.
  await expect.poll(async () => (await heading(page, 'Actus').boundingBox())?.y).toBeLessThan(-600);
  // A card rises under the pointer.
  await page.mouse.move(0, 0);
  await phone.settle();
  // The first point may fall in the gap between two cards, so a second one, 40 pixels lower, is
  // tried.
  const label = await page.evaluate(
    () =>
      document.elementFromPoint(200, 400)?.closest('[role=link]')?.ariaLabel ??
      document.elementFromPoint(200, 440)?.closest('[role=link]')?.ariaLabel,
  );
  // A name given as a string also matches a part of the full name, so the start of the label is
  // enough.
  const card = page.getByRole('link', { name: label?.slice(0, 30) });
  const place = await card.boundingBox();
  await card.tap();
  const reader = page.getByRole('dialog', { name: /^Article d.+ dans Ivro$/ });
  expect(label).toContain(await reader.frameLocator('iframe').locator('h1').innerText());

  await page.keyboard.press('Escape');
  await reader.waitFor({ state: 'detached' });
  expect(await card.boundingBox()).toEqual(place);

  // Held sideways, two stories share a row. The first on screen stays there, or the next if little is left of it.
  const places = () =>
    stories().evaluateAll((links) =>
      links
        .map((link) => ({ label: link.ariaLabel, ...link.getBoundingClientRect().toJSON() }))
        .sort((one, other) => one.y - other.y),
    );
  // The first two stories that still show at least their lower edge, from top to bottom.
  const first = (await places()).filter(({ bottom }) => bottom > 0).slice(0, 2);
  await page.setViewportSize(TURNED);
  await phone.settle();
  // A story counts as in sight if its top is on screen with at least 100 pixels of height below
  // it. One of the two noted before must be among these.
  const inSight = (await places()).filter(({ y }) => y >= 0 && y < TURNED.height - 100);
  expect(first.map(({ label }) => label)).toContainEqual(expect.toBeOneOf(inSight.map(({ label }) => label)));
  // The phone is shared, so the next tests need it upright again.
  await page.setViewportSize(PHONE_VIEWPORT);
});

test('markets draw their curves, and one added while the service hangs shows at once and stays', async () => {
  const { page, world } = phone;
  await phone.goto('/actus?tab=bourse');
  // The curve starts at the left edge, x = 0, and goes on with at least one line.
  expect(await quote('CAC 40').locator('path').getAttribute('d')).toMatch(/^M0,[\d.]+ L/);
  await button(page, 'Modifier').click();
  world.cloud.misbehave('/v1/markets', 'hang');
  // Sets the page's date two minutes ahead without firing its timers.
  await page.clock.setSystemTime(Date.now() + 2 * MINUTE_MS);
  await button(page, 'Tesla').click();
  // Less than the time after which the request is given up.
  await page.getByText('Ajouter (8/12)').waitFor({ timeout: 10_000 });
  world.cloud.behave();
  await page.clock.setSystemTime(Date.now());
  // Opened afresh with the service back, the list must still hold what was added while it hung.
  await phone.goto('/actus?tab=bourse');
  await quote('Tesla').waitFor();
});

test('home follows the markets switch at once, and its links work every time', async () => {
  const { page } = phone;
  const pill = page.getByRole('button', { name: /^CAC 40 .+, ouvrir la Bourse$/ });

  // Begins on the Bourse tab, where the previous test ended.
  await button(page, 'Modifier').click();
  await page.getByRole('switch', { name: 'Marchés sur l’accueil' }).click();
  for (const _visit of [1, 2]) {
    // Leaves Bourse, so that "Ma liste" can only come back through the link on the home page.
    await button(page, 'Monde').click();
    await goHome();
    await pill.click();
    await heading(page, 'Ma liste').waitFor();
    // The page's clock was moved, and lets the timer that clears the link run late.
    await page.waitForURL(/\/actus$/);
  }
  await button(page, 'Modifier').click();
  // Matches the switch only while it is on, which proves that the first click took effect. This
  // click turns it off.
  await page.getByRole('switch', { name: 'Marchés sur l’accueil', checked: true }).click();
  await goHome();
  // Home must be drawn first, or the pill would count as gone merely because nothing is there yet.
  await heading(page, 'Tech du jour').waitFor();
  await pill.waitFor({ state: 'detached' });
});

test('a long feed is drawn lazily, also two stories under one key, and stays when the service stops answering', async () => {
  const { page, world } = phone;
  const at = Date.now();
  const many = Array.from({ length: 120 }, (_, index) => story(String(index), { at, updatedAt: at }));
  // Goes in second place with the key of the first but another title, which makes 121 stories and
  // lets both be looked for by name.
  many.splice(1, 0, story('0', { title: 'Même clé', at, updatedAt: at }));
  world.cloud.misbehave('/v1/news', { json: { ...newsFeed(many), generatedAt: at } });
  await phone.goto('/actus');
  await page.getByRole('link', { name: /^Titre 0,/ }).waitFor();
  await page.getByRole('link', { name: /^Même clé,/ }).waitFor();
  // Far fewer links than the 121 stories may exist in the page.
  expect(await stories().count()).toBeLessThan(30);

  world.cloud.misbehave('/v1/news', 'cut');
  await page.clock.setSystemTime(Date.now() + 2 * MINUTE_MS);
  await button(page, 'Actualiser les actus').click();
  await page.getByText(/^Hors ligne\s· dernière mise à jour/).waitFor();
  // The story from the earlier answer must remain beside the offline notice.
  await page.getByRole('link', { name: /^Titre 0,/ }).waitFor();
});
