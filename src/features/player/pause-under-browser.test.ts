/*
 * Checks on a hand-moved clock that pauseUnderBrowser resumes what it paused, and leaves alone a
 * pause that was there before.
 */
import { createTestPlayer, requestOf } from '@test/support/test-player';
import { expect, test } from 'vitest';
import { pauseUnderBrowser } from './pause-under-browser';

test('what plays, or starts later, stays paused in the mini bar until the browser closes', async () => {
  const { player, engine, clock, start } = createTestPlayer();
  await start(requestOf('series-episode', 'e1', 'e1.mp4'));
  const closeBrowser = pauseUnderBrowser(player);
  await clock.advance(100);
  expect(player.getState()).toMatchObject({ presentation: 'mini', status: 'paused' });

  // Begins while the browser is still open, so the subscription has to catch it: the first hold
  // has already run.
  await start(requestOf('series-episode', 'e2', 'e2.mp4'));
  await clock.advance(100);
  expect(player.getState()).toMatchObject({ presentation: 'mini', status: 'paused', item: { id: 'e2' } });
  expect(engine.isPlaying).toBe(false);

  closeBrowser();
  await clock.advance(100);
  expect(engine.isPlaying).toBe(true);
});

test('the user’s own pause outlasts the browser', async () => {
  const { player, clock, start } = createTestPlayer();
  await start(requestOf('live', 'tf1', 'tf1.ts'));
  player.togglePause();
  await clock.advance(100);
  // Opens and closes at once. Nothing was running, so hasPaused stays false and closing doesn't
  // toggle the pause.
  pauseUnderBrowser(player)();
  await clock.advance(100);
  expect(player.getState().status).toBe('paused');
});
