/**
 * The members of `IvroServices` that aren't built yet. They are absent from the record, never stood in
 * for. Where running code already calls one when it is there, its type says what is asked of it; when
 * a service lands, its line moves to `IvroServices` with the real class.
 */
export type PlannedServices = {
  liveAlerts: unknown;
  personalAlerts: unknown;
};

/** The same for `ImportService`: the members of its background examination of films and series. */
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
