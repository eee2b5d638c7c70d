import { START_MS, StreamingPlayer } from '@test/platform/native/streaming-player';
import { DrivenClock } from '@test/support/driven-clock';
import { createTestPlayer, requestOf } from '@test/support/test-player';
import { expect, test } from 'vitest';
import { silentLogger } from '@/core/base';
import { type CastEvent, CastingEngine } from '@/core/playback';
import { SystemVideoEngine } from './system-video-engine';

function setUp() {
  const clock = new DrivenClock();
  const native = new StreamingPlayer(clock);
  let tell: (event: CastEvent) => void = () => undefined;
  const port = {
    load() {},
    play() {},
    pause() {},
    stop() {},
    seek() {},
    setMuted() {},
    disconnect() {},
    subscribe(listener: typeof tell) {
      tell = listener;
      return () => undefined;
    },
  };
  const engine = new CastingEngine(new SystemVideoEngine(native.native, silentLogger), port);
  const { player } = createTestPlayer({
    engine,
    timers: clock,
    now: clock.now,
    nextEpisode: async () => requestOf('series-episode', 'Épisode 2', '2.mp4'),
  });
  const { service } = native;
  return {
    native,
    service,
    player,
    clock,
    receiver: (event: CastEvent) => tell(event),
    async watch(kind: 'live' | 'movie' | 'series-episode', title: string, path: string) {
      void player.play(requestOf(kind, title, path));
      await clock.advance(START_MS);
    },
    state: () => [player.getState().status, service.isForeground, service.card, native.keepsScreenOn],
  };
}

test('a channel that reconnects three times in the background plays on, under its title', async () => {
  const { native, service, clock, watch, state } = setUp();
  await watch('live', 'TF1', 'tf1.ts');
  service.isAppInFront = false;
  for (const lose of [() => native.end(), () => native.fail('reset'), () => native.runDry()]) {
    await clock.advance(20_000);
    lose();
    expect(service.isForeground).toBe(true);
    await clock.advance(15_000);
    expect(state()).toEqual(['playing', true, 'TF1', false]);
  }
  expect(native.replacements.filter(({ source }) => source)).toHaveLength(4);
});

test('a series goes on to its next episode with the screen off', async () => {
  const { native, service, clock, watch, state } = setUp();
  await watch('series-episode', 'Épisode 1', '1.mp4');
  service.isAppInFront = false;
  native.end();
  await clock.advance(10_000);
  expect(state()).toEqual(['playing', true, 'Épisode 2', false]);
});

test('ten zaps clear no other notification, and a closed player leaves neither card nor service', async () => {
  const { native, service, player, watch, state } = setUp();
  expect([service.clearings, native.keepsScreenOn]).toEqual([0, false]);
  for (let zap = 1; zap <= 10; zap++) await watch('live', `Chaîne ${zap}`, `${zap}.ts`);
  expect([...state(), service.clearings]).toEqual(['playing', true, 'Chaîne 10', false, 1]);

  player.stop();
  expect([...state(), native.playWhenReady]).toEqual(['idle', false, null, false, false]);
  await watch('live', 'Arte', 'arte.ts');
  expect(state()).toEqual(['playing', true, 'Arte', false]);
});

test('a film that is given up takes its card along', async () => {
  const { native, clock, watch, state } = setUp();
  await watch('movie', 'Film', 'film.mp4');
  native.isOnline = false;
  native.fail('reset');
  await clock.advance(600_000);
  expect(state()).toEqual(['error', false, null, false]);
});

test('while the television plays, the phone shows no card; it gets one with the film', async () => {
  const { native, clock, receiver, watch, state } = setUp();
  await watch('movie', 'Film', 'film.mp4');
  receiver({ type: 'connected', deviceName: 'Salon' });
  expect([...state().slice(1, 3), native.playWhenReady]).toEqual([false, null, false]);

  receiver({ type: 'disconnected', positionMs: 90_000 });
  await clock.advance(START_MS);
  expect([...state(), native.currentTime]).toEqual(['playing', true, 'Film', false, 90]);
});
