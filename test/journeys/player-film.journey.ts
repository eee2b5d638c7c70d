/*
 * Plays films and episodes on one shared phone and checks scrubbing, gestures, tracks, the next
 * episode and the sleep timer. Playback is started by calling the app's own services inside the
 * page, and is then steered by touch and judged by the state of the video element. Positions are
 * worked out from the 1800 seconds that each file lasts, whatever length is announced. Tests set
 * the screen size they need, because the previous one may have left another.
 */
import type { Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { openSample, PHONE_VIEWPORT, type SamplePhone, TURNED } from './support';
import { appOf } from './support/app-context';
import { button } from './support/locators';
import { dragFinger, menuLine, pickControl, tapControl, videoOf, waitUntilPlaying } from './support/player';

/** Whatever length a film or an episode announces, its file lasts this long. */
const FILE_SECONDS = 1800;

let phone: SamplePhone;
let page: Page;

beforeAll(async () => {
  phone = await openSample();
  page = phone.page;
});
afterEach(() => expect(phone.errors.splice(0)).toEqual([]));
afterAll(() => phone.close());

const seconds = async () => (await videoOf(page)).seconds;
const scrubBar = () => page.getByRole('slider', { name: 'Position dans la vidéo' });

/** Plays the version that has two languages. */
async function playFilm(): Promise<void> {
  // Runs in the page, on the app's own services. The request is narrowed to its .mkv versions
  // before it is played.
  await (await appOf(page)).evaluate(async ({ services: { vod }, playRequest }) => {
    const [film] = (await vod.search('Angle aveugle')).movies;
    const request = await vod.movieRequest(film?.id ?? '');
    const variants = request?.variants.filter(({ locator }) => locator.endsWith('.mkv')) ?? [];
    await playRequest(request && { ...request, variants });
  });
  await waitUntilPlaying(page);
}

/**
 * Takes a share of the bar from 0 to 1 and seeks there: 0.975 of 1800 seconds is 1755, 45 before
 * the end.
 */
async function tapScrubBar(share: number): Promise<void> {
  // A first tap at its start brings the bar on screen, to be measured.
  await tapControl(page, scrubBar(), { x: 1, y: 11 });
  const { width } = (await scrubBar().boundingBox()) ?? expect.unreachable();
  await tapControl(page, scrubBar(), { x: width * share, y: 11 });
}

test('a film is scrubbed, closed, and opened again at the same place', async () => {
  await playFilm();
  // Paused, the position stands still, so the comparisons below can be tight.
  await tapControl(page, 'Pause');
  const { x, y, width } = (await scrubBar().boundingBox()) ?? expect.unreachable();
  // Holds the finger down at the middle of the bar, 60 pixels above it, until lift is called.
  const lift = await dragFinger(page, { x: x + 5, y: y + 11 }, { x: x + width / 2, y: y - 60 });
  // Half of 1800 seconds is 15:00, and a finger a little short of it reads 14:something.
  await scrubBar()
    .getByText(/^1[45]:/)
    .waitFor();
  // While the finger is down, just the label moves. The film itself must still be near its start.
  expect(await seconds()).toBeLessThan(60);
  await phone.screenshot('player-scrub');
  await lift();
  // A precision of -1 accepts less than 5 seconds of difference, so 896 passes for 900.
  await expect.poll(seconds).toBeCloseTo(FILE_SECONDS / 2, -1);

  // Drags across the picture instead of the bar. The 200 pixels to the right are worth between 60
  // and 119 seconds.
  const liftAgain = await dragFinger(page, { x: 60, y: 300 }, { x: 260, y: 300 });
  await page.getByText(/^\+01:\d\d$/).waitFor();
  await liftAgain();
  await expect.poll(seconds).toBeGreaterThan(FILE_SECONDS / 2 + 60);
  const scrubbedTo = await seconds();
  await scrubBar().press('ArrowLeft');
  // One press of the arrow goes back 10 seconds, here to within half a second.
  await expect.poll(seconds).toBeCloseTo(scrubbedTo - 10, 0);
  const leftAt = await seconds();

  await tapControl(page, 'Réduire (Échap)');
  await page.getByText('en pause').waitFor();
  await phone.screenshot('player-mini-film');
  await button(page, 'Fermer la lecture').tap();
  // Once closed, the video element is still in the page, but with no source and one pixel wide.
  await expect.poll(() => videoOf(page)).toMatchObject({ hasSource: false, width: 1 });
  await playFilm();
  // The film was not told where to start, so it must have remembered. The margin leaves room for
  // what has played since.
  expect(await seconds()).toBeCloseTo(leftAt, -1);
});

test('a double tap skips ten seconds, and a long press doubles the speed while it lasts', async () => {
  await page.setViewportSize(TURNED);
  await playFilm();
  const before = await seconds();
  // Both in one turn: on a busy machine, two real taps may fall too far apart.
  await button(page, 'Afficher les commandes').evaluate((stage) => {
    // At 200 pixels from the left, the double tap falls on the side that goes back.
    const tap = () => stage.dispatchEvent(new MouseEvent('click', { bubbles: true, clientX: 200 }));
    tap();
    tap();
  });
  await page.getByText('− 10 s').waitFor();
  expect(await seconds()).toBeLessThan(before);
  // Ten seconds back, with one to spare: from 970, the new position must lie between 959 and 970.
  expect(await seconds()).toBeGreaterThan(before - 11);

  const spot = { x: 450, y: 120 };
  // Starting and ending at the same spot makes this a long press, held until lift is called.
  const lift = await dragFinger(page, spot, spot);
  await expect.poll(() => videoOf(page)).toMatchObject({ rate: 2 });
  await lift();
  await expect.poll(() => videoOf(page)).toMatchObject({ rate: 1 });
});

test('an audio track and subtitles are chosen', async () => {
  await page.setViewportSize(TURNED);
  await playFilm();
  await pickControl(page, 'Langue audio');
  await menuLine(page, /^EN/).waitFor();
  await phone.screenshot('player-audio-turned');
  await menuLine(page, /^EN/).tap();
  const heard = await page.locator('video').evaluate((video) => {
    // TypeScript's own types for the video element have no audioTracks, hence the read by name.
    const tracks: Iterable<{ enabled: boolean; language: string }> = Reflect.get(video, 'audioTracks');
    return [...tracks].filter(({ enabled }) => enabled).map(({ language }) => language);
  });
  // Exactly one track may be on, or two languages would be heard at once.
  expect(heard).toEqual([expect.stringMatching(/^en/)]);

  // Chromium lists no subtitles of the file's own.
  const subtitles = await page
    .locator('video')
    .evaluateHandle((video: HTMLVideoElement) => video.addTextTrack('subtitles', 'Deutsch', 'de'));
  // The handle points at the track just added, so its mode shows what each menu line really does
  // to it.
  for (const [line, mode] of [
    [/^DE/, 'showing'],
    ['Désactivés', 'disabled'],
  ] as const) {
    await pickControl(page, 'Sous-titres');
    await menuLine(page, line).tap();
    await expect.poll(() => subtitles.evaluate((track) => track.mode)).toBe(mode);
  }
});

test('the next episode counts down and starts, and the sleep timer stops it', async () => {
  await page.setViewportSize(PHONE_VIEWPORT);
  await (await appOf(page)).evaluate(async ({ services: { vod }, playVod }) => {
    const [series] = (await vod.search('Les Dormants')).series;
    // A panel lists a series' episodes when its page is first opened.
    await vod.series(series?.id ?? '');
    await playVod(vod.episodeRequest(series?.id ?? '', 1, 1));
  });
  await waitUntilPlaying(page);
  // Lands 45 seconds before the end, where the next episode is already announced.
  await tapScrubBar(0.975);
  await page.getByText(/^S1 É2 — /).waitFor();
  await page.getByText(/^Lancement dans [1-7] s$/).waitFor();
  await phone.screenshot('player-up-next');
  await page.getByText(/^S1\s· É2\s· /).waitFor();
  await waitUntilPlaying(page);

  await pickControl(page, 'Veille');
  await menuLine(page, 'Fin de l’épisode').tap();
  await page.setViewportSize(TURNED);
  // With the end of the episode chosen, the control tells the time this takes: 1800 seconds, or 30
  // minutes.
  await tapControl(page, 'Veille · 30 min. Modifier la veille');
  await phone.screenshot('player-sleep-turned');
  // Matches the line only if it is marked as the current choice. Tapping it again must not undo
  // it.
  await menuLine(page, 'Fin de l’épisode').and(page.locator('[aria-current=true]')).tap();
  // Leaves 1800 × 0.002, or 3.6 seconds, to play.
  await tapScrubBar(0.998);
  await button(page, 'Afficher les commandes').waitFor({ state: 'detached' });
  // No source is left, so the episode ended without starting another.
  expect(await videoOf(page)).toMatchObject({ hasSource: false, width: 1 });
});
