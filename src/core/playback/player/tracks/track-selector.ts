import type { EngineTracks, MediaTrack, PlayerEngine } from '@/core/playback/player/engine';
import { pickAudioTrack, pickSubtitleTrack, type TrackPreferences } from './track-choice';
import { trackForLanguage } from './track-language';
import type { TrackMemory } from './track-memory';

type TrackSelectorDeps = {
  engine: PlayerEngine;
  trackMemory: TrackMemory;
  trackPreferences: () => TrackPreferences;
};

/** Chooses the tracks of one item: once for each new track list, and never again after the user has. */
export class TrackSelector {
  private audioListKey = '';
  private subtitleListKey = '';
  private audioPinned = false;
  private subtitlePinned = false;

  constructor(
    private readonly itemId: string,
    private readonly deps: TrackSelectorDeps,
  ) {}

  /** Tells the engine what should change, and answers the tracks as they then stand. */
  choose(tracks: EngineTracks): EngineTracks {
    const selectedAudioId = this.chooseAudio(tracks);
    const audioTrack = tracks.audio.find((track) => track.id === selectedAudioId) ?? null;
    return { ...tracks, selectedAudioId, selectedSubtitleId: this.chooseSubtitle(tracks, audioTrack) };
  }

  pinAudio(track: MediaTrack): void {
    this.audioPinned = true;
    this.deps.engine.selectAudioTrack(track.id);
    this.deps.trackMemory.remember(this.itemId, { audio: track.language });
  }

  pinSubtitle(track: MediaTrack | null): void {
    this.subtitlePinned = true;
    this.deps.engine.selectSubtitle(track?.id ?? null);
    this.deps.trackMemory.remember(this.itemId, { subtitle: track?.language ?? null });
  }

  private chooseAudio({ audio, selectedAudioId }: EngineTracks): string | null {
    const key = trackListKey(audio);
    if (this.audioPinned || key === this.audioListKey) return selectedAudioId;
    this.audioListKey = key;

    const language = this.deps.trackMemory.recall(this.itemId)?.audio;
    const remembered = language === undefined ? null : trackForLanguage(audio, language);
    const choice = remembered ?? pickAudioTrack(audio, this.deps.trackPreferences());
    if (choice === null || choice === selectedAudioId) return selectedAudioId;
    this.deps.engine.selectAudioTrack(choice);
    return choice;
  }

  private chooseSubtitle({ subtitles, selectedSubtitleId }: EngineTracks, audioTrack: MediaTrack | null) {
    const key = trackListKey(subtitles);
    if (this.subtitlePinned || key === this.subtitleListKey) return selectedSubtitleId;
    this.subtitleListKey = key;
    if (subtitles.length === 0) return selectedSubtitleId;

    const language = this.deps.trackMemory.recall(this.itemId)?.subtitle;
    const remembered = typeof language === 'string' ? trackForLanguage(subtitles, language) : null;
    const preferred = remembered ?? pickSubtitleTrack(subtitles, audioTrack, this.deps.trackPreferences());
    const wasTurnedOff = language === null;
    const choice = wasTurnedOff ? null : (preferred ?? selectedSubtitleId);
    if (choice !== selectedSubtitleId) this.deps.engine.selectSubtitle(choice);
    return choice;
  }
}

export function trackListKey(tracks: readonly MediaTrack[]): string {
  return tracks.map((track) => track.id).join('|');
}
