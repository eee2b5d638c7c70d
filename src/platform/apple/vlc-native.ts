/** A negative id is VLC's entry for "off". */
export type VlcTrack = { id: number; name?: string | null; language?: string | null };

/**
 * Comes with each time event. Any figure may be missing, and `vlcStats` has to cope with that.
 */
export type VlcFigures = {
  videoWidth?: number;
  videoHeight?: number;
  /** In bytes per microsecond. */
  demuxBitrate?: number;
  lostPictures?: number;
};

export type VlcTrackLists = {
  audio: readonly VlcTrack[];
  subtitles: readonly VlcTrack[];
  /**
   * May be an id that isn't in the list, which `toEngineTracks` turns into no selection.
   */
  selectedAudioId: number;
  selectedSubtitleId: number;
};

/**
 * A new type here also needs a case in `VlcEngine.onNativeEvent`, which otherwise no longer
 * compiles.
 */
export type VlcEvent =
  | { type: 'loading' | 'playing' | 'paused' | 'ended' }
  | { type: 'buffering'; buffering: boolean }
  | { type: 'error'; detail: string }
  | ({ type: 'time'; positionMs: number; durationMs: number | null; hasVideo?: boolean } & VlcFigures)
  | ({ type: 'tracks' } & VlcTrackLists);

/** What an Apple host's native VLC module has to offer. */
export interface VlcNative {
  /**
   * Times are in milliseconds. A rejection becomes an error event as long as this load is still
   * the current one.
   */
  load(url: string, startAtMs: number, options: null, cachingMs: number): Promise<void>;
  play(): Promise<void>;
  pause(): Promise<void>;
  stop(): Promise<void>;
  seek(positionMs: number): Promise<void>;
  setMuted(muted: boolean): Promise<void>;
  /** From 0 to 100. */
  setVolume?(volume: number): Promise<void>;
  /**
   * Takes -1 for automatic, 0 for off and 1 for on. A host may lack this and the other optional
   * methods, so they are called with `?.`.
   */
  setDeinterlace?(mode: number): Promise<void>;
  selectAudio?(id: number): Promise<void>;
  /**
   * Takes -1 to turn the subtitles off.
   */
  selectSubtitle?(id: number): Promise<void>;
  setSubtitleSize?(size: number): Promise<void>;
  setSubtitleDelay?(delayMs: number): Promise<void>;
  subscribe(listener: (event: VlcEvent) => void): () => void;
}
