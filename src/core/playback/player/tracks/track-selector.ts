import type { EngineTracks, MediaTrack, PlayerEngine } from '@/core/playback/player/engine';
import { forcedLast, pickAudioTrack, pickSubtitleTrack, type TrackPreferences } from './track-choice';
import { normalizeLanguage, spokenLanguage, trackForLanguage } from './track-language';
import type { TrackChoice, TrackMemory } from './track-memory';

type TrackSelectorDeps = {
  engine: PlayerEngine;
  trackMemory: TrackMemory;
  trackPreferences: () => TrackPreferences;
};

/**
 * Chooses the tracks of one item: once for each new track list, and never again after the user has. A player
 * forgets its tracks with each load, so the choice is applied again after a reconnect.
 */
export class TrackSelector {
  private audioListKey = '';
  private subtitleListKey = '';
  private audioPinned = false;
  private subtitlePinned = false;
  private audioInUse: MediaTrack | null = null;
  private chosenAudio: MediaTrack | undefined;
  /** Null when subtitles were turned off. */
  private chosenSubtitle: MediaTrack | null | undefined;
  private hasForgottenAudio = false;
  private hasForgottenSubtitle = false;

  constructor(
    private readonly itemId: string,
    private readonly seriesId: string | null,
    private readonly deps: TrackSelectorDeps,
  ) {}

  beforeLoad(): void {
    this.hasForgottenAudio = true;
    this.hasForgottenSubtitle = true;
  }

  /** The same stream may offer other tracks there, so what was chosen since its load is chosen anew. */
  beforeHandOver(): void {
    if (!this.hasForgottenAudio) this.audioListKey = '';
    if (!this.hasForgottenSubtitle) this.subtitleListKey = '';
    this.beforeLoad();
  }

  /** Applies the choice to the engine, and returns the resulting tracks. */
  choose(tracks: EngineTracks): EngineTracks {
    const selectedAudioId = this.chooseAudio(tracks);
    this.audioInUse = tracks.audio.find((track) => track.id === selectedAudioId) ?? null;
    return { ...tracks, selectedAudioId, selectedSubtitleId: this.chooseSubtitle(tracks, this.audioInUse) };
  }

  pinAudio(track: MediaTrack): void {
    const wasInUse = track.id === this.audioInUse?.id;
    this.audioPinned = true;
    this.chosenAudio = track;
    this.audioInUse = track;
    this.deps.engine.selectAudioTrack(track.id);
    // A tap on the only sound of an episode chooses nothing for the others.
    if (this.seriesId === null || !wasInUse) this.remember({ audio: track.language }, { audioId: track.id });
  }

  pinSubtitle(track: MediaTrack | null): void {
    this.subtitlePinned = true;
    this.chosenSubtitle = track;
    this.deps.engine.selectSubtitle(track?.id ?? null);
    this.remember({ subtitle: track?.language ?? null }, { subtitleId: track?.id });
  }

  /** In a series, the place tells two dubbings of a language apart, and forced subtitles from complete ones. */
  private remember(choice: TrackChoice, place: TrackChoice): void {
    const { itemId, seriesId, audioInUse, deps } = this;
    const sound = this.subtitlePinned && { sound: audioInUse ? spokenLanguage(audioInUse) : '' };
    if (seriesId === null) deps.trackMemory.remember(itemId, choice);
    else deps.trackMemory.remember(seriesId, { ...this.recall(), ...choice, ...place, ...sound });
  }

  /** Until its series has an entry, an episode may have its own, from an earlier version of the app. */
  private recall(): TrackChoice {
    const { itemId, seriesId, deps } = this;
    const own = deps.trackMemory.recall(itemId) ?? {};
    return seriesId === null ? own : (deps.trackMemory.recall(seriesId) ?? { ...own, sound: own.audio });
  }

  private chooseAudio({ audio, selectedAudioId }: EngineTracks): string | null {
    const key = trackListKey(audio);
    const isNewList = !this.audioPinned && key !== this.audioListKey;
    this.audioListKey = key;
    if (audio.length === 0 || !(isNewList || this.hasForgottenAudio)) return selectedAudioId;
    this.hasForgottenAudio = false;
    if (isNewList) this.chosenAudio = this.automaticAudio(audio);

    const id = this.chosenAudio && counterpartIn(audio, this.chosenAudio);
    if (id === undefined) return selectedAudioId;
    // Also the one that seems selected: where the device can't decode it, another is heard until it is asked for.
    this.deps.engine.selectAudioTrack(id);
    return id;
  }

  private chooseSubtitle({ subtitles, selectedSubtitleId }: EngineTracks, audioTrack: MediaTrack | null) {
    const key = trackListKey(subtitles);
    const isNewList = !this.subtitlePinned && key !== this.subtitleListKey;
    this.subtitleListKey = key;
    if (subtitles.length === 0 || !(isNewList || this.hasForgottenSubtitle)) return selectedSubtitleId;
    this.hasForgottenSubtitle = false;
    const offered = forcedLast(subtitles, audioTrack);
    if (isNewList) this.chosenSubtitle = this.automaticSubtitle(offered, audioTrack);

    const id = this.chosenSubtitle && counterpartIn(offered, this.chosenSubtitle);
    if (id === undefined || id === selectedSubtitleId) return selectedSubtitleId;
    this.deps.engine.selectSubtitle(id);
    return id;
  }

  private automaticAudio(audio: readonly MediaTrack[]): MediaTrack | undefined {
    const { audio: language, audioId = '' } = this.recall();
    const remembered = language === undefined ? undefined : counterpartIn(audio, { id: audioId, language });
    const id = remembered ?? pickAudioTrack(audio, this.deps.trackPreferences());
    return audio.find((track) => track.id === id);
  }

  private automaticSubtitle(subtitles: readonly MediaTrack[], audioTrack: MediaTrack | null) {
    const { subtitle, subtitleId = '', sound } = this.recall();
    const suits =
      sound === undefined || audioTrack === null || spokenLanguage(audioTrack) === normalizeLanguage(sound);
    const language = suits ? subtitle : undefined;
    if (language === null) return null;
    const remembered =
      language === undefined ? undefined : counterpartIn(subtitles, { id: subtitleId, language });
    const id = remembered ?? pickSubtitleTrack(subtitles, audioTrack, this.deps.trackPreferences());
    return subtitles.find((track) => track.id === id);
  }
}

function trackListKey(tracks: readonly MediaTrack[]): string {
  return tracks.map((track) => track.id).join('|');
}

/** Ids are positions: in another version of the item, only the language says which track is meant. */
function counterpartIn(
  tracks: readonly MediaTrack[],
  { id, language }: Pick<MediaTrack, 'id' | 'language'>,
): string | undefined {
  const isInPlace = tracks.some((track) => track.id === id && track.language === language);
  return isInPlace ? id : (trackForLanguage(tracks, language) ?? undefined);
}
