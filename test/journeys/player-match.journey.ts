/*
 * Follows a match between two made-up clubs while other things are on screen: another channel, a
 * flash, a partner's page or another tab. The match is planted in the scores and in the guide
 * before the phone opens, and the world clock is then driven by hand to reach its goals. The tests
 * run in order on that one clock: it starts at minute 10, one test goes past the first goal and a
 * later one past the second. What plays is read from the video's width and whether it is paused.
 */
import type { World } from '@test/stand-ins';
import type { Team } from '@test/stand-ins/teams';
import type { Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { HOUR_MS, MINUTE_MS } from '@/core/base';
import { openSample, PHONE_VIEWPORT, type SamplePhone, TURNED } from './support';
import { appOf } from './support/app-context';
import { button, group, openTab } from './support/locators';
import { playChannel, tapControl, videoOf, waitUntilPlaying } from './support/player';
import { driveWorldClock, type WorldClock } from './support/world-clock';

// No other match of the sample has these two.
const HOME = club('Quimper', 'QUI', '14387f');
const AWAY = club('Bayeux', 'BAY', 'c8102e');
/**
 * The channel whose guide is replaced by the match, and to which the banner must lead.
 */
const MATCH_CHANNEL = 'France 3';

let phone: SamplePhone;
let page: Page;
let clock: WorldClock;

beforeAll(async () => {
  phone = await openSample({ hasCloud: true, prepare: televiseMatch });
  page = phone.page;
  clock = await driveWorldClock(phone);
  await phone.goto('/');
});
afterEach(() => expect(phone.errors.splice(0)).toEqual([]));
afterAll(() => phone.close());

/**
 * A function declaration, because HOME and AWAY already call it further up while the module loads.
 */
function club(name: string, abbreviation: string, color: string): Team {
  return { name, shortName: name, guideName: name, abbreviation, color, altColor: 'ffffff' };
}

/** Ten minutes old and goalless; the home side scores in the twentieth and in the fortieth. */
function televiseMatch({ provider: { content }, scores }: World): void {
  const kickOff = Date.now() - 10 * MINUTE_MS;
  scores.schedule.add({
    kickOff,
    home: HOME,
    away: AWAY,
    plays: [20, 40].map((minute) => ({ minute, side: 'home', kind: 'goal', points: 1 })),
  });
  const title = `Football : ${HOME.name} / ${AWAY.name} (Ligue 1)`;
  // Runs from ten minutes ago to an hour and fifty minutes from now, so it is on air when the
  // tests begin.
  const match = { start: kickOff, stop: kickOff + 2 * HOUR_MS, title, category: 'Football', description: '' };
  // Kept before the guide is replaced, or the new one would call itself without end.
  const regularGuide = content.guide.bind(content);
  content.guide = function* (size, now) {
    for (const channel of regularGuide(size, now)) {
      // Other channels pass through unchanged. This one keeps its details and shows the match
      // whatever it is asked for.
      yield channel.name === MATCH_CHANNEL ? { ...channel, programmes: () => [match] } : channel;
    }
  };
}

/**
 * Waits until the app knows the match. Called before the clock moves, so that the goal comes as a
 * change to a known score.
 */
async function waitForScore(): Promise<void> {
  const app = await appOf(page);
  const isKnown = () =>
    app.evaluate(({ services }) => services.liveAlerts.matchOf('espn:soccer/fra.1:1') !== null);
  await expect.poll(isKnown).toBe(true);
}

/** Runs in the page. Only motion without an end counts. */
function countCoveredMotions(): number {
  // Looks for animations within an inert part of the page that are set to repeat forever. It is
  // sent to the page as source, so it can use nothing from this module.
  return document.getAnimations().filter(({ effect }) => {
    const isCovered = effect instanceof KeyframeEffect && effect.target?.closest('[inert]');
    return isCovered && effect.getTiming().iterations === Number.POSITIVE_INFINITY;
  }).length;
}

/** Its page hides and pauses the player. */
async function openPartner(): Promise<void> {
  await button(page, 'Sources et réglages').tap();
  await page
    .getByRole('button', { name: /\. Ouvrir dans Ivro$/ })
    .first()
    .tap();
  await expect.poll(() => videoOf(page)).toMatchObject({ isPaused: true, width: 1 });
}

test('a followed team scores while another channel plays, and the banner leads to the match and its score', async () => {
  const { scores } = phone.world;
  const app = await appOf(page);
  await playChannel(page, 'France 2');
  await waitUntilPlaying(page);
  // The team's name is passed as an argument, since the function runs in the page and cannot reach
  // HOME.
  await app.evaluate(async ({ services, refresh }, label) => {
    await services.interests.add({ kind: 'team', label });
    refresh();
  }, HOME.name);
  await waitForScore();
  const flash = page.getByRole('alert', { name: /^Flash info : / });
  await flash.waitFor();

  const asked = scores.requests.length;
  // From minute 10 to minute 22: past the goal of the twentieth, short of that of the fortieth.
  await clock.advance(12 * MINUTE_MS);
  await button(page, 'Passer sur le match').waitFor();
  // The goal has to come from a new request for the scores.
  expect(scores.requests.length).toBeGreaterThan(asked);
  await page.waitForTimeout(600);
  // The flash has made way for the banner, so the two are not on screen together.
  expect(await flash.count()).toBe(0);
  await phone.screenshot('player-goal');
  await button(page, 'Passer sur le match').tap();

  await page.getByTestId('player').getByText(`${MATCH_CHANNEL} · 3`).waitFor();
  // The name ends differently when the pill is open or closed. Both are accepted, so the locator
  // still holds after the tap.
  const pill = page.getByRole('button', { name: /Quimper.*Bayeux.*\. (Agrandir|Réduire)$/ });
  await pill.getByText('1 – 0').waitFor();
  await pill.tap();
  await waitUntilPlaying(page);
  await phone.screenshot('player-score');
  await page.setViewportSize(TURNED);
  await flash.waitFor();
  await page.waitForTimeout(600);
  await phone.screenshot('player-score-turned');
  await page.setViewportSize(PHONE_VIEWPORT);
  await page.waitForTimeout(600);
  await phone.screenshot('player-flash');

  await playChannel(page, 'France 2');
  // Waits for the other channel to be shown, as the count below does not wait for the pill to
  // leave.
  await page.getByTestId('player').getByText('France 2 · 2').waitFor();
  expect(await pill.count()).toBe(0);
});

test('breaking news shows once the controls have left, until it is dismissed', async () => {
  await playChannel(page, 'France 2');
  const flash = page.getByRole('alert', { name: /^Flash info : / });
  await flash.waitFor();
  // The flash is up, so the controls must already be gone.
  expect(await button(page, 'Réduire (Échap)').count()).toBe(0);
  // Remembers which flash it was. Another may follow it, and that one must not fail the test.
  const dismissed = (await flash.getAttribute('aria-label')) ?? '';
  await button(page, 'Masquer ce flash').tap();
  await page.getByRole('alert', { name: dismissed }).waitFor({ state: 'detached' });
});

test('the partner browser hides and pauses the player, which plays on once it closes', async () => {
  await phone.goto('/');
  await playChannel(page, 'France 2');
  await waitUntilPlaying(page);
  // Shrinks the player first, so that it should come back in the mini bar, 92 pixels wide.
  await tapControl(page, 'Réduire (Échap)');
  await openPartner();
  await button(page, 'Fermer et revenir à Ivro').tap();
  await expect.poll(() => videoOf(page)).toMatchObject({ isPaused: false, width: 92 });
});

test('a goal announced over the partner browser leads out of it, to the match', async () => {
  await waitForScore();
  await openPartner();
  // The match goes from minute 22 to minute 42, past the second goal.
  await clock.advance(20 * MINUTE_MS);
  await button(page, 'Passer sur le match').tap();
  // Its name stands alone at first, then below the programme's.
  await page.getByTestId('player').getByText(MATCH_CHANNEL).first().waitFor();
  // The partner's page had paused the video at a width of 1. It now plays in the mini bar.
  await expect.poll(() => videoOf(page)).toMatchObject({ isPaused: false, width: 92 });
});

test('home rests behind another tab, and reads what is on air anew when it returns much later', async () => {
  await phone.goto('/');
  await group(page, 'En direct maintenant').waitFor();
  await phone.settle();
  await openTab(page, 'Direct');
  // Home stays in the page behind the other tab, where endless animations would go on costing work
  // unseen.
  await expect.poll(() => page.evaluate(countCoveredMotions)).toBe(0);
  // Wraps the app's own read of home in one that counts and then calls it. The handle lets the
  // test read the counter later.
  const counter = await (await appOf(page)).evaluateHandle(({ services: { home } }) => {
    const read = home.home.bind(home);
    const counter = { reads: 0 };
    home.home = () => {
      counter.reads++;
      return read();
    };
    return counter;
  });

  await clock.advance(2 * HOUR_MS);
  // Two hours pass without a read, because home is covered.
  expect(await counter.evaluate(({ reads }) => reads)).toBe(0);
  await openTab(page, 'Accueil');
  // Coming back sets off the read by itself, without a reload.
  await expect.poll(() => counter.evaluate(({ reads }) => reads)).toBeGreaterThan(0);
});
