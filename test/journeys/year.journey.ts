/*
 * Plays through the yearly review of what was watched, on a sample phone whose database is filled
 * by hand with known totals. The figures chosen for 2024 decide each card's headline, so the tests
 * can name the cards in order, while 2023 has no rows and gives the short version. Movement is
 * checked by tap, swipe and button, and sharing both as a picture and as plain text.
 */
import { readFile } from 'node:fs/promises';
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { HOUR_MS } from '@/core/base';
import { openSample, PHONE_VIEWPORT, type SamplePhone, TURNED } from './support';
import { appOf } from './support/app-context';
import { button, heading } from './support/locators';
import { dragFinger } from './support/player';
import { changeDatabase } from './support/read-database';

type Watched = [dimension: string, key: string, hours: number, plays?: number];

/**
 * Spreads 1 to 7 hours over 42 slots: day 0 at 12 h gives 36 % 7 + 1 = 2. None reaches the 9 hours
 * of slot 5-23, which therefore stays the single peak.
 */
const EVENINGS = [0, 1, 2, 3, 4, 5, 6].flatMap((day) =>
  [12, 18, 19, 20, 21, 22].map((hour): Watched => ['slot', `${day}-${hour}`, ((day * 5 + hour * 3) % 7) + 1]),
);
/**
 * The expected headlines come from here: 96 hours put France 2 first among the channels, 103 make
 * the genre, slot 5-23 reads as Friday around 23 h, and the 14 plays of the match row give the
 * card "14".
 */
const YEAR: Watched[] = [
  ['total', 'all', 412, 638],
  ['channel', 'France 2', 96],
  ['channel', 'Arte', 61],
  ['channel', 'TF1', 38],
  ['channel', 'beIN Sports 1', 22],
  ['channel', 'France 5', 2],
  ['movie', 'Angle aveugle', 6],
  ['series', 'Les Dormants', 31, 36],
  ['genre', 'Documentaire', 103],
  ['match', 'beIN Sports 1', 22, 14],
  ['slot', '5-23', 9],
  ...EVENINGS,
];

let phone: SamplePhone;
beforeAll(async () => {
  phone = await openSample({ hasCloud: true });
  // Values go into the SQL text as they are, so a key must not contain a single quote. Plays
  // default to 1: Arte becomes 61 hours and 1 play. All rows fall in one month, 2024-03.
  const rows = YEAR.map(
    ([dimension, key, hours, plays = 1]) =>
      `('2024-03', '${dimension}', '${key}', '${key}', ${hours * HOUR_MS}, ${plays})`,
  );
  await changeDatabase(phone, `INSERT INTO watch_months VALUES ${rows.join()}`);
  // Else a new badge, and on some days a greeting, would fall on the picture that is compared.
  await (await appOf(phone.page)).evaluate(async ({ services: { rewards } }) => {
    await rewards.greet();
    await rewards.check();
  });
});
afterAll(() => phone?.close());
afterEach(() => expect(phone.errors.splice(0)).toEqual([]));

const progress = (label: string) => phone.page.getByLabel(label, { exact: true }).waitFor();

/** Waits until the card with this headline has come to rest in the window. */
async function expectCard(headline: string): Promise<void> {
  const pageLeft = () =>
    heading(phone.page, headline).evaluate((title) => {
      const page = title.closest('[tabindex="-1"]');
      // Without a matching ancestor this is NaN, which never equals 0, so polling goes on. Taking
      // the absolute value before rounding also avoids -0, which toBe tells apart from 0.
      return Math.round(Math.abs(page?.getBoundingClientRect().left ?? Number.NaN));
    });
  await expect.poll(pageLeft, { timeout: 20_000 }).toBe(0);
}

async function swipeLeft(): Promise<void> {
  const { page } = phone;
  // A swipe during the last frames of a slide needs the page to answer at once, which a busy machine can't.
  await phone.settle();
  const width = page.viewportSize()?.width ?? 0;
  // From 90% to 10% of the width: on a page 400 wide, from x = 360 to x = 40.
  const lift = await dragFinger(page, { x: width * 0.9, y: 200 }, { x: width * 0.1, y: 200 });
  await lift();
}

/** The colours of a picture between the two bars, on a coarse grid. */
function colorsOf(picture: Buffer): Promise<number[]> {
  return phone.page.evaluate(async (base64) => {
    const bytes = Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));
    const options = { resizeWidth: 8, resizeHeight: 10, resizeQuality: 'high' } as const;
    const canvas = new OffscreenCanvas(8, 10).getContext('2d');
    canvas?.drawImage(await createImageBitmap(new Blob([bytes]), options), 0, 0);
    // The picture is shrunk to 8 by 10 and only rows 1 to 7 are read. This leaves out the top row
    // and the two lowest, where the bars are, and gives 8 × 7 × 4 = 224 values.
    return [...(canvas?.getImageData(0, 1, 8, 7).data ?? [])];
  }, picture.toString('base64'));
}

test('a year tells its cards by tap and swipe, upright and turned, and shares the last as a picture', async () => {
  const { page } = phone;
  await phone.goto('/annee?annee=2024');
  await page.getByText('devant Ivro, en 638 lectures.').waitFor();
  await phone.settle();
  // A tap on the left goes back, and nothing comes before the first card, so only the second tap
  // moves on, to France 2.
  await page.touchscreen.tap(40, 300);
  await page.touchscreen.tap(300, 300);
  await expectCard('France 2');
  await swipeLeft();
  await expectCard('Angle aveugle');
  await progress('Carte 3 sur 7');

  await page.setViewportSize(TURNED);
  // The same card must still be at rest after the turn, although its width has changed.
  await expectCard('Angle aveugle');
  await swipeLeft();
  await expectCard('Documentaire');
  await page.touchscreen.tap(100, 200);
  await expectCard('Angle aveugle');
  await page.setViewportSize(PHONE_VIEWPORT);
  for (const headline of ['Documentaire', 'Rendez-vous le vendredi vers 23 h', '14', 'Le Supporter']) {
    await button(page, 'Carte suivante').click();
    await expectCard(headline);
  }

  await phone.settle();
  const onScreen = await colorsOf(await page.screenshot());
  const [download] = await Promise.all([page.waitForEvent('download'), button(page, 'Partager').click()]);
  const shared = await colorsOf(await readFile(await download.path()));
  // Compares the coarse grids value by value, on a scale of 0 to 255. A small difference is
  // allowed because the two pictures are rendered separately.
  expect(Math.max(...shared.map((value, at) => Math.abs(value - (onScreen[at] ?? 0))))).toBeLessThan(12);

  await button(page, 'Revoir').click();
  await expectCard('2024');
});

test('an empty year has two cards; without a picture its text is shared, and a refusal is told', async () => {
  const { page } = phone;
  await phone.goto('/annee?annee=2023');
  await page.getByText('devant Ivro. L’aventure ne fait que commencer.').waitFor();
  await button(page, 'Carte suivante').click();
  await progress('Carte 2 sur 2');
  await expectCard('Le Curieux');

  // Making the canvas throw forces the text version, and the rejected share must bring up the
  // note. Both changes last as long as the page is not reloaded.
  await page.evaluate(() => {
    HTMLCanvasElement.prototype.toDataURL = () => {
      throw new Error('No picture');
    };
    navigator.share = () => Promise.reject(new Error('Refused'));
  });
  await button(page, 'Partager').click();
  const note = page.getByText('Le partage n’a pas pu s’ouvrir.');
  await note.waitFor();

  await page.evaluate(() => {
    // Only sharing is repaired; the canvas still throws, so what arrives here is the text. The
    // note must also go away once sharing works.
    navigator.share = async (shared) => sessionStorage.setItem('shared', shared?.text ?? '');
  });
  await button(page, 'Partager').click();
  await note.waitFor({ state: 'detached' });
  expect(await page.evaluate(() => sessionStorage.getItem('shared'))).toMatch(
    /^Mon année Ivro 2023 commence/,
  );

  await button(page, 'Fermer').click();
  await page.waitForURL('**/library');
});
