/*
 * Checks the choice of tracks twice: first the rules alone, on hand-written lists, then the same
 * rules acting through a test player. In the player tests, engine.tracks is what the engine offers
 * and also where the resulting selection can be read back. Ids are positions such as a:0 and s:1,
 * so one id may mean different languages in different lists. Tests that start several items on one
 * player rely on its track memory to carry a choice over.
 */
import { createTestPlayer, requestOf } from '@test/support/test-player';
import { describe, expect, test, vi } from 'vitest';
import type { EngineTracks, MediaTrack } from '@/core/playback/player/engine';
import { DEFAULT_TRACK_PREFERENCES, pickAudioTrack, pickSubtitleTrack } from './track-choice';
import { playbackAudioLanguage, trackPresentation } from './track-language';

/** Each track is written "language", "language|label" or "language|label|technical". */
function tracksOf(prefix: 'a' | 's', ...written: string[]): MediaTrack[] {
  return written.map((text, index) => {
    const [language = '', label = language, technical = null] = text.split('|');
    return { id: `${prefix}:${index}`, language, label, technical };
  });
}

describe('rules', () => {
  // In the first row VFQ scores 998 and VFF 1000, so the third track wins. In the third row "VF
  // VOSTFR" counts as VOSTFR and ties with the next track at 996; the earlier one stays.
  test.each([
    [['eng', 'fra|VFQ', ' FRE |vff 5.1'], 'a:2'],
    [['und|VF', 'en-US'], 'a:0'],
    [['fr_CA', 'fr|VF VOSTFR', 'fr|VOSTFR'], 'a:1'],
    [['eng', 'deu', 'und|VFX'], null],
  ])('of the audio tracks %j, %s is picked', (audio, id) => {
    expect(pickAudioTrack(tracksOf('a', ...audio), DEFAULT_TRACK_PREFERENCES)).toBe(id);
  });

  test('the order of languages counts before the order of versions', () => {
    // English ranks first and scores 994 without a marker; French ranks second and gets 900 in
    // spite of VFF.
    const preferences = { ...DEFAULT_TRACK_PREFERENCES, preferredLanguages: ['eng', 'fr'] };
    expect(pickAudioTrack(tracksOf('a', 'fr|VFF', 'en'), preferences)).toBe('a:1');
  });

  // Subtitles come on only when the audio is known to be foreign: VO is enough to tell that, a
  // bare "und" is not.
  test.each([
    ['eng', ['deu', 'fre'], true, 's:1'],
    ['eng', ['und|VOSTFR'], true, 's:0'],
    ['und|VO', ['fr'], true, 's:0'],
    ['eng', ['fr'], false, null],
    ['und|VF', ['fr'], true, null],
    ['und', ['fr'], true, null],
  ])(
    'under %s audio, of the subtitles %j (wanted: %s), %s is picked',
    (audio, subtitles, includeVostfr, id) => {
      const [audioTrack = null] = tracksOf('a', audio);
      const preferences = { ...DEFAULT_TRACK_PREFERENCES, includeVostfr };
      expect(pickSubtitleTrack(tracksOf('s', ...subtitles), audioTrack, preferences)).toBe(id);
    },
  );

  test.each([
    ['fra|Français|AC3 5.1', 'FR', 'Français · AC3 5.1'],
    ['eng', 'EN', null],
    ['und|VOSTFR', 'VOSTFR', null],
    ['hin|Hindi', 'Piste', 'Hindi'],
    ['und|Piste', 'Piste', null],
  ])('%s is titled %s', (track, title, technical) => {
    expect(tracksOf('a', track).map(trackPresentation)).toEqual([{ title, technical }]);
  });

  // In the last row "Originalton" is not the whole word "original", and the track that has it
  // comes fourth, past the first three places.
  test.each([
    [['fra', 'eng|Original'], 'fr'],
    [['und', 'eng|English (original)'], 'en'],
    [['und', 'deu|Originalton', 'ita', 'eng|Original'], null],
  ])('a stream with the audio %j speaks %s', (audio, language) => {
    expect(playbackAudioLanguage(tracksOf('a', ...audio), 'a:0')).toBe(language);
  });
});

describe('in the player', () => {
  const film = requestOf('movie', 'film', 'a.mkv', 'b.mkv');
  const bilingual: EngineTracks = {
    audio: tracksOf('a', 'eng', 'fra'),
    subtitles: tracksOf('s', 'eng', 'fra'),
    selectedAudioId: 'a:0',
    selectedSubtitleId: 's:0',
  };

  test('preferences choose first; the user’s choice then holds, and comes back with the item', async () => {
    const { player, engine, start } = createTestPlayer();
    engine.tracks = bilingual;
    await start(film);
    // French audio calls for no subtitles, so s:0 is the engine's own selection, left as it was.
    expect(player.getState()).toMatchObject({ audioTrackId: 'a:1', subtitleTrackId: 's:0' });

    player.selectAudio('a:0');
    player.selectAudio('a:9');
    player.selectSubtitle(null);
    // A longer list would bring a new automatic choice if the user had not picked by hand.
    engine.tracks = { ...engine.tracks, audio: tracksOf('a', 'eng', 'fra', 'ita') };
    engine.tick(1000);
    expect(player.getState()).toMatchObject({ audioTrackId: 'a:0', subtitleTrackId: null });

    // The languages have changed places, so the remembered language, not the old id, must lead to
    // a:1.
    engine.tracks = { ...bilingual, audio: tracksOf('a', 'fr', 'en') };
    await start(film);
    expect(engine.tracks).toMatchObject({ selectedAudioId: 'a:1', selectedSubtitleId: null });
  });

  describe('in a series', () => {
    const DUBBED = ['fra|VFF', 'fra|VFQ', 'eng'];

    function watchSeries() {
      const { player, engine, start } = createTestPlayer();
      // VFQ before VFF makes a:1 the automatic choice in DUBBED, not simply its first French
      // track.
      const audioVersionOrder = ['VFQ', 'VFF'];
      player.setTrackPreferences({ preferredLanguages: ['fr'], audioVersionOrder, includeVostfr: false });
      return {
        player,
        async play(id: string, audio: string[]) {
          engine.tracks = { ...bilingual, audio: tracksOf('a', ...audio), selectedSubtitleId: null };
          await start(requestOf('series-episode', id, 'a.mkv'));
          const { audioTrackId, subtitleTrackId } = player.getState();
          return [audioTrackId, subtitleTrackId];
        },
      };
    }

    // Remembered subtitles return only with the sound they were chosen for: s:1 follows English
    // into an episode that has it, but stays off where only French is offered. The order of the
    // two picks makes no difference, because a change of audio after the subtitles updates the
    // remembered sound.
    test.each([
      ['English with French subtitles', ['a:2', 's:1'], 'sr_1:s1e2', DUBBED, ['a:2', 's:1']],
      ['French subtitles with English', ['s:1', 'a:2'], 'sr_1:s2e1', DUBBED, ['a:2', 's:1']],
      ['English with French subtitles', ['a:2', 's:1'], 'sr_1:s1e2', ['fra'], ['a:0', null]],
      ['French subtitles with English', ['s:1', 'a:2'], 'sr_1:s1e2', ['fra'], ['a:0', null]],
      ['English with French subtitles', ['a:2', 's:1'], 'sr_2:s1e2', DUBBED, ['a:1', null]],
      ['French subtitles alone', ['s:1'], 'sr_1:s1e2', DUBBED, ['a:1', 's:1']],
      ['French subtitles alone', ['s:1'], 'sr_1:s1e2', ['eng'], ['a:0', null]],
      ['English, then French again', ['a:2', 'a:1'], 'sr_1:s1e2', DUBBED, ['a:1', null]],
    ])('who chose %s (%j) for sr_1:s1e1 gets in %s, of %j, %j', async (_, choice, id, audio, tracks) => {
      const { player, play } = watchSeries();
      await play('sr_1:s1e1', DUBBED);
      for (const track of choice) player[track.startsWith('a') ? 'selectAudio' : 'selectSubtitle'](track);
      expect(await play(id, audio)).toEqual(tracks);
    });

    test('who goes back to French in a later episode is rid of the subtitles too', async () => {
      const { player, play } = watchSeries();
      await play('sr_1:s1e1', DUBBED);
      player.selectAudio('a:2');
      player.selectSubtitle('s:1');
      expect(await play('sr_1:s1e2', DUBBED)).toEqual(['a:2', 's:1']);
      // The subtitles aren't touched in this episode, so the sound remembered with them stays
      // English and doesn't fit the French audio of the next one.
      player.selectAudio('a:1');
      expect(await play('sr_1:s1e3', DUBBED)).toEqual(['a:1', null]);
    });

    test('forced subtitles bring no complete ones to the next episodes', async () => {
      const { player, engine, start } = createTestPlayer();
      const subtitles = tracksOf('s', 'fra|Français', 'fra|Français (forcés)');
      engine.tracks = { ...bilingual, subtitles, selectedSubtitleId: 's:1' };
      await start(requestOf('series-episode', 'sr_1:s1e1', 'a.mkv'));
      // Language alone would lead to s:0 in the next episode; the remembered id keeps the forced
      // track.
      player.selectSubtitle('s:1');
      engine.tracks = { ...engine.tracks, selectedSubtitleId: null };
      await start(requestOf('series-episode', 'sr_1:s1e2', 'a.mkv'));
      expect(player.getState().subtitleTrackId).toBe('s:1');
    });

    test('what was once remembered for an episode holds, and passes on with the next choice', async () => {
      const { player, play } = watchSeries();
      // Stored under the episode, not its series, so it has no effect on s1e2 until a pick in s1e1
      // writes the series entry.
      player.trackMemory.remember('sr_1:s1e1', { audio: 'eng', subtitle: 'fra' });
      expect(await play('sr_1:s1e2', DUBBED)).toEqual(['a:1', null]);
      expect(await play('sr_1:s1e1', DUBBED)).toEqual(['a:2', 's:1']);
      player.selectAudio('a:1');
      expect(await play('sr_1:s1e2', DUBBED)).toEqual(['a:1', null]);
    });
  });

  const withForced = ['fra|Français|SRT_FORCED', 'fra|Français'];
  // Forced subtitles give way only under audio known to be in another language. Under French or
  // undetermined audio the list order stands, and a lone forced track is still taken.
  test.each([
    ['eng', withForced, 'nothing', 's:1'],
    ['eng', ['fra|Sous-titres forcés', 'eng', 'fra'], 'fra', 's:2'],
    ['eng', ['fra|Français (forcés)'], 'fra', 's:0'],
    ['fra', withForced, 'fra', 's:0'],
    ['und', withForced, 'fra', 's:0'],
  ])(
    'under %s audio, of the subtitles %j, with %s remembered, %s is shown',
    async (audio, subtitles, remembered, id) => {
      const { player, engine, start } = createTestPlayer();
      engine.tracks = { ...bilingual, audio: tracksOf('a', audio), subtitles: tracksOf('s', ...subtitles) };
      if (remembered !== 'nothing') player.trackMemory.remember('film', { subtitle: remembered });
      await start(film);
      expect(player.getState().subtitleTrackId).toBe(id);
    },
  );

  // The ids are a:0 and a:1 in both rows, so an id alone can't tell that French has moved from a:1
  // to a:0.
  test.each([
    ['the same stream', bilingual.audio, 'a:1'],
    ['a version with its tracks in another order', tracksOf('a', 'fr', 'en'), 'a:0'],
  ])('what was chosen, by hand or not, is chosen again in %s', async (_, audio, selectedAudioId) => {
    const { player, engine, clock, start } = createTestPlayer();
    engine.tracks = bilingual;
    await start(film);
    player.selectSubtitle('s:1');
    // Holds from the next film on.
    player.setTrackPreferences({ ...DEFAULT_TRACK_PREFERENCES, preferredLanguages: ['en'] });

    engine.fail();
    // The selections are emptied, so the expected ids have to come from the choice being applied
    // again.
    engine.tracks = { ...bilingual, audio, selectedAudioId: null, selectedSubtitleId: null };
    await clock.advance(600);
    expect(engine.tracks).toMatchObject({ selectedAudioId, selectedSubtitleId: 's:1' });
  });

  test('a quiet second publishes once, even when the engine refuses every question', async () => {
    const { player, engine, start } = createTestPlayer();
    engine.getTracks = engine.seekWindow = () => {
      throw new Error('released');
    };
    await start(film);
    const listener = vi.fn();
    player.subscribe(listener);
    engine.tick(1000);
    expect(listener).toHaveBeenCalledTimes(1);
  });

  test('each version of a film reports its own languages once; live television reports none', async () => {
    const hooks = { onTrackLanguages: vi.fn(), onAudioLanguages: vi.fn() };
    const { engine, clock, start } = createTestPlayer(hooks);
    engine.tracks = bilingual;
    await start(requestOf('live', 'ch', 'a.ts'));

    // Set afresh because choosing tracks for the live item can change the selection held here, and
    // a:0 must be the default again.
    engine.tracks = bilingual;
    engine.answer = () => 'silence';
    await start(film);
    engine.tick(0);
    engine.tick(0);
    engine.fail();
    await clock.advance(0);
    engine.tracks = { ...bilingual, audio: tracksOf('a', 'deu', 'ita'), selectedAudioId: 'a:1' };
    engine.tick(0);

    expect(hooks.onTrackLanguages.mock.calls).toEqual([
      ['a.mkv', { audio: ['eng', 'fra'], subtitles: ['eng', 'fra'] }],
      ['b.mkv', { audio: ['deu', 'ita'], subtitles: ['eng', 'fra'] }],
    ]);
    // The stream's default track counts, not the chosen one: a.mkv reports English although the
    // preferences pick French.
    expect(hooks.onAudioLanguages.mock.calls).toEqual([
      ['a.mkv', 'en'],
      ['b.mkv', 'it'],
    ]);
  });
});
