/*
 * Makes seeded random moves in an app that has been lived in, while its servers fail and recover.
 * After each move the page must not be blank, play sound out of sight, show an adult name or have
 * collected errors. At each rest the servers are restored and the loading signs must disappear. A
 * failure is thrown again with the latest moves and a screenshot, and texts sent out are checked
 * at the end.
 */
import { Dice } from '@test/stand-ins/random';
import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { openSample } from './support';
import { isBlank, loadingSigns } from './support/inspect';
import { ADULT_NAMES, liveIn, outgoingTexts } from './support/lived-in';
import { makeMove, restoreServers } from './support/monkey';
import { everyPath } from './support/tour';

const SEED = Number(process.env.MONKEY_SEED ?? 1);
const MOVES = Number(process.env.MONKEY_MOVES ?? 200);
/**
 * With the default 200 moves, rests follow moves 100 and 200; a run of fewer than 100 has none.
 */
const MOVES_BETWEEN_RESTS = 100;
const MOVES_TOLD = 25;
/** For building the app and living in it, however few moves follow. */
const SET_UP_TIMEOUT_MS = 300_000;
const MOVE_TIMEOUT_MS = 3000;
/** Longer than any limit that the app puts on a silent server, with its retries. */
const LOADING_TIMEOUT_MS = 180_000;

test(`${MOVES} random moves from seed ${SEED} break nothing, while the servers fail and come back`, {
  timeout: SET_UP_TIMEOUT_MS + MOVES * MOVE_TIMEOUT_MS,
}, async () => {
  const phone = await openSample({ hasCloud: true, browser: { permissions: ['notifications'] } });
  onTestFinished(() => phone.close());
  const { page, world } = phone;
  await liveIn(phone);
  // File choosers get no file and popups are closed, so a random tap can't leave the run stuck
  // outside the page.
  page.on('filechooser', (chooser) => chooser.setFiles([]));
  page.on('popup', (popup) => popup.close());
  const scene = { page, world, dice: new Dice(SEED), paths: await everyPath(page) };
  const moves: string[] = [];

  try {
    while (moves.length < MOVES) {
      // A move is listed once it has finished, so one that throws appears only in the cause.
      moves.push(await makeMove(scene));
      await expect.poll(() => isBlank(page)).toBe(false);
      await expect.poll(() => page.evaluate(soundsUnseen)).toBe(false);
      expect(await adultNameOn(page)).toBeUndefined();
      expect(phone.errors).toEqual([]);
      if (moves.length % MOVES_BETWEEN_RESTS > 0) continue;
      await restoreServers(scene);
      await expect.poll(() => loadingSigns(page).count(), { timeout: LOADING_TIMEOUT_MS }).toBe(0);
    }
  } catch (cause) {
    const picture = await phone.screenshot(`monkey-${SEED}`);
    const story = [`At ${page.url()} (${picture}) after ${moves.length} moves:`, ...moves.slice(-MOVES_TOLD)];
    throw new Error(story.join('\n'), { cause });
  }
  expect((await outgoingTexts(phone)).filter((text) => ADULT_NAMES.test(text))).toEqual([]);
});

async function adultNameOn(page: Page): Promise<string | undefined> {
  // The markup also covers attributes and hidden elements, not just visible text.
  return ADULT_NAMES.exec(await page.locator('#root').innerHTML())?.[0];
}

/** Runs in the page. */
function soundsUnseen(): boolean {
  const video = document.querySelector('video');
  // A video can be unpaused before it has any data, and is silent then.
  const isSounding = video !== null && !video.paused && video.readyState > video.HAVE_NOTHING;
  return (
    isSounding && !document.querySelector('[data-testid=player]')?.checkVisibility({ opacityProperty: true })
  );
}
