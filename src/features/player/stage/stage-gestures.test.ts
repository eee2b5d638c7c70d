/*
 * Drives the gesture object against a test player, a fake clock and a mocked screen brightness,
 * with no touch system involved. Each test plays the part of the responder: it claims, starts,
 * moves and ends a drag, or starts a hold, then reads the player state and the readout. The cases
 * cover what a release commits, what a lost touch leaves alone, and how holds, mute and brightness
 * carry over.
 */
import { settle } from '@test/support/driven-clock';
import { createTestPlayer, requestOf } from '@test/support/test-player';
import { expect, test, vi } from 'vitest';
import { silentLogger } from '@/core/base';
import { StageGestures } from './stage-gestures';

const RELEASED = { dy: 0, vy: 0 };

async function stageOf(kind: 'movie' | 'live') {
  const { player, engine, clock, start } = createTestPlayer();
  await start(requestOf(kind, 'item', 'a.mp4'));
  // Puts playback ten minutes into an hour, so a scrub has room on both sides.
  engine.tick(600_000, 3_600_000);
  const isFilm = kind === 'movie';
  const allowed = { brightness: true, volume: true, scrub: isFilm, hold: isFilm, zap: !isFilm };
  const options = { player, full: true, enabled: true, allowed, onZap: vi.fn() };
  const screen = { get: vi.fn(async () => 0.5), set: vi.fn(async () => {}), restore: vi.fn(async () => {}) };
  const deps = { brightness: screen, timers: clock, logger: silentLogger, onZapHint: vi.fn() };
  const gestures = new StageGestures(options, deps);
  gestures.resize({ width: 400, height: 800 });

  // Follows the order of the real handlers, where a refused claim starts nothing but moves still
  // arrive. Settling before the move gives async work, such as the mocked brightness read, its
  // turn.
  async function drag(x: number, dx: number, dy: number): Promise<void> {
    if (gestures.claim({ x, y: 400 }, { dx, dy })) gestures.startDrag();
    await settle();
    gestures.moveDrag({ dx, dy });
  }
  return { player, clock, options, screen, gestures, drag, readout: gestures.readout.getSnapshot };
}

test('a scrub shows its target and seeks once, at release; its readout lingers', async () => {
  const { player, clock, gestures, drag, readout } = await stageOf('movie');
  await drag(100, 200, 0);
  // 200 px of 400 is half of the three-minute span, so 10:00 becomes 11:30.
  expect(readout()).toEqual({ kind: 'scrub', time: '11:30', delta: '+01:30' });
  expect(player.getState().positionMs).toBe(600_000);
  gestures.endDrag(RELEASED);
  expect(player.getState().positionMs).toBe(690_000);
  // The readout stays for 700 ms after the release, so it is still there at 699 and gone one
  // millisecond later.
  await clock.advance(699);
  expect(readout()).not.toBeNull();
  await clock.advance(1);
  expect(readout()).toBeNull();
});

test('a touch that the system takes away neither seeks nor zaps', async () => {
  const film = await stageOf('movie');
  await film.drag(300, -200, 0);
  film.gestures.endDrag(null);
  expect(film.player.getState().positionMs).toBe(600_000);

  const channel = await stageOf('live');
  // 100 px up is past the zap distance of 64, so the pill already names the next channel, yet the
  // null release must not call onZap.
  await channel.drag(200, 0, -100);
  expect(channel.readout()).toEqual({ kind: 'pill', text: 'Chaîne suivante' });
  channel.gestures.endDrag(null);
  expect(channel.readout()).toBeNull();
  expect(channel.options.onZap).not.toHaveBeenCalled();
});

test('a volume drag on a muted player starts from silence and unmutes it', async () => {
  const { player, drag, readout } = await stageOf('live');
  player.setMuted(true);
  // 200 px of 800 is a quarter of the range, counted from 0 because the player is muted.
  await drag(350, 0, -200);
  expect(player.getState()).toMatchObject({ volume: 0.25, muted: false });
  expect(readout()).toEqual({ kind: 'pill', text: 'Volume 25\u00A0%' });
});

test('a second brightness drag goes on from the first, and minimising hands the screen back', async () => {
  const { options, screen, gestures, drag } = await stageOf('movie');
  // 200 px up takes 0.5 to 0.75, then 100 px down takes that to 0.625. The mock keeps answering
  // 0.5, so the second result shows that the drag starts from the level last set.
  for (const dy of [-200, 100]) {
    await drag(50, 0, dy);
    gestures.endDrag(RELEASED);
  }
  expect(screen.set.mock.calls).toEqual([[0.75], [0.625]]);
  gestures.update({ ...options, full: false, enabled: false });
  // The repeated update checks that the first one used up the saved level: the screen gets its 0.5
  // back once, not at each update.
  gestures.update({ ...options, full: false, enabled: false });
  expect(screen.restore.mock.calls).toEqual([[0.5]]);
});

test('without a brightness to read, the drag changes and shows nothing', async () => {
  const { screen, drag, readout } = await stageOf('movie');
  screen.get.mockRejectedValue(new Error('unavailable'));
  await drag(50, 0, -200);
  expect(screen.set).not.toHaveBeenCalled();
  expect(readout()).toBeNull();
});

test('a hold doubles the speed and lets no drag start, until a popover ends it', async () => {
  const { player, options, gestures, drag, readout } = await stageOf('movie');
  gestures.startHold();
  // Without the hold, this drag on the right would lower the volume by a quarter.
  await drag(350, 0, 200);
  expect(player.getState()).toMatchObject({ heldRate: 2, volume: 1 });
  expect(readout()).toEqual({ kind: 'pill', text: '2×' });
  gestures.update({ ...options, enabled: false });
  expect(player.getState().heldRate).toBeNull();
});
