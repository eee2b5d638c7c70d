/*
 * Runs the saver against a test player and a driven clock, with spies for the save and the
 * refresh. watching() starts the saver, then an item, and sets the position with one engine tick;
 * each test goes on from there. Together they cover the minimum positions, repeated saves, an item
 * that ends, a failed save and an unknown length.
 */
import { settle } from '@test/support/driven-clock';
import { createTestPlayer, requestOf } from '@test/support/test-player';
import { expect, test, vi } from 'vitest';
import { type PlayItem, silentLogger } from '@/core/base';
import { ProgressSaver } from './progress-saver';

const LENGTH_MS = 3_600_000;

async function watching(kind: PlayItem['kind'], positionMs: number) {
  const { player, engine, clock, start } = createTestPlayer();
  const saveProgress = vi.fn(async () => undefined);
  const refresh = vi.fn();
  const saver = new ProgressSaver({
    player,
    vod: { saveProgress },
    timers: clock,
    logger: silentLogger,
    refresh,
  });
  saver.start();
  await start(requestOf(kind, 'first', 'a.mp4'));
  engine.tick(positionMs, LENGTH_MS);
  return { player, engine, clock, start, saver, saveProgress, refresh };
}

// The clock never moves here, so the saves come from persistProgress alone. Refreshes are counted
// against saves because a skipped save must not reload the screens.
test.each([
  ['a film at 14 s saves nothing', 'movie', 14_000, []],
  ['a film at 15 s saves, then refreshes', 'movie', 15_000, [['movie', 'first', 15_000, LENGTH_MS]]],
  ['an episode at 29 s saves nothing', 'series-episode', 29_999, []],
  ['an episode at 30 s saves', 'series-episode', 30_000, [['series-episode', 'first', 30_000, LENGTH_MS]]],
  ['a channel saves nothing', 'live', 60_000, []],
] as const)('minimising %s', async (_, kind, positionMs, saves) => {
  const { saver, saveProgress, refresh } = await watching(kind, positionMs);
  saver.persistProgress();
  await settle();
  expect(saveProgress.mock.calls).toEqual(saves);
  expect(refresh).toHaveBeenCalledTimes(saves.length);
});

// The tick at 8 s saves 60,000. Of the ten ticks during the pause, the first saves 68,000 and the
// others find that position already saved.
test('a paused film is saved once, and closing it still refreshes the screens', async () => {
  const { player, engine, clock, saveProgress, refresh } = await watching('movie', 60_000);
  await clock.advance(8000);
  engine.tick(68_000, LENGTH_MS);
  player.togglePause();
  await clock.advance(80_000);
  expect(saveProgress).toHaveBeenCalledTimes(2);
  expect(refresh).not.toHaveBeenCalled();

  // Stopping changes the item, which calls persistProgress: the position is known to be written,
  // so the refresh runs without a third save.
  player.stop();
  await settle();
  expect(saveProgress).toHaveBeenCalledTimes(2);
  expect(refresh).toHaveBeenCalledOnce();
});

// No interval has passed, so this save comes from the change of item and uses the state kept from
// before it.
test('a title that another one replaces is saved where it stood', async () => {
  const { start, saveProgress } = await watching('movie', 3_500_000);
  await start(requestOf('movie', 'second', 'b.mp4'));
  expect(saveProgress.mock.calls).toEqual([['movie', 'first', 3_500_000, LENGTH_MS]]);
});

// Five ticks fall within 40 s: the first fails and clears the remembered save, the second
// succeeds, and the other three are skipped.
test('a failed save is tried again, though the position is the same', async () => {
  const { clock, saveProgress } = await watching('movie', 60_000);
  saveProgress.mockRejectedValueOnce(new Error('disk full'));
  await clock.advance(40_000);
  expect(saveProgress).toHaveBeenCalledTimes(2);
});

// The window ends at 601,000 ms, yet the saved length must be null. There is no settle() before
// the check, as the save is called before anything is awaited.
test('what has arrived of a stream without a length isn’t taken for its length', async () => {
  const { player, engine, start, saveProgress } = await watching('live', 0);
  engine.window = { startMs: 0, endMs: 601_000, live: false };
  await start({ ...requestOf('movie', 'second', 'b.ts'), startAtMs: 600_000 });
  player.stop();
  expect(saveProgress.mock.calls).toEqual([['movie', 'second', 600_000, null]]);
});
