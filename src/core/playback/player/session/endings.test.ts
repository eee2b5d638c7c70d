/*
 * Drives a test player through the two things that can follow the end of playback: the sleep timer
 * stops it, or the next episode takes over. Time passes only through the test clock, and positions
 * come from ticks of the test engine, so each limit can be checked to the millisecond. The episode
 * tests share a helper that starts the first episode and counts the lookups of the second.
 */
import { createTestPlayer, requestOf } from '@test/support/test-player';
import { describe, expect, test, vi } from 'vitest';
import type { PlayRequest } from '@/core/base';
import { upNextEpisodeLabel } from '@/core/playback/player/up-next';

const channel = requestOf('live', 'ch', 'a.ts');
const first = requestOf('series-episode', 'e1', 'e1.mp4');
/**
 * The stored start of 90 s lets a test tell that an automatic start ignores it.
 */
const second = { ...requestOf('series-episode', 'e2', 'e2.mp4'), startAtMs: 90_000 };
const LENGTH_MS = 3_000_000;
/**
 * The first position at which the next episode is offered, 90 s before the end.
 */
const TAIL_MS = 2_910_000;

async function playEpisode(lookUp: () => Promise<PlayRequest | null> = async () => second) {
  const nextEpisode = vi.fn(lookUp);
  const rig = createTestPlayer({ nextEpisode });
  await rig.start(first);
  const reach = async (positionMs: number) => {
    rig.engine.tick(positionMs, LENGTH_MS);
    // Advancing by nothing lets the lookup's promise settle. Tests that call `engine.tick` alone
    // leave it pending on purpose.
    await rig.clock.advance(0);
  };
  return { ...rig, nextEpisode, reach };
}

describe('the sleep timer', () => {
  test('fades over 20 s and stops; the next play has its volume back', async () => {
    const { player, engine, clock, start } = createTestPlayer();
    await start(channel);
    player.setVolume(0.8);
    player.setSleepTimer({ kind: 'minutes', minutes: 15 });
    expect(player.getState().sleep?.endsAt).toBe(clock.now() + 900_000);

    // The fade begins once the 15 minutes are over. Ten of its 20 seconds leave half the volume:
    // 0.8 becomes 0.4.
    await clock.advance(900_000 + 10_000);
    expect(player.getState().sleep?.fading).toBe(true);
    expect(engine.volume).toBeCloseTo(0.4);
    await clock.advance(9999);
    expect(player.getState().status).toBe('playing');
    await clock.advance(1);
    expect(player.getState()).toMatchObject({ status: 'idle', sleep: null });
    // The engine stays silent after the stop; it is the next start that restores 0.8.
    expect([engine.volume, engine.source, clock.pendingTimers]).toEqual([0, null, 0]);

    await start(channel);
    expect(engine.volume).toBe(0.8);
  });

  test('stops at once when its time comes during a pause', async () => {
    const { player, engine, clock, start } = createTestPlayer();
    await start(channel);
    player.togglePause();
    // The time has already passed, so the timer is due at once. With nothing audible to fade, the
    // volume stays at 1.
    player.setSleepTimer({ kind: 'at', atMs: clock.now() - 1 });
    await clock.advance(0);
    expect([player.getState().status, engine.volume]).toEqual(['idle', 1]);
  });

  test('goes, and gives the volume back, when the user pauses during the fade', async () => {
    const { player, engine, clock, start } = createTestPlayer();
    await start(channel);
    player.setSleepTimer({ kind: 'minutes', minutes: 1 });
    // Five seconds into the fade, which started after one minute.
    await clock.advance(65_000);
    player.togglePause();
    await clock.advance(60_000);
    expect(player.getState()).toMatchObject({ status: 'paused', sleep: null });
    expect(engine.volume).toBe(1);
  });

  test('set to the end of an episode, it times the fade by the speed and lets no next episode come', async () => {
    const { player, engine, nextEpisode, reach } = await playEpisode();
    player.setRate(2);
    player.setSleepTimer({ kind: 'item-end' });

    // At double speed, the last 40 s of the episode take 20 s to play, just the length of the
    // fade.
    await reach(LENGTH_MS - 40_001);
    expect(player.getState().sleep?.fading).toBe(false);
    await reach(LENGTH_MS - 40_000);
    expect(player.getState().sleep?.fading).toBe(true);
    engine.end();
    expect(player.getState().status).toBe('idle');
    // Both positions lie within the tail, where the next episode would otherwise have been looked
    // up.
    expect(nextEpisode).not.toHaveBeenCalled();
  });

  // One row rewinds through the player; in the other, only the engine's reported position shows
  // it.
  test.each<[string, (world: ReturnType<typeof createTestPlayer>) => void]>([
    ['here', ({ player }) => player.seekBy(-600_000)],
    ['on the lock screen', ({ engine }) => engine.tick(LENGTH_MS - 600_000, LENGTH_MS)],
  ])('set to the end of a film, it waits again once the last seconds are rewound %s', async (_, rewind) => {
    const world = createTestPlayer();
    const { player, engine, clock, start } = world;
    await start(requestOf('movie', 'film', 'film.mp4'));
    player.setSleepTimer({ kind: 'item-end' });
    // With 15 s left, less than a whole fade, the fade is already under way.
    engine.tick(LENGTH_MS - 15_000, LENGTH_MS);
    await clock.advance(5000);
    rewind(world);
    expect([engine.volume, player.getState().sleep?.fading]).toEqual([1, false]);

    // Long enough for the abandoned fade to have stopped the film, had it still been running.
    await clock.advance(60_000);
    expect(player.getState().status).toBe('playing');
    engine.tick(LENGTH_MS - 15_000, LENGTH_MS);
    await clock.advance(20_000);
    expect(player.getState().status).toBe('idle');
  });

  test('cannot be set to the end of live television', async () => {
    const { player, start } = createTestPlayer();
    await start(channel);
    player.setSleepTimer({ kind: 'item-end' });
    expect(player.getState().sleep).toBeNull();
  });
});

describe('the next episode', () => {
  test('is counted down from 8 and starts from its beginning, under the same sleep timer', async () => {
    const { player, engine, clock, reach } = await playEpisode();
    player.setSleepTimer({ kind: 'minutes', minutes: 60 });
    // A set keeps the first occurrence of each value in order. The return to undefined after 1
    // therefore adds nothing, and a 0 would show up.
    const counted = new Set<number | undefined>();
    player.subscribe(() => counted.add(player.getState().upNext?.secondsLeft));

    await reach(TAIL_MS - 1);
    await clock.advance(20_000);
    await reach(TAIL_MS);
    await clock.advance(8000);

    expect([...counted]).toEqual([undefined, 8, 7, 6, 5, 4, 3, 2, 1]);
    expect(engine.source).toMatchObject({ itemKey: 'series-episode:e2', startAtMs: 0 });
    expect(player.getState()).toMatchObject({ upNext: null, sleep: { fading: false } });
  });

  test('is withdrawn by a seek until the tail comes again, and for good when cancelled', async () => {
    const { player, engine, clock, reach } = await playEpisode();
    // No time passes before the seek, so the lookup is still pending; its late answer must not
    // bring the offer back.
    engine.tick(TAIL_MS, LENGTH_MS);
    player.seek(0);
    await clock.advance(0);
    expect(player.getState().upNext).toBeNull();

    // This time the offer is already shown when the seek comes.
    await reach(TAIL_MS);
    player.seek(0);
    expect(player.getState().upNext).toBeNull();

    await reach(TAIL_MS);
    expect(player.getState().upNext).toEqual({ item: second.item, secondsLeft: 8 });
    // Unlike a seek, cancelling holds through another visit to the tail and even the end of the
    // episode, which then rests paused.
    player.cancelUpNext();
    player.seek(0);
    await reach(TAIL_MS);
    engine.end();
    await clock.advance(60_000);
    expect(player.getState()).toMatchObject({ item: first.item, status: 'paused', upNext: null });
  });

  test('waits while the episode is paused in its credits, but not once it has ended', async () => {
    const { player, engine, clock, reach } = await playEpisode();
    await reach(TAIL_MS);
    await clock.advance(2000);
    // As for a phone call.
    engine.pause();
    // Ten minutes of pause use up none of the countdown: 8 less the 2 s already played leaves 6.
    await clock.advance(600_000);
    expect(player.getState()).toMatchObject({
      item: first.item,
      status: 'paused',
      upNext: { secondsLeft: 6 },
    });

    player.togglePause();
    await clock.advance(1000);
    expect(player.getState().upNext?.secondsLeft).toBe(5);
    // The pause alone would hold the countdown at 5; the end that follows lets the remaining 5 s
    // run out.
    engine.pause();
    engine.end();
    await clock.advance(5000);
    expect(player.getState().item).toEqual(second.item);
  });

  // At 0 ms the lookup is still pending; at 1000 ms the countdown is running. A pause through the
  // player declines the offer in both cases, whereas one from the engine only holds it.
  test.each([0, 1000])('doesn’t start %i ms after it was offered to somebody who stops there', async (ms) => {
    const { player, engine, clock, reach } = await playEpisode();
    engine.tick(TAIL_MS, LENGTH_MS);
    if (ms > 0) await clock.advance(ms);
    player.pause();
    await clock.advance(60_000);
    expect(player.getState()).toMatchObject({ item: first.item, status: 'paused', upNext: null });

    player.togglePause();
    await reach(LENGTH_MS);
    expect(player.getState().upNext).toBeNull();
  });

  test.each([
    ['the end of the series is told', async () => null, true],
    ['a failed lookup says nothing', () => Promise.reject(new Error('storage')), false],
  ])('is asked for once: %s', async (_, lookUp, seriesEnded) => {
    const { player, nextEpisode, reach } = await playEpisode(lookUp);
    await reach(TAIL_MS);
    expect(player.getState().seriesEnded).toBe(seriesEnded);
    player.dismissUpNext();
    await reach(TAIL_MS + 1000);
    expect(player.getState().seriesEnded).toBe(false);
    // Neither an empty answer nor a failed lookup is followed by another try later in the tail.
    expect(nextEpisode).toHaveBeenCalledTimes(1);
  });

  // The first two parts are joined by a space and the rest follows a dash, keeping its own
  // separators. A subtitle without a separator is left as it is.
  test.each([
    ['S2 · É10 · Le retour · fin', 'S2 É10 — Le retour · fin'],
    ['S2 · É10', 'S2 É10'],
    ['Saison 2', 'Saison 2'],
    [null, 'e1'],
  ])('with the subtitle %s is labelled %s', (subtitle, label) => {
    expect(upNextEpisodeLabel({ ...first.item, subtitle })).toBe(label);
  });
});
