import { StreamingPlayer } from '@test/platform/native/streaming-player';
import { DrivenClock } from '@test/support/driven-clock';
import { createTestPlayer, requestOf } from '@test/support/test-player';
import type { AudioTrack } from 'expo-video';
import { expect, test } from 'vitest';
import { silentLogger } from '@/core/base';
import { SystemVideoEngine } from './system-video-engine';

const sound = (id: string, language: string): AudioTrack => ({
  id,
  language,
  label: language,
  isDefault: id === '1',
  autoSelect: false,
});
const byDefault = (id: string, language: string) => ({ ...sound(id, language), isDefault: true });
// As HLS names its sounds.
const AC3 = 'audio:Français, 5.1';
const DOLBY = { sounds: [sound(AC3, 'fr'), sound('eac3', 'en')] };
const MIXED = { sounds: [...DOLBY.sounds, sound('mp2', 'en'), sound('aac', 'fr')] };
const PLAIN = { sounds: [sound('aac', 'fr')] };
const BLACK = { ...PLAIN, hasPicture: false };

function setUp(streams: StreamingPlayer['streams']) {
  const clock = new DrivenClock();
  const native = new StreamingPlayer(clock);
  Object.assign(native, { streams, undecodableIds: [AC3, 'eac3'] });
  const told: string[] = [];
  const languages: string[] = [];
  const { player } = createTestPlayer({
    onTrackLanguages: (variantId, { audio }) => languages.push(`${variantId}: ${audio}`),
    onAudioLanguages: (variantId, language) => languages.push(`${variantId}: ${language}`),
    engine: new SystemVideoEngine(native.native, silentLogger),
    timers: clock,
    now: clock.now,
    onSoundless: () => told.push(player.getState().variantId ?? ''),
  });
  return {
    native,
    told,
    languages,
    player,
    async watch(...paths: string[]) {
      const kind = paths[0]?.startsWith('live/') ? 'live' : 'movie';
      void player.play({ ...requestOf(kind, paths.join(), ...paths), startAtMs: 600_000 });
      await clock.advance(30_000);
      const { status, variantId } = player.getState();
      return [status, variantId, native.heard];
    },
    advance: (ms: number) => clock.advance(ms),
    opened: () => native.replacements.flatMap(({ source }) => source?.uri?.split('/').at(-1) ?? []),
  };
}

test('a French sound that the phone can’t decode gives way to the next French one, at the same place', async () => {
  const { native, player, told, watch, advance, opened } = setUp({ 'a.mkv': MIXED });
  expect(await watch('a.mkv', 'b.mkv')).toEqual(['playing', 'a.mkv', 'aac']);
  expect([opened(), player.getState().audioTracks.length]).toEqual([['a.mkv', 'a.mkv'], 3]);
  expect(native.currentTime).toBeGreaterThanOrEqual(600);

  native.fail('reset');
  await advance(5000);
  expect([native.heard, opened().length, told]).toEqual(['aac', 3, []]);
});

test.each([
  ['a lone Dolby sound, in the next version', [sound(AC3, 'und')], 'b.mkv', 'fr', ['a.mkv', 'b.mkv']],
  [
    'a Dolby one marked as the default, under its name',
    [byDefault(AC3, 'fr'), sound('aac', 'en')],
    'a.mkv',
    'en',
    ['a.mkv', 'a.mkv'],
  ],
  ['a lone one, at once', [sound('aac', 'fr')], 'a.mkv', 'fr', ['a.mkv']],
  [
    'one marked as the default, at once',
    [byDefault('aac', 'fr'), sound('mp2', 'en')],
    'a.mkv',
    'fr',
    ['a.mkv'],
  ],
])('the first film of the day is heard: with %s', async (_, sounds, played, language, expected) => {
  const { player, watch, opened } = setUp({ 'a.mkv': { sounds }, 'b.mkv': PLAIN });
  expect(await watch('a.mkv', 'b.mkv')).toEqual(['playing', played, 'aac']);
  const { audioTracks, audioTrackId } = player.getState();
  expect(audioTracks.find(({ id }) => id === audioTrackId)?.language).toBe(language);
  expect(opened()).toEqual(expected);
});

test.each([
  ['the next sound', [sound(AC3, 'fr'), sound('aac', 'en')], 'a.m3u8', ['a.m3u8', 'a.m3u8']],
  ['the next version', DOLBY.sounds, 'b.m3u8', ['a.m3u8', 'a.m3u8', 'b.m3u8']],
])(
  'a Dolby sound gives way to %s even where the error names it otherwise',
  async (_, sounds, played, expected) => {
    const { native, watch, opened } = setUp({ 'a.m3u8': { sounds }, 'b.m3u8': PLAIN });
    native.namesSoundsInErrors = false;
    expect(await watch('a.m3u8', 'b.m3u8')).toEqual(['playing', played, 'aac']);
    expect(opened()).toEqual(expected);
  },
);

test('a film shows the sound that is heard, whatever was chosen for the one before', async () => {
  const { player, watch } = setUp({
    'a.mkv': PLAIN,
    'b.mkv': { sounds: [byDefault('mp2', 'en'), sound('aac 2', 'de')] },
  });
  await watch('a.mkv');
  expect([await watch('b.mkv'), player.getState().audioTrackId]).toEqual([
    ['playing', 'b.mkv', 'mp2'],
    'a:0',
  ]);
});

test.each([
  ['plays', 0],
  ['still loads', 1500],
])('the subtitles are chosen anew when a film loses its sound while it %s', async (_, bufferingMs) => {
  const sounds = [sound(AC3, 'fr'), sound('aac', 'en')];
  const { native, watch } = setUp({ 'a.mkv': { sounds, subtitles: [sound('1', 'en'), sound('2', 'fr')] } });
  native.bufferingMs = bufferingMs;
  expect([await watch('a.mkv'), native.subtitleTrack?.id]).toEqual([['playing', 'a.mkv', 'aac'], '2']);
});

test('an English version gets French subtitles where it replaces a French one whose sound can’t be decoded', async () => {
  const subtitles = [sound('1', 'fr')];
  const { native, watch } = setUp({
    'a.mkv': { sounds: [sound(AC3, 'fr')], subtitles },
    'b.mkv': { sounds: [sound('aac', 'en')], subtitles },
  });
  expect([await watch('a.mkv', 'b.mkv'), native.subtitleTrack?.id]).toEqual([
    ['playing', 'b.mkv', 'aac'],
    '1',
  ]);
});

test.each([
  ['beside another', [sound(AC3, 'fr'), sound('aac', 'en')], ['a.mkv: fr,en']],
  ['alone', [sound(AC3, 'fr')], ['a.mkv: fr', 'a.mkv: fr']],
])(
  'a sound that the phone can’t decode still counts among the languages of the film, %s',
  async (_, sounds, told) => {
    const { languages, watch } = setUp({ 'a.mkv': { sounds } });
    await watch('a.mkv');
    await watch('a.mkv');
    expect(languages).toEqual(told);
  },
);

test('a paused film whose new sound can’t be decoded stays paused, with the subtitles of the user', async () => {
  const sounds = [sound('aac', 'fr'), sound(AC3, 'en')];
  const { native, player, watch, advance } = setUp({
    'a.mkv': { sounds, subtitles: [sound('1', 'en'), sound('2', 'fr')] },
  });
  await watch('a.mkv');
  player.selectSubtitle('s:0');
  player.togglePause();
  player.selectAudio('a:1');
  await advance(5000);
  expect([player.getState().status, native.playing, native.subtitleTrack?.id]).toEqual([
    'paused',
    false,
    '1',
  ]);
  player.togglePause();
  expect([native.heard, native.native.muted]).toEqual(['aac', false]);
});

test('a film without a sound for this phone gives way to its next version, also the next time', async () => {
  const { told, watch, opened } = setUp({ 'a.mkv': DOLBY, 'b.mkv': PLAIN });
  for (let time = 0; time < 2; time++) {
    expect(await watch('a.mkv', 'b.mkv')).toEqual(['playing', 'b.mkv', 'aac']);
  }
  expect([opened(), told]).toEqual([['a.mkv', 'a.mkv', 'b.mkv', 'b.mkv'], []]);
});

test.each([
  ['in silence', [sound(AC3, 'fr')], 0, null],
  ['in silence, with two', DOLBY.sounds, 0, null],
  ['with its next sound', [byDefault(AC3, 'fr'), sound('aac', 'fr')], 0, 'aac'],
  ['with its next sound after a slow start', [byDefault(AC3, 'fr'), sound('aac', 'fr')], 1500, 'aac'],
])(
  'where the panel refuses a stream right after another, the only version plays %s',
  async (_, sounds, bufferingMs, heard) => {
    const { native, player, watch } = setUp({ 'a.mkv': { sounds } });
    Object.assign(native, { refusalMs: 900, bufferingMs });
    const failures = new Set();
    player.subscribe(() => failures.add(player.getState().failure));
    expect(await watch('a.mkv')).toEqual(['playing', 'a.mkv', heard]);
    expect([...failures]).toEqual([null]);
  },
);

test('a panel’s channel whose only sound can’t be decoded is opened once, from the second time on', async () => {
  const { watch, opened } = setUp({ '1.ts': { sounds: [sound(AC3, 'fr')] } });
  const path = 'live/u/p/1.ts';
  for (let time = 0; time < 2; time++) expect(await watch(path)).toEqual(['playing', path, null]);
  expect(opened()).toEqual(['1.ts', '1.ts', '1.ts']);
});

test('where the panel refuses a stream right after another, a channel is heard by its next version', async () => {
  const { native, watch } = setUp({ '1.ts': { sounds: [sound(AC3, 'fr')] }, '2.ts': PLAIN, '3.ts': PLAIN });
  native.refusalMs = 900;
  for (let time = 0; time < 2; time++) {
    await watch('live/u/p/3.ts');
    const [, played, heard] = await watch('live/u/p/1.ts', 'live/u/p/2.ts');
    expect([played, heard]).toEqual(['live/u/p/2.ts', 'aac']);
  }
});

test('a film waits for its other sound where the panel refuses it, rather than play a mute version', async () => {
  const { native, watch } = setUp({ '1.mkv': MIXED, '2.mkv': DOLBY, '3.mkv': PLAIN });
  Object.assign(native, { refusalMs: 900, bufferingMs: 500 });
  await watch('3.mkv');
  expect(await watch('1.mkv', '2.mkv')).toEqual(['playing', '1.mkv', 'aac']);
});

test('a channel whose sound has changed is opened first again, once it was heard', async () => {
  const { native, watch } = setUp({ '1.ts': { sounds: [sound(AC3, 'fr')] }, '2.ts': PLAIN });
  const paths = ['live/u/p/1.ts', 'live/u/p/2.ts'] as const;
  await watch(...paths);
  native.streams['1.ts'] = PLAIN;
  expect(await watch(...paths)).toEqual(['playing', paths[1], 'aac']);
  expect(await watch(paths[0])).toEqual(['playing', paths[0], 'aac']);
  expect(await watch(...paths)).toEqual(['playing', paths[0], 'aac']);
});

test('its last version plays in silence, which is told once and ends with the film', async () => {
  const { native, told, watch, advance } = setUp({ 'a.mkv': DOLBY, 'c.mkv': PLAIN });
  expect(await watch('a.mkv')).toEqual(['playing', 'a.mkv', null]);
  native.fail('reset');
  await advance(5000);
  expect([native.playing, told]).toEqual([true, ['a.mkv']]);
  expect(await watch('c.mkv')).toEqual(['playing', 'c.mkv', 'aac']);
});

test.each([
  ['by another sound', MIXED, ['a.mkv', 'aac'], ['a.mkv', 'a.mkv', 'a.mkv']],
  ['by the next version', DOLBY, ['b.mkv', 'aac'], ['a.mkv', 'a.mkv', 'b.mkv', 'b.mkv']],
])('a Dolby decoder that fails is replaced %s', async (_, stream, heard, expected) => {
  const { native, watch, opened } = setUp({ 'a.mkv': stream, 'b.mkv': PLAIN });
  Object.assign(native, { brokenIds: native.undecodableIds, undecodableIds: [] });
  for (let time = 0; time < 2; time++) {
    expect(await watch('a.mkv', 'b.mkv')).toEqual(['playing', ...heard]);
  }
  expect(opened()).toEqual(expected);
});

test('a film whose only sound has a Dolby decoder that fails plays in silence, also the next time', async () => {
  const { native, told, watch } = setUp({ 'a.mkv': DOLBY });
  Object.assign(native, { brokenIds: native.undecodableIds, undecodableIds: [] });
  for (let time = 0; time < 2; time++) expect(await watch('a.mkv')).toEqual(['playing', 'a.mkv', null]);
  expect(told).toEqual(['a.mkv', 'a.mkv']);
});

test.each([
  ['alone', [sound('eac3', 'fr')]],
  ['beside another', [sound('eac3', 'en'), sound('aac', 'de')]],
])('a Dolby sound that has played before comes back when its decoder fails, %s', async (_, sounds) => {
  const { native, watch, advance, opened } = setUp({ 'a.mkv': { sounds }, 'b.mkv': PLAIN });
  native.undecodableIds = [];
  await watch('a.mkv', 'b.mkv');
  native.failToDecode('eac3', 'YES Decoder failed: c2.dolby.eac3.decoder');
  await advance(5000);
  expect([native.heard, opened()]).toEqual(['eac3', ['a.mkv', 'a.mkv']]);
});

test.each([
  ['is left when its Dolby decoder fails', 'eac3', 'failed: c2.dolby.eac3.decoder', 'mp2'],
  ['is left when its Dolby decoder doesn’t start', 'eac3', 'init failed: c2.dolby.eac3.decoder', 'mp2'],
  ['comes back when any other decoder fails', 'aac', 'failed: c2.android.aac.decoder', 'aac'],
])('a sound that the user has just asked for %s', async (_, id, reason, heard) => {
  const { native, player, watch, advance } = setUp({
    'a.mkv': { sounds: [sound('mp2', 'en'), sound(id, 'de')] },
  });
  native.undecodableIds = [];
  await watch('a.mkv');
  player.selectAudio('a:1');
  await advance(1000);
  native.failToDecode(id, `YES Decoder ${reason}`);
  await advance(5000);
  expect(native.heard).toBe(heard);
});

test('a film whose Dolby sound is known to fail is opened once, also after other films', async () => {
  const { native, watch, opened } = setUp({
    'a.mkv': { sounds: [sound('eac3', 'fr'), sound('aac', 'en'), sound('aac 2', 'de')] },
    'b.mkv': { sounds: [sound('mp2', 'fr')] },
  });
  Object.assign(native, { brokenIds: ['eac3'], undecodableIds: [] });
  for (const path of ['a.mkv', 'b.mkv', 'a.mkv']) await watch(path);
  expect([native.heard, opened()]).toEqual(['aac', ['a.mkv', 'a.mkv', 'b.mkv', 'a.mkv']]);
});

test('a film is given up when the player goes on taking a sound that fails', async () => {
  const { native, watch } = setUp({
    'a.mkv': { sounds: [sound('eac3', 'fr'), sound('aac', 'en')] },
    'b.mkv': PLAIN,
  });
  Object.assign(native, { brokenIds: ['eac3'], undecodableIds: [] });
  Object.defineProperty(native, 'audioTrack', { set: () => undefined });
  expect(await watch('a.mkv', 'b.mkv')).toEqual(['playing', 'b.mkv', 'aac']);
});

test('a picture that fails costs no sound', async () => {
  const { native, watch, advance } = setUp({ 'a.mkv': { sounds: [sound('aac', 'fr'), sound('mp2', 'en')] } });
  await watch('a.mkv');
  native.fail(
    'MediaCodecVideoRenderer error, index=0, format=Format(0, null), format_supported=NO_EXCEEDS_CAPABILITIES',
  );
  await advance(5000);
  expect(native.heard).toBe('aac');
});

test('a Dolby sound that the player still asks for is replaced, also the second time', async () => {
  const { player, watch, opened } = setUp({
    'a.mkv': { sounds: [sound(AC3, 'fr'), sound('aac', 'en')] },
    'b.mkv': { sounds: [sound(AC3, 'fr')] },
    'c.mkv': { sounds: [byDefault('mp2', 'en'), sound('aac 2', 'de')] },
  });
  await watch('a.mkv');
  await watch('b.mkv', 'c.mkv');
  const failures = new Set();
  player.subscribe(() => failures.add(player.getState().failure));
  expect(await watch('a.mkv')).toEqual(['playing', 'a.mkv', 'aac']);
  expect([...failures]).toEqual([null]);
  expect(opened()).toEqual(['a.mkv', 'a.mkv', 'b.mkv', 'c.mkv', 'a.mkv', 'a.mkv']);
});

test.each([
  ['gives way to the next one at once', { 'a.mkv': BLACK, 'b.mkv': PLAIN }, 'b.mkv', ['a.mkv', 'b.mkv']],
  ['plays on when it is the last', { 'b.mkv': BLACK, 'a.mkv': BLACK }, 'b.mkv', ['a.mkv', 'b.mkv']],
])('a version that would only be heard %s', async (_, streams, played, expected) => {
  const { watch, opened } = setUp(streams);
  expect(await watch('a.mkv', 'b.mkv')).toEqual(['playing', played, 'aac']);
  expect(opened()).toEqual(expected);
});
