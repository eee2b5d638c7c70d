import type { Container } from '@/core/sources';

/**
 * A video engine holds at most one source. It may emit events from inside any of its operations.
 * Failures to load or play are "error" events, never exceptions.
 */
export interface PlayerEngine {
  readonly name: string;
  /** The same object every time. */
  capabilities(): EngineCapabilities;
  /** Replaces the held source, starting at `startAtMs`. */
  load(source: MediaSource): void;
  /** Right after `load`, starts as soon as the source is ready. */
  play(): void;
  pause(): void;
  /** Releases the source: none of its events follows, though the release may complete later. */
  stop(): void;
  /** Settles once the last `stop` has released the stream. */
  stopped?(): Promise<void>;
  /** Releases the source at once and keeps the player up, so that the next `load` starts without a wait. */
  park?(): void;
  /**
   * After `stop`, when nothing else will play for now: gives up what lets playback go on once the app is left,
   * which can't be taken again before the user returns.
   */
  rest?(): void;
  setMuted(muted: boolean): void;
  setRate?(rate: number): void;
  /** From 0 to 1. */
  setVolume?(level: number): void;
  /** A position that is not finite is ignored. */
  seek(positionMs: number): void;
  seekWindow(): SeekWindow | null;
  getTracks(): EngineTracks;
  /** An id the engine does not hold changes nothing. */
  selectAudioTrack(id: string): void;
  /** Null turns subtitles off; an id the engine does not hold changes nothing. */
  selectSubtitle(id: string | null): void;
  subscribe(listener: EngineListener): () => void;
  stats?(): EngineStats | null;
  subtitleSupport?(): SubtitleSupport;
  setSubtitleStyle?(style: SubtitleStyle): void;
  setSubtitleDelay?(delayMs: number): void;
  /** How long this source may need to start, for an engine that tries several inner players in turn. */
  startupBudgetMs?(source: MediaSource): number;
  /** The inner player in use. */
  playerName?(): string;
  canSwitchPlayer?(): boolean;
  /** After true, the engine emits "loading" and plays the same source on another inner player. */
  switchPlayer?(): boolean;
  /** Whether a picture is decoded, or null while unknown. */
  hasVideo?(): boolean | null;
}

export type MediaSource = {
  /** Holds the source's credentials: never log or show it. */
  url: string;
  container: Container;
  headers: Record<string, string> | null;
  /** A stream without an end. */
  live: boolean;
  /** Always 0 for a live source. */
  startAtMs: number;
  /** The item's kind, ":" and its id. */
  itemKey?: string;
  /** For the card that the system shows while the source plays. */
  title?: string;
  /** Nothing else is left to try: plays even without the picture or the sound, if this device decodes none. */
  isLastResort?: boolean;
};

export type EngineCapabilities = {
  /** Most preferred first. */
  containers: readonly Container[];
  hevc: boolean | 'unknown';
  pictureInPicture: boolean;
  customHeaders: boolean;
};

export type EngineEvent =
  /** After playback has started, the same source begins anew, perhaps in another inner player. */
  | { type: 'loading' }
  | { type: 'playing' }
  | { type: 'paused' }
  | { type: 'buffering'; buffering: boolean }
  /** About once a second while a source is loaded. */
  | { type: 'time'; positionMs: number; durationMs: number | null }
  | { type: 'ended' }
  /** The source plays without its sound, which this device can't decode. */
  | { type: 'soundless' }
  | { type: 'error'; error: EngineError };

export type EngineListener = (event: EngineEvent) => void;

export type EngineError = {
  /**
   * "network" and "http" mark a transport failure, "undecodable" a source whose picture or sound this device
   * can't decode, "reopening-refused" one that lost such a sound, and whose server refused to open it again for
   * another; any other code is a plain one.
   */
  code: string;
  /** Already redacted. */
  detail: string;
};

/** The version has lost its picture or its sound, which this device can't decode. */
export function isUndecodable({ code }: EngineError): boolean {
  return code === 'undecodable' || code === 'reopening-refused';
}

export type MediaTrack = {
  /** "a:" or "s:" and the track's position in the engine's list. */
  id: string;
  /** As the stream declares it, or "und". */
  language: string;
  /** Never empty. */
  label: string;
  /** The track's name when it differs from its label. */
  technical: string | null;
};

export type EngineTracks = {
  audio: readonly MediaTrack[];
  subtitles: readonly MediaTrack[];
  selectedAudioId: string | null;
  selectedSubtitleId: string | null;
  /** The stream also has sounds that this device can't decode. */
  isPartial?: boolean;
};

/** In the time base of the "time" events. A live window ends at the live edge. */
export type SeekWindow = { startMs: number; endMs: number; live: boolean };

export type EngineStats = {
  videoWidth?: number;
  videoHeight?: number;
  bitrateKbps?: number;
  droppedFrames?: number;
  /** Media buffered ahead of the play position. */
  bufferedMs?: number;
};

export type SubtitleStyle = { size: 's' | 'm' | 'l'; background: 'none' | 'shadow' | 'box' };

export type SubtitleSupport = { size: boolean; background: boolean; delay: boolean };

export const EXOPLAYER_CAPABILITIES: EngineCapabilities = {
  containers: ['mpegts', 'hls', 'mp4', 'mkv'],
  hevc: 'unknown',
  pictureInPicture: true,
  customHeaders: true,
};

export const AVPLAYER_CAPABILITIES: EngineCapabilities = {
  containers: ['hls', 'mp4', 'mpegts'],
  hevc: true,
  pictureInPicture: true,
  customHeaders: true,
};

export const EMPTY_TRACKS: EngineTracks = {
  audio: [],
  subtitles: [],
  selectedAudioId: null,
  selectedSubtitleId: null,
};

export const NO_SUBTITLE_SUPPORT: SubtitleSupport = { size: false, background: false, delay: false };
