import type { Logger } from '@/core/base';
import type { EngineTracks } from '@/core/playback/player/engine';
import { inBackground } from '@/core/playback/player/guarded';
import { playbackAudioLanguage } from './track-language';

type TrackLanguages = { audio: string[]; subtitles: string[] };

export type LanguageHooks = {
  onTrackLanguages?: (variantId: string, languages: TrackLanguages) => void;
  onAudioLanguages?: (variantId: string, language: string) => void;
};

/** Tells the library which languages a stream really carries, once for each distinct finding. */
export class LanguageReporter {
  private notedTracks = '';
  private notedAudio = '';
  // Track ids are positions: the default of one variant says nothing about another.
  private readonly defaultAudioIds = new Map<string, string | null>();

  constructor(private readonly hooks: LanguageHooks & { logger?: Logger }) {}

  /** To be called before any automatic choice, while the selected track is still the stream’s own. */
  report(variantId: string, tracks: EngineTracks): void {
    if (tracks.audio.length === 0 || tracks.isPartial) return;
    if (!this.defaultAudioIds.has(variantId)) this.defaultAudioIds.set(variantId, tracks.selectedAudioId);
    const defaultAudioId = this.defaultAudioIds.get(variantId) ?? null;
    this.reportTracks(variantId, tracks);
    this.reportAudio(variantId, playbackAudioLanguage(tracks.audio, defaultAudioId));
  }

  private reportTracks(variantId: string, { audio, subtitles }: EngineTracks): void {
    const languages = {
      audio: audio.map((track) => track.language),
      subtitles: subtitles.map((track) => track.language),
    };
    const finding = JSON.stringify([variantId, languages]);
    if (finding === this.notedTracks) return;
    this.notedTracks = finding;
    inBackground(this.hooks.logger, 'tracks_hook_failed', () =>
      this.hooks.onTrackLanguages?.(variantId, languages),
    );
  }

  private reportAudio(variantId: string, language: string | null): void {
    const finding = JSON.stringify([variantId, language]);
    if (language === null || finding === this.notedAudio) return;
    this.notedAudio = finding;
    inBackground(this.hooks.logger, 'audio_hook_failed', () =>
      this.hooks.onAudioLanguages?.(variantId, language),
    );
  }
}
