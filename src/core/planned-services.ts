/**
 * The members of `ImportService` that aren't built yet: its background examination of films and series.
 * They are absent, never stood in for; running code calls them when they are there.
 */
export type PlannedImporter = {
  prioritizeVod(items: readonly { kind: 'movie' | 'series'; id: string }[]): void;
  kickVodAudioQueue(): void;
  onVodAudio(listener: () => void): () => void;
  setPlaybackActive(isActive: boolean): void;
  setAppActive(isActive: boolean): void;
  /** Both answer whether the library changed. */
  notePlaybackTracks(variantId: string, audio: string[], subtitles: string[]): Promise<boolean>;
  notePlaybackAudio(variantId: string, language: string): Promise<boolean>;
};
