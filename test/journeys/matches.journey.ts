/*
 * Plays scripted match days against the sample app and its cloud, each test on a phone of its own
 * that is closed when the test finishes. The goals are handed over at the start, then the match is
 * moved forward minute by minute and the score is read from the accessible names on the page.
 * Confetti is recorded inside the page, so a burst that is already over can still be counted. The
 * minutes only go up, and later checks build on the goals and bursts of earlier ones.
 */
import type { Play } from '@test/stand-ins/scores/plays';
import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { openSample } from './support';
import { button, heading } from './support/locators';
import { followTeam, startMatchDay } from './support/match-day';

/**
 * With one point per goal, the score is the number of goals so far: after 5' away and 22' home,
 * minute 20 reads 0–1 and minute 23 reads 1–1.
 */
const goal = (minute: number, side: Play['side'], player: string): Play => ({
  minute,
  side,
  player,
  kind: 'goal',
  points: 1,
});

test('a live match is followed from the scores to its channel and its replay, through a goal and a lost connection', async () => {
  const phone = await openSample({ hasCloud: true });
  onTestFinished(() => phone.close());
  const { page, world } = phone;
  const { versus, goToMinute } = await startMatchDay(phone, [
    goal(5, 'away', 'Jean Martin'),
    goal(22, 'home', 'Ali Benali'),
  ]);
  // The score is a piece of a pattern, where ".+" stands for the second team's name. The closing
  // minute makes a match prove that the board is up to date, even when the score has not changed.
  const board = (score: string, minute: number) =>
    page.getByRole('group', { name: new RegExp(`${score}\\. En direct · ${minute}'$`) });

  await goToMinute(20);
  await phone.goto('/scores');
  const card = page.getByRole('group', { name: 'En ce moment' }).getByRole('button', { name: versus });
  await expect.poll(() => card.getAttribute('aria-label')).toContain('Ligue 1, 0 à 1');
  // Recording starts before the goal in the 22nd minute, since bursts that are already over when
  // it starts are not listed.
  const bursts = await recordBursts(page);
  await card.click();
  await board(' 0, .+ 1', 20).getByText("Martin 5'").waitFor();

  await goToMinute(23);
  await board(' 1, .+ 1', 23).getByText("Benali 22'").waitFor();
  await page.getByRole('listitem', { name: /^22' But d’Ali Benali, .+, score 1–1$/ }).waitFor();
  // Before the next jump, which ends the burst.
  await expect.poll(bursts).toEqual(['BUT\u00a0! Ali Benali']);
  await goToMinute(25);
  await board(' 1, .+ 1', 25).waitFor();

  world.cloud.misbehave('/v1/match', 'cut');
  await goToMinute(28);
  await page.getByText(/^Connexion perdue\s· mis à jour il y a \d min$/).waitFor();
  // The match is at minute 28, but the board must keep the last state it received, that of minute
  // 25.
  expect(await board(' 1, .+ 1', 25).isVisible()).toBe(true);
  world.cloud.behave();
  await goToMinute(30);
  await board(' 1, .+ 1', 30).waitFor();
  expect(await page.getByText('Connexion perdue').count()).toBe(0);
  // Coming back online must not celebrate the equaliser a second time.
  expect(await bursts()).toHaveLength(1);

  await page
    .getByRole('group', { name: 'Où le regarder en français' })
    .getByRole('button', { name: 'Regarder sur DAZN 1.' })
    .click();
  await page.waitForFunction(() => (document.querySelector('video')?.currentTime ?? 0) > 0);
  // Escape leaves the player, but playback must go on behind the button that names the channel.
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'En cours de lecture' }).getByText('DAZN 1').waitFor();

  await goToMinute(150);
  await page.getByRole('button', { name: /^Revoir sur [^.]+$/ }).click();
  await expect.poll(() => world.provider.requests.at(-1)).toMatch(/^\/timeshift\//);
  expect(phone.errors).toEqual([]);
});

test('the evening of a followed team counts down, turns live and celebrates that team’s goals', async () => {
  const phone = await openSample({ hasCloud: true });
  onTestFinished(() => phone.close());
  const { page } = phone;
  const { game, versus, goToMinute } = await startMatchDay(phone, [
    goal(10, 'away', 'Jean Martin'),
    goal(16, 'home', 'Ali Benali'),
    goal(30, 'home', 'Luc Petit'),
  ]);
  const card = page.getByRole('group', { name: 'Soirée match', exact: true });
  // The ending is a piece of a pattern too, so a literal full stop has to be escaped in it.
  const board = (ending: string) =>
    card.getByRole('group', { name: new RegExp(`^Soirée match : .+${ending}`) });

  await followTeam(phone, game.home.guideName);
  await goToMinute(-45);
  await phone.goto('/');
  // The pattern takes 40 to 49 minutes, so a countdown that has already slipped from 45 to 44
  // still passes.
  await board(' contre .+\\. Coup d’envoi dans 4\\d min').waitFor();
  await card.getByText(/^Votre équipe\s: /).waitFor();
  await card.getByRole('button', { name: /^Regarder sur / }).waitFor();
  const bursts = await recordBursts(page);
  await goToMinute(-15);
  await board('Coup d’envoi dans 1\\d min').waitFor();
  await goToMinute(5);
  await board(' 0, .+ 0\\. En direct').waitFor();
  await goToMinute(12);
  await board(' 0, .+ 1\\. En direct').waitFor();
  // The goal in the 10th minute was the other side's, so the score changes without confetti.
  expect(await bursts()).toEqual([]);

  // A day's board that was read before kick-off, and isn't read again yet, drops the match after 20 minutes.
  await goToMinute(18);
  await board(' 1, .+ 1\\. En direct').waitFor();
  await expect.poll(bursts).toHaveLength(1);
  // Bursts are told apart by their element, so the first must be gone before the next goal can
  // count as a new one.
  await page.getByTestId('confetti').waitFor({ state: 'detached' });

  await button(page, 'Ambiance stade').click();
  const stadium = page.getByRole('dialog', { name: 'Ambiance stade' });
  await stadium.getByRole('group', { name: '1 à 1. En direct' }).waitFor();
  await goToMinute(32);
  await stadium.getByRole('group', { name: '2 à 1. En direct' }).waitFor();
  // The first entry is the goal of the 16th minute, so what remains is the one of the 30th,
  // announced in the stadium's own words.
  await expect.poll(async () => (await bursts()).slice(1)).toEqual(['⚽ BUT\u00a0!']);

  await page.keyboard.press('Escape');
  await stadium.waitFor({ state: 'detached' });
  await button(page, 'Suivre le match').click();
  await heading(page, 'Suivre le match').waitFor();

  await goToMinute(160);
  await phone.goto('/');
  await board(' 2, .+ 1\\. Terminé').waitFor();
  const hideScore = button(page, 'Masquer le score');
  // Outer boxes hold both buttons as well; in document order the innermost comes last.
  const replay = page.getByRole('button', { name: new RegExp(`^${versus}, .+Terminé`) });
  // The smallest box that holds both is the card of this match's replay.
  await page
    .locator('div')
    .filter({ has: replay })
    .filter({ has: hideScore })
    .last()
    .locator(hideScore)
    .click();
  // Hiding the score in the replay's card must take it off this card too, and leave no button on
  // it.
  await board(' contre .+\\. Terminé').waitFor();
  await card.getByText('vs', { exact: true }).waitFor();
  expect(await card.getByRole('button').count()).toBe(0);
  expect(phone.errors).toEqual([]);
});

/** Returns a function that lists each confetti burst since, by the goal text that came with it. */
async function recordBursts(page: Page): Promise<() => Promise<string[]>> {
  // The map stays in the page and is read through its handle, so the recording lasts only until
  // another document is loaded.
  const record = await page.evaluateHandle(() => {
    const texts = new Map<Element, string>();
    new MutationObserver(() => {
      for (const burst of document.querySelectorAll('[data-testid=confetti]:has(div)')) {
        // Setting the same element again replaces its text, so many changes during one burst still
        // make one entry, and entries keep the order of the bursts.
        texts.set(burst, burst.parentElement?.querySelector('[role=alert]')?.textContent ?? '');
      }
    }).observe(document.body, { subtree: true, childList: true });
    return texts;
  });
  return () => record.evaluate((texts) => [...texts.values()]);
}
