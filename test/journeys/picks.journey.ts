/*
 * Plays a prediction game between two friends, each on a phone of their own but in the same world,
 * so that they meet in one cloud and see the same matches. One creates a room, the other comes in
 * through the link read from its QR code, and both predict a match whose result is laid down
 * beforehand. The world is then moved past the end of that match, and both phones are opened again
 * to compare wins and standings. The order matters: predictions go in before the clock moves, and
 * the removal comes last.
 */
import { parisDay } from '@test/stand-ins/paris-time';
import { LIGUE_1 } from '@test/stand-ins/teams';
import jsQR from 'jsqr';
import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { HOUR_MS } from '@/core/base';
import { openSample, type SampleOptions, SMALLEST } from './support';
import { button, field, heading } from './support/locators';
import { watchToasts } from './support/toasts';
import { openInApp } from './support/tour';

type Player = Awaited<ReturnType<typeof openPlayer>>;

async function openPlayer(options: SampleOptions = {}) {
  const phone = await openSample({ hasCloud: true, ...options });
  // Registered before the toasts are watched, so the phone is closed even if a later step fails.
  // The errors are read after closing, which includes any raised by it.
  onTestFinished(async () => {
    await phone.close();
    expect(phone.errors).toEqual([]);
  });
  return Object.assign(phone, { toast: await watchToasts(phone.page) });
}

/**
 * Takes a picture of the code as a user's camera would see it, lets the page decode it to raw
 * pixels, four numbers each, and has jsQR read them. Gives undefined when no code is found, so
 * callers can poll.
 */
async function readQrCode(page: Page): Promise<string | undefined> {
  const picture = await page.getByRole('img', { name: 'QR code du salon' }).screenshot();
  const { pixels, width, height } = await page.evaluate(
    async (bytes) => {
      const image = await createImageBitmap(new Blob([new Uint8Array(bytes)]));
      const canvas = new OffscreenCanvas(image.width, image.height).getContext('2d');
      canvas?.drawImage(image, 0, 0);
      const data = canvas?.getImageData(0, 0, image.width, image.height).data ?? [];
      return { pixels: [...data], width: image.width, height: image.height };
    },
    [...picture],
  );
  return jsQR(new Uint8ClampedArray(pixels), width, height)?.data;
}

/**
 * Expects the dialog for joining to be open already.
 */
async function join({ page, toast }: Player): Promise<void> {
  await page.getByRole('dialog').getByRole('button', { name: 'Rejoindre' }).click();
  await toast('Salon rejoint');
}

async function predict(page: Page, homeGoals: number): Promise<void> {
  // From the heading, two levels up is the box that also holds the goal buttons.
  const chosen = heading(page, 'Le match choisi').locator('../..');
  await chosen.scrollIntoViewIfNeeded();
  // The first of the matching buttons belongs to the home side. One click adds one goal, so 3
  // gives 3 – 0, and 0 clicks nothing.
  for (let goal = 0; goal < homeGoals; goal++)
    await chosen
      .getByLabel(/^Un but de plus/)
      .first()
      .click();
  await chosen.getByText('Valider mon pronostic').click();
  await chosen.getByText('Pronostic enregistré').waitFor();
}

test('two friends share a room by its QR code, predict, see who won, and one is put out', async () => {
  const lea = await openPlayer();
  const { world } = lea;
  // Kicks off in an hour and ends 1 – 0 through a single goal in the tenth minute: exactly Léa's
  // prediction, while Tom's 3 – 0 has just the winner right.
  const game = world.scores.schedule.add({
    kickOff: Date.now() + HOUR_MS,
    home: LIGUE_1[2],
    away: LIGUE_1[3],
    plays: [{ minute: 10, side: 'home', kind: 'goal', points: 1 }],
  });
  // The colons and the slash of the id are escaped to keep it one query value: "fra.1:7" becomes
  // "fra.1%3A7".
  const chosenMatch = `match=${encodeURIComponent(`espn:soccer/fra.1:${game.id}`)}`;
  await lea.goto(`/pronostics?${chosenMatch}`);
  await button(lea.page, 'Créer un salon').click();
  await field(lea.page, 'Ton pseudo').fill('Léa');
  await button(lea.page, 'Créer le salon').click();
  await expect.poll(() => readQrCode(lea.page)).toMatch(/^ivro:\/\/pronostics\?salon=\w{6}$/);
  const link = (await readQrCode(lea.page))?.replace('ivro:/', '');
  await lea.screenshot('picks-invite');
  await button(lea.page, 'Fermer').last().click();
  await predict(lea.page, 1);
  await lea.screenshot('picks-matches');

  const tom = await openPlayer({
    world,
    path: '/pronostics?salon=bar-234',
    size: SMALLEST,
  });
  // Turning down the invitation must close it without joining, and the same link must ask again
  // afterwards.
  await button(tom.page, 'Annuler').click();
  await field(tom.page, 'Ton pseudo').waitFor({ state: 'detached' });
  await openInApp(tom.page, '/pronostics?salon=bar-234');
  await field(tom.page, 'Ton pseudo').fill('Tom');
  await join(tom);
  await tom.goto(`${link}&${chosenMatch}`);
  // The name typed for the first room is offered again for the second.
  expect(await field(tom.page, 'Ton pseudo').inputValue()).toBe('Tom');
  await join(tom);
  await predict(tom.page, 3);
  await tom.screenshot('picks-matches-narrow');

  // The friends of BAR-234 also predict the day's own matches: one that ends later would be its last round.
  for (const other of world.scores.schedule.on(parisDay(game.kickOff))) other.isPostponed = other !== game;
  // Kick-off was an hour ahead, so the match is now three hours past it and over.
  world.cloud.advance(4 * HOUR_MS);
  await Promise.all([lea.goto('/pronostics'), tom.goto('/pronostics')]);
  await lea.page.getByText('Lyon – Monaco (1 – 0) · 5 pts, le meilleur pronostic du salon.').waitFor();
  await lea.screenshot('picks-win');
  const won = lea.page.getByText('Tu as gagné la manche');
  // Any room button but that of BAR-234, as the code of the new room is not fixed.
  const ownRoom = lea.page.getByRole('button', { name: /^Salon (?!BAR-234)/ });
  await openInApp(lea.page, '/pronostics?salon=bar-234');
  await join(lea);
  // A prediction counts in every room, so the same round is won there too.
  await lea.page.getByText('BAR-234', { exact: true }).waitFor();
  await won.waitFor();
  await button(lea.page, 'Super').click();
  await won.waitFor({ state: 'detached' });
  // Closing the win in BAR-234 must not close it in the other room, where it still shows.
  await ownRoom.click();
  await won.waitFor();
  await lea.goto('/pronostics');
  await ownRoom.click();
  for (const { page } of [lea, tom]) {
    await page.getByRole('radio', { name: 'Classement' }).click();
    await page.getByRole('group', { name: '1er, Léa, 5 points' }).waitFor();
    await page.getByRole('group', { name: '2e, Tom, 2 points' }).waitFor();
  }
  await lea.settle();
  await lea.screenshot('picks-standings');
  // Checked once the standings are on screen, since count() does not wait.
  for (const { page } of [lea, tom]) expect(await page.getByText('Tu as gagné').count()).toBe(0);
  expect(await tom.page.getByLabel(/^Retirer/).count()).toBe(0);

  // The first click asks for confirmation, the second gives it.
  await button(lea.page, 'Retirer Tom du salon').click();
  await button(lea.page, 'Retirer').click();
  await lea.toast('Tom a été retiré');
  await tom.goto('/pronostics');
  await tom.toast('Vous n’êtes plus dans ce salon.');
  await tom.page.getByText(/^6 joueurs/).waitFor();
  // Tom falls back to the room he joined earlier, and the one he was put out of is no longer
  // listed.
  expect(await tom.page.getByText(/^Salon \w{3}-\w{3}$/).allTextContents()).toEqual(['Salon BAR-234']);
}, 240_000);
