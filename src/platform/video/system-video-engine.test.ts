import { setImmediate as settle } from 'node:timers/promises';
import { watchEngine } from '@test/platform/engine-watch';
import { ManualPlayer } from '@test/platform/native/video-player';
import { createTestPlayer, requestOf } from '@test/support/test-player';
import type { AudioTrack, VideoPlayerStatus } from 'expo-video';
import { expect, test } from 'vitest';
import { createLogger, createMemorySink } from '@/core/base';
import type { MediaSource } from '@/core/playback';
import { SystemVideoEngine } from './system-video-engine';

const URL = 'http://tv.example/live/jean/S3cret/12.ts';

function setUp() {
  const player = new ManualPlayer();
  const log = createMemorySink();
  const engine = new SystemVideoEngine(player.native, createLogger(log.sink));
  const watch = watchEngine(engine);
  async function loadFully(source?: Partial<MediaSource>) {
    watch.load(URL, source);
    player.replacements.at(-1)?.resolve();
    await settle();
    watch.events.length = 0;
  }
  return { player, log, engine, loadFully, ...watch };
}

test('a live HLS stream is asked for as such, with its headers and a deep buffer', async () => {
  const { player, loadFully } = setUp();
  await loadFully({ container: 'hls', live: true, headers: { Referer: 'r' } });
  expect(player.replacements[0]?.source).toEqual({ uri: URL, contentType: 'hls', headers: { Referer: 'r' } });
  expect(player.native.bufferOptions).toMatchObject({ preferredForwardBufferDuration: 30 });
});

test.each([
  [null, 'Basic YW5hOnDDqUBzcw=='],
  [{ AUTHORIZATION: 'Bearer 1' }, 'Bearer 1'],
])('an account in the address goes along as a header, unless the source sets %o', async (headers, sent) => {
  const { player, loadFully } = setUp();
  await loadFully({ url: 'http://ana:p%C3%A9%40ss@tv.example/12.ts', headers });
  const source = player.replacements[0]?.source;
  expect([source?.uri, ...Object.values(source?.headers ?? {})]).toEqual(['http://tv.example/12.ts', sent]);
});

const UNREADABLE = 'Source error None of the available extractors (Mp4Extractor) could read the stream.';

test.each<[string, MediaSource['container'], string, string[]]>([
  ['an address of unknown format that no extractor reads is tried', 'unknown', UNREADABLE, ['auto', 'hls']],
  ['one that the server refuses is tried', 'unknown', 'Source error Response code: 404', ['auto']],
  ['an unreadable film is tried', 'mp4', UNREADABLE, ['auto']],
])('%s once in each format that it may have', async (_, container, message, formats) => {
  const { player, load, ofType } = setUp();
  load(URL, { container, startAtMs: 90_000 });
  for (const replacement of player.replacements) {
    replacement.resolve();
    await settle();
    expect([player.currentTime, ofType('error')]).toEqual([90, []]);
    player.fail(message);
  }
  expect(player.replacements.map(({ source }) => source?.contentType)).toEqual(formats);
  expect(ofType('error')).toHaveLength(1);
});

test.each(['resolve', 'reject'] as const)(
  'a load that was stopped does nothing when it comes to %s',
  async (end) => {
    const { player, engine, load, events } = setUp();
    load(URL, { startAtMs: 90_000 });
    engine.stop();
    player.replacements[0]?.[end]();
    await settle();
    expect([player.playWhenReady, player.currentTime, events]).toEqual([false, 0, [{ type: 'loading' }]]);
  },
);

test('a source that fails in both ways gives one error, redacted', async () => {
  const { player, load, ofType } = setUp();
  load(URL);
  player.replacements[0]?.reject(new Error(`Cannot open ${URL}`));
  await settle();
  player.notify('statusChange', { status: 'error' });
  expect(ofType('error').map(({ error }) => error.detail)).toEqual([
    'Error: Cannot open http://tv.example/live/•••/•••/12.ts',
  ]);
});

test('a parked source is given up, and not heard from while the next one loads', async () => {
  const { player, engine, load, loadFully, events } = setUp();
  const speak = () => {
    player.notify('playingChange', { isPlaying: true });
    player.notify('timeUpdate', { currentTime: 300 });
    player.notify('playToEnd');
  };
  await loadFully();
  engine.park();
  player.notify('statusChange', { status: 'loading' });
  speak();
  load(URL);
  speak();
  expect(events).toEqual([{ type: 'loading' }]);
  expect(player.replacements.map(({ source }) => source?.uri)).toEqual([URL, undefined, URL]);
});

test.each([
  [true, ['buffering', 'buffering']],
  [false, ['buffering', 'buffering', 'paused']],
])('after a wait, a player whose playing is %s gives %j', async (playing, types) => {
  const { player, loadFully, events } = setUp();
  await loadFully();
  player.playing = playing;
  player.notify('statusChange', { status: 'loading' });
  player.notify('statusChange', { status: 'readyToPlay' });
  expect(events.map(({ type }) => type)).toEqual(types);
});

test('a film that has ended plays again from its start, or from where it is moved to', async () => {
  const { player, engine, loadFully } = setUp();
  await loadFully();
  for (const [movedToMs, playedFrom] of [
    [null, 0],
    [30_000, 30],
  ]) {
    player.currentTime = 60;
    player.notify('playToEnd');
    if (movedToMs) engine.seek(movedToMs);
    engine.play();
    expect(player.currentTime).toBe(playedFrom);
  }
});

test('a film moved while it opens starts where it was moved to', async () => {
  const { player, engine, load } = setUp();
  load(URL, { startAtMs: 90_000 });
  engine.seek(100_000);
  player.replacements[0]?.resolve();
  await settle();
  expect(player.currentTime).toBe(100);
});

test('an unknown status is logged', async () => {
  const { player, loadFully, events, log } = setUp();
  await loadFully();
  player.notify('statusChange', { status: 'dozing' as VideoPlayerStatus });
  expect([events, log.records()]).toMatchObject([
    [],
    [{ event: 'unknown_status', fields: { status: 'dozing' } }],
  ]);
});

test('the first position comes before the news that a channel plays, which has hours of time shift', async () => {
  const { player, loadFully, events } = setUp();
  await loadFully({ live: true });
  Object.assign(player, { isLive: true, duration: 14_403, currentTime: 14_390 });
  player.getReady();
  expect(events.slice(-2)).toEqual([
    { type: 'time', positionMs: 14_390_000, durationMs: 14_403_000 },
    { type: 'playing' },
  ]);
});

test.each(['setVolume', 'setRate'] as const)('thirty levels in a row end at the last by %s', (method) => {
  const { player, engine } = setUp();
  for (let percent = 70; percent > 40; percent--) engine[method](percent / 100);
  for (let turn = 0; turn < 100; turn++) player.mainThread.catchUp();
  const level = method === 'setVolume' ? player.volume : player.playbackRate;
  expect([player.mainThread.isIdle, level]).toEqual([true, 0.41]);
});

test.each([
  [false, 0.4, null],
  [false, 60, { startMs: 0, endMs: 60_000, live: false }],
  [true, Number.POSITIVE_INFINITY, null],
  [true, 19.9, null],
  [true, 20, { startMs: 0, endMs: 20_000, live: true }],
])('live %s for %d s has the seek window %o', async (live, duration, window) => {
  const { player, engine, loadFully } = setUp();
  await loadFully({ live });
  player.duration = duration;
  expect(engine.seekWindow()).toEqual(window);
});

test.each([
  ['a live stream is never sought closer to its end than it began', true, 40, 90, 70_000],
  ['a channel served as a finished recording keeps its whole length', false, 0, 50, 90_000],
])('%s', async (_, isLive, beganAt, playsAt, endMs) => {
  const { player, engine, loadFully } = setUp();
  await loadFully({ live: true });
  Object.assign(player, { isLive, duration: 60, currentTime: beganAt });
  player.getReady();
  Object.assign(player, { duration: 90, currentTime: playsAt });
  player.runDry();
  player.getReady();
  expect(engine.seekWindow()).toEqual({ startMs: 0, endMs, live: true });
});

test('tracks get a label whatever they declare, and are chosen by valid ids only', async () => {
  const { player, engine, loadFully } = setUp();
  await loadFully();
  const english = { language: 'en', label: '', isDefault: true };
  const nameless = { label: 'Unknown' } as AudioTrack;
  player.availableAudioTracks = [{ language: 'fr', label: 'Français', name: 'AC3 5.1' }, english, nameless];
  player.availableSubtitleTracks = [{ language: '', label: '' }];
  for (const id of ['s:0', 'a:-1', 'a:0.5', 'a:3', 'a:']) engine.selectAudioTrack(id);
  engine.selectSubtitle('s:0');
  engine.selectSubtitle('s:1');
  expect(engine.getTracks()).toEqual({
    audio: [
      { id: 'a:0', language: 'fr', label: 'Français', technical: 'AC3 5.1' },
      { id: 'a:1', language: 'en', label: 'en', technical: null },
      { id: 'a:2', language: 'und', label: 'Piste', technical: null },
    ],
    subtitles: [{ id: 's:0', language: 'und', label: 'Piste', technical: null }],
    selectedAudioId: 'a:1',
    selectedSubtitleId: 's:0',
  });

  engine.selectAudioTrack('a:0');
  engine.selectSubtitle(null);
  expect(engine.getTracks()).toMatchObject({ selectedAudioId: 'a:0', selectedSubtitleId: null });
});

test('the audio in use is the one chosen for this source, never the one told for the source before', async () => {
  const { player, engine, loadFully } = setUp();
  const dubbing = (id: string) => ({ id, language: 'fr', label: 'français' });
  const selected = () => engine.getTracks().selectedAudioId;
  await loadFully();
  player.availableAudioTracks = [dubbing('1'), dubbing('2')];
  engine.selectAudioTrack('a:1');
  player.availableAudioTracks = [dubbing('1'), dubbing('2')];
  expect(selected()).toBe('a:1');

  await loadFully();
  expect(selected()).toBeNull();
  player.availableAudioTracks = [{ id: '1', language: 'en', label: 'anglais' }];
  expect(selected()).toBe('a:0');
});

test.each(['rtsp://tv.example/12', 'http://tv.example/12.isml/Manifest?a=1'])(
  '%s fails without reaching the native player',
  async (url) => {
    const { player, load, ofType } = setUp();
    load(url, { container: 'unknown' });
    await settle();
    expect([player.replacements.length, ofType('error').length]).toEqual([0, 1]);
  },
);

test('under the controller, a stall told in the native order is cut off, and the channel comes back aloud', async () => {
  const { player: native, engine } = setUp();
  const { player, clock } = createTestPlayer({ engine });
  async function letPlay() {
    for (let step = 0; step < 2; step++) {
      for (const replacement of native.replacements) replacement.resolve();
      await clock.advance(500);
    }
    native.notify('statusChange', { status: 'readyToPlay' });
    native.notify('playingChange', { isPlaying: true });
  }
  void player.play(requestOf('live', 'ch', 'a.ts'));
  await letPlay();

  native.notify('statusChange', { status: 'loading' });
  native.notify('playingChange', { isPlaying: false });
  await clock.advance(8000);
  expect(player.getState().status).toBe('loading');

  await letPlay();
  expect([player.getState().status, native.playWhenReady, native.native.muted]).toEqual([
    'playing',
    true,
    false,
  ]);
});

test('under the controller, the pause button answers during a stall, which is still cut off in the end', async () => {
  const { player: native, engine } = setUp();
  const { player, clock } = createTestPlayer({ engine });
  const status = () => player.getState().status;
  void player.play(requestOf('movie', 'film', 'a.mp4'));
  for (let step = 0; step < 2; step++) {
    for (const replacement of native.replacements) replacement.resolve();
    await clock.advance(500);
  }
  native.notify('playingChange', { isPlaying: true });
  native.notify('statusChange', { status: 'loading' });
  native.notify('playingChange', { isPlaying: false });

  const shown = [status()];
  player.togglePause();
  shown.push(status());
  player.togglePause();
  shown.push(status());
  await clock.advance(20_000);
  expect([...shown, status()]).toEqual(['buffering', 'paused', 'buffering', 'loading']);
});
