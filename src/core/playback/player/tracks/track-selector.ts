import type { EngineTracks, MediaTrack, PlayerEngine } from '@/core/playback/player/engine';
import { forcedLast, pickAudioTrack, pickSubtitleTrack, type TrackPreferences } from './track-choice';
import { trackForLanguage } from './track-language';
import type { TrackMemory } from './track-memory';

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
  private chosenAudio: MediaTrack | undefined;
  /** Null when subtitles were turned off. */
  private chosenSubtitle: MediaTrack | null | undefined;
  private hasForgottenAudio = false;
  private hasForgottenSubtitle = false;

  constructor(
    private readonly itemId: string,
    private readonly deps: TrackSelectorDeps,
  ) {}

  beforeLoad(): void {
    this.hasForgottenAudio = true;
    this.hasForgottenSubtitle = true;
  }

  /** The same stream may offer other tracks there. */
  beforeHandOver(): void {
    this.beforeLoad();
    this.audioListKey = '';
    this.subtitleListKey = '';
  }

  /** Applies the choice to the engine, and returns the resulting tracks. */
  choose(tracks: EngineTracks): EngineTracks {
    const selectedAudioId = this.chooseAudio(tracks);
    const audioTrack = tracks.audio.find((track) => track.id === selectedAudioId) ?? null;
    return { ...tracks, selectedAudioId, selectedSubtitleId: this.chooseSubtitle(tracks, audioTrack) };
  }

  pinAudio(track: MediaTrack): void {
    this.audioPinned = true;
    this.chosenAudio = track;
    this.deps.engine.selectAudioTrack(track.id);
    this.deps.trackMemory.remember(this.itemId, { audio: track.language });
  }

  pinSubtitle(track: MediaTrack | null): void {
    this.subtitlePinned = true;
    this.chosenSubtitle = track;
    this.deps.engine.selectSubtitle(track?.id ?? null);
    this.deps.trackMemory.remember(this.itemId, { subtitle: track?.language ?? null });
  }

  private chooseAudio({ audio, selectedAudioId }: EngineTracks): string | null {
    const key = trackListKey(audio);
    const isNewList = !this.audioPinned && key !== this.audioListKey;
    this.audioListKey = key;
    if (audio.length === 0 || !(isNewList || this.hasForgottenAudio)) return selectedAudioId;
    this.hasForgottenAudio = false;
    if (isNewList) this.chosenAudio = this.automaticAudio(audio);

    const id = this.chosenAudio && counterpartIn(audio, this.chosenAudio);
    if (id === undefined || id === selectedAudioId) return selectedAudioId;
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
    const language = this.deps.trackMemory.recall(this.itemId)?.audio;
    const remembered = language === undefined ? null : trackForLanguage(audio, language);
    const id = remembered ?? pickAudioTrack(audio, this.deps.trackPreferences());
    return audio.find((track) => track.id === id);
  }

  private automaticSubtitle(subtitles: readonly MediaTrack[], audioTrack: MediaTrack | null) {
    const language = this.deps.trackMemory.recall(this.itemId)?.subtitle;
    if (language === null) return null;
    const remembered = language === undefined ? null : trackForLanguage(subtitles, language);
    const id = remembered ?? pickSubtitleTrack(subtitles, audioTrack, this.deps.trackPreferences());
    return subtitles.find((track) => track.id === id);
  }
}

export function trackListKey(tracks: readonly MediaTrack[]): string {
  return tracks.map((track) => track.id).join('|');
}

/** Ids are positions: in another version of the item, only the language says which track is meant. */
function counterpartIn(tracks: readonly MediaTrack[], { id, language }: MediaTrack): string | undefined {
  const isInPlace = tracks.some((track) => track.id === id && track.language === language);
  return isInPlace ? id : (trackForLanguage(tracks, language) ?? undefined);
}
