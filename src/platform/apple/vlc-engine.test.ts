/*
 * Checks how `VlcEngine` translates between the app's engine interface and VLC's commands and
 * reports. `setUp` replaces the native side with mocks that record each command, and `reports`
 * plays the part of VLC sending events. The tests then compare the recorded calls, or the events
 * and figures that the engine gives back.
 */
import { settle } from '@test/support/driven-clock';
import { expect, test, vi } from 'vitest';
import { Emitter } from '@/core/base';
import type { EngineEvent, MediaSource } from '@/core/playback';
import { VlcEngine } from './vlc-engine';
import type { VlcEvent } from './vlc-native';

const FILM: MediaSource = {
  url: 'http://tv.test/a.mkv',
  container: 'mkv',
  headers: null,
  live: false,
  startAtMs: 5000,
};

function setUp() {
  const reports = new Emitter<VlcEvent>();
  const command = () => vi.fn(async (..._: unknown[]) => {});
  const native = {
    load: command(),
    play: command(),
    pause: command(),
    stop: command(),
    seek: command(),
    setMuted: command(),
    setVolume: command(),
    setDeinterlace: command(),
    selectSubtitle: command(),
    subscribe: (listener: (event: VlcEvent) => void) => reports.subscribe(listener),
  };
  const engine = new VlcEngine(native, { liveDeinterlace: 'on' });
  const events: EngineEvent[] = [];
  engine.subscribe((event) => events.push(event));
  return { native, reports, engine, events };
}

test('a channel gets a shorter cache than a film, and the deinterlacer', () => {
  const { native, engine } = setUp();
  engine.load(FILM);
  engine.load({ ...FILM, live: true, startAtMs: 0 });
  // The last argument is the cache in milliseconds: 15 s for the film, 6 s for the channel.
  expect(native.load.mock.calls).toEqual([
    [FILM.url, 5000, null, 15_000],
    [FILM.url, 0, null, 6000],
  ]);
  expect(native.setDeinterlace.mock.calls).toEqual([[-1], [1]]);
});

test('tracks, figures and length come from what VLC reports', () => {
  const { reports, engine } = setUp();
  engine.load(FILM);
  reports.emit({ type: 'time', positionMs: 1, durationMs: 60_000, hasVideo: true, demuxBitrate: 0.5 });
  const audio = [
    { id: -1, name: 'Disable' },
    { id: 4, name: 'Track 1 - [ VFF ]', language: 'fre' },
    { id: 7 },
  ];
  reports.emit({ type: 'tracks', audio, subtitles: [], selectedAudioId: 7, selectedSubtitleId: -1 });
  // The entry with id -1 means no track: it leaves the list, and as a selection it becomes null.
  // The nameless track is numbered by its place among those that remain, hence 2.
  expect(engine.getTracks()).toMatchObject({
    audio: [
      { id: 'a:4', language: 'fr', label: 'VFF' },
      { id: 'a:7', language: 'und', label: 'Piste 2' },
    ],
    selectedAudioId: 'a:7',
    selectedSubtitleId: null,
  });
  // A reported rate of 0.5 becomes 4000 kbit/s, a factor of 8000.
  expect([engine.stats(), engine.hasVideo(), engine.seekWindow()?.endMs]).toEqual([
    { bitrateKbps: 4000 },
    true,
    60_000,
  ]);
});

test('commands reach VLC in its own units, and nonsense doesn’t', () => {
  const { native, engine } = setUp();
  for (const level of [0.333, 7, Number.NaN]) engine.setVolume(level);
  for (const positionMs of [-5, Number.NaN]) engine.seek(positionMs);
  for (const id of ['s:3', 's:x', null]) engine.selectSubtitle(id);
  const sent = [native.setVolume, native.seek, native.selectSubtitle].map(({ mock }) => mock.calls.flat());
  // Volume is sent as a percentage with 100 as the ceiling, also for NaN. A seek to -5 becomes 0,
  // while a seek to NaN and the malformed id "s:x" send nothing. Null turns subtitles off with -1.
  expect(sent).toEqual([[33, 100, 100], [0], [3, -1]]);
});

test('only the current load can fail, without its password; after a stop nothing is heard', async () => {
  const { native, reports, engine, events } = setUp();
  native.load.mockRejectedValue(new Error('Cannot open http://tv.test/?password=secret'));
  engine.load(FILM);
  engine.load(FILM);
  await settle();
  engine.stop();
  reports.emit({ type: 'playing' });
  // Both loads are rejected, but the first was already replaced, so there is one error. The
  // "playing" sent after the stop is missing too.
  expect(events.map(({ type }) => type)).toEqual(['loading', 'loading', 'error']);
  expect(JSON.stringify(events)).not.toContain('secret');
});
