/*
 * Drives the live screens of the sample app in a real page: channel rails, versions of a channel,
 * guide and adult filter. One phone is opened up front and shared by the tests, so what one test
 * leaves in the app, the page or its clock is there for the next. Playback is judged from two
 * sides: the page's video must advance, and the provider's request list shows which stream was
 * asked for. After each test, the errors collected on the phone must be empty.
 */
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { DAY_MS, MINUTE_MS } from '@/core/base';
import { openSample, type SamplePhone } from './support';
import { button, field, group, heading, LONG_PRESS, openTab } from './support/locators';
import { stopPlaying } from './support/player';
import { setVisibility } from './support/visibility';

let phone: SamplePhone;

beforeAll(async () => {
  phone = await openSample();
});
// The phone is undefined if opening it failed, and closing must not add a second error then.
afterAll(() => phone?.close());
// Taking the errors out of the list as they are checked keeps one test's errors from failing the
// next test too.
afterEach(() => expect(phone.errors.splice(0)).toEqual([]));

const radio = (name: string) => phone.page.getByRole('radio', { name, exact: true });
const chip = (name: RegExp, pressed?: boolean) => phone.page.getByRole('button', { name, pressed });
const cards = () => phone.page.getByTestId('live').getByRole('button', { name: /, en ce moment / });
/**
 * The comma ends the channel's name, so a card named "TF1 SD, …" would not match.
 */
const tf1 = () => group(phone.page, 'Généralistes').getByRole('button', { name: /^TF1, / });

/** How far the guide's present stands from its column of channels. */
async function nowFromChannels(): Promise<number> {
  // An element without a box gives NaN, which no comparison accepts, so a poll tries again instead
  // of passing on a made-up position.
  const leftOf = async (testId: string) =>
    (await phone.page.getByTestId(testId).boundingBox())?.x ?? Number.NaN;
  return (await leftOf('guide-now')) - (await leftOf('guide-timeline'));
}

/** The path of the first stream that the provider is asked for after `tap`, once its picture moves. */
async function play(tap: () => Promise<void>): Promise<string> {
  const { requests } = phone.world.provider;
  // Requests made before the tap are cut off by this length, so an earlier stream can't be taken
  // for the new one.
  const before = requests.length;
  await tap();
  // A video left over from an earlier playback could satisfy this at once, which is why callers
  // stop the player before they play again.
  await phone.page.waitForFunction(() => (document.querySelector('video')?.currentTime ?? 0) > 0);
  return requests.slice(before).find((path) => /^\/(live|timeshift)\//.test(path)) ?? '';
}

test('rails show logos, now and next; a tap plays, and a favourite outlives a reload', async () => {
  const { page } = phone;
  await openTab(page, 'Direct');
  await group(phone.page, 'À l’antenne pour vous').waitFor();
  await tf1()
    .getByText(/^Ensuite\s· \d\d:\d\d \S/)
    .waitFor();
  await tf1().locator('img').first().waitFor();
  expect(await play(() => tf1().click())).toMatch(/^\/live\//);
  await stopPlaying(phone.page);

  await chip(/^Favoris/).click();
  await heading(page, 'Aucune chaîne favorite').waitFor();
  await chip(/^Tout$/).click();
  await tf1().click(LONG_PRESS);
  await button(page, 'Ajouter aux favoris').click();
  // The opposite button shows that the app has taken the favourite in before the page is loaded
  // anew.
  await button(page, 'Retirer des favoris').waitFor();

  await phone.goto('/live');
  await tf1().getByTestId('favorite-mark').waitFor();
  await chip(/^Favoris/).click();
  await expect.poll(() => cards().allInnerTexts()).toEqual([expect.stringContaining('TF1')]);
});

test('a version chosen by hand leads the list and plays first', async () => {
  const { page } = phone;
  const versions = page.getByTestId('variant');
  await phone.goto('/live');
  await tf1().click(LONG_PRESS);
  await expect.poll(() => versions.first().innerText()).toMatch(/^FHD\s+recommandée/);

  await versions.filter({ hasText: /^SD/ }).getByRole('button', { name: 'Utiliser cette version' }).click();
  await expect.poll(() => versions.first().innerText()).toMatch(/^SD\s+votre choix/);
  // Checking the sample's name first makes changed sample data fail here, not as a puzzling path
  // below. The slash and the dot then pin the whole id: "/12." is not found in "/112.".
  const standard = phone.world.provider.content.live(2);
  expect(standard.name).toMatch(/TF1 SD$/);
  expect(await play(() => button(page, 'Regarder').click())).toContain(`/${standard.id}.`);
  await stopPlaying(phone.page);

  await button(page, 'Revenir au choix automatique').click();
  await versions.first().getByText('recommandée').waitFor();
  await button(page, 'Détails techniques').click();
  await expect.poll(() => page.getByTestId('explanation').count()).toBe(3);

  await phone.goto('/channel/gone');
  await button(page, 'Voir le direct').click();
  await heading(page, 'Direct').waitFor();
});

test('the guide opens at the present, plays a replay without losing its place, and is remembered', async () => {
  const { page } = phone;
  const rows = page.getByTestId('guide-rows');
  await phone.goto('/live');
  await radio('Guide TV').click();
  await page.getByRole('button', { name: /, en cours sur TF1$/ }).waitFor();
  // The present must stand 120 pixels right of the column's edge, give or take less than 8: 115
  // passes, 130 does not.
  await expect.poll(async () => Math.abs((await nowFromChannels()) - 120)).toBeLessThan(8);

  // The first twenty channels all have an archive, so at any hour one of these has a finished programme.
  await rows.evaluate((list) => list.scrollBy(0, 64 * 13));
  // TF1's row leaves the document once the list has drawn its new position, so the replays looked
  // up next belong to the rows now shown.
  await button(page, 'Fiche de TF1 · versions et stabilité').waitFor({ state: 'detached' });
  await phone.settle();
  // Rows come and go as the list moves, so the block is held by its name.
  const replays = page.getByRole('button', { name: /^Revoir .* en replay sur / });
  const replay = button(page, (await replays.last().getAttribute('aria-label')) ?? '');
  // A trial click scrolls the block into view and checks it without pressing. The real click then
  // has no need to scroll, which would change the place noted on the next line.
  await replay.click({ trial: true });
  const place = await rows.evaluate((list) => list.scrollTop);
  expect(await play(() => replay.click())).toMatch(/^\/timeshift\//);
  await stopPlaying(phone.page);
  await phone.settle();
  expect(await rows.evaluate((list) => list.scrollTop)).toBe(place);

  await page.getByTestId('guide-timeline').evaluate((timeline) => timeline.scrollBy(3000, 0));
  // From about 120, a full scroll of 3000 would put the present near -2880, so below zero proves
  // that it has left the view.
  await expect.poll(nowFromChannels).toBeLessThan(0);
  await button(page, 'Revenir à maintenant').click();
  await expect.poll(async () => Math.abs((await nowFromChannels()) - 120)).toBeLessThan(8);

  // The guide has to come up without being picked again. Going back to the rails afterwards
  // matters because the choice is remembered on the shared phone.
  await phone.goto('/live');
  await page.getByRole('button', { name: /, en cours sur TF1$/ }).waitFor();
  await radio('Découvrir').click();
  await tf1().waitFor();
});

test('the adult chip asks for a code, opens, and closes by itself when its time is over', async () => {
  const { page } = phone;
  // The clock is replaced before the page loads, so the app's timers start on the one that is
  // moved forward below.
  await page.clock.install();
  await phone.goto('/live');
  await chip(/^Adultes$/).click();
  await field(page, 'Nouveau code').fill('2468');
  await field(page, 'Confirmer le code').fill('2468');
  await button(page, 'Définir et ouvrir').click();
  await chip(/^Adultes, 3$/, true).waitFor();
  // Without this, a pressed chip over unchanged rails would pass.
  await group(phone.page, 'Généralistes').waitFor({ state: 'detached' });

  // Nothing is tapped here: the app itself must drop the filter within 16 minutes and go back to
  // the full list.
  await page.clock.fastForward(16 * MINUTE_MS);
  await chip(/^Tout$/, true).waitFor();
  await chip(/^Adultes$/).click();
  await field(page, 'Code').fill('1111');
  await page.keyboard.press('Enter');
  await page.getByText('Code incorrect.').waitFor();
  await field(page, 'Code').fill('2468');
  await page.keyboard.press('Enter');
  await chip(/^Adultes, 3$/, true).waitFor();
});

test('the guide that was left open yesterday shows what is on now', async () => {
  const { page } = phone;
  const current = page.getByRole('button', { name: /, en cours sur TF1$/ });
  await page.clock.install();
  await phone.goto('/live');
  await radio('Guide TV').click();
  await current.waitFor();
  // The page is hidden before the jump and shown after it, so the day passes in the background and
  // the app has to catch up on its return.
  await setVisibility(page, 'hidden');
  await page.clock.fastForward(DAY_MS);
  await setVisibility(page, 'visible');
  await expect.poll(async () => Math.abs((await nowFromChannels()) - 120)).toBeLessThan(8);
  await current.waitFor();
});

test('who comes back after two days sees the guide fill by itself, within a minute', async () => {
  const { page, world } = phone;
  const { content } = world.provider;
  // Binding keeps the object for the original method, and holding it here lets the replacement
  // below call it without calling itself.
  const guide = content.guide.bind(content);
  await page.clock.install();
  await phone.goto('/live');
  await radio('Guide TV').click();
  await setVisibility(page, 'hidden');
  await page.clock.fastForward(2 * DAY_MS);
  // The lead is measured, not assumed to be two days, because earlier tests may have moved the
  // shared page's clock as well. The provider's guide is shifted by the same amount, or its
  // programmes would lie in the page's past.
  const aheadMs = (await page.evaluate(() => Date.now())) - Date.now();
  content.guide = (size, now) => guide(size, now + aheadMs);
  await setVisibility(page, 'visible');
  await page.getByRole('button', { name: /, en cours sur TF1$/ }).waitFor({ timeout: MINUTE_MS });
});
