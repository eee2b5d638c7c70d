export type CastMetadata = { title: string; subtitle: string | null; artworkUrl: string | null };

export type CastMedia = {
  /** Holds the source's credentials: never log or show it. */
  url: string;
  contentType: 'application/x-mpegURL' | 'video/mp4';
  live: boolean;
  startAtMs: number;
  metadata: CastMetadata | null;
};

export type CastState = 'idle' | 'loading' | 'buffering' | 'playing' | 'paused';

export type CastStatus = { type: 'status'; state: CastState; positionMs: number; durationMs: number | null };

export type CastEvent =
  | { type: 'connected'; deviceName: string | null }
  | { type: 'disconnected'; positionMs: number | null }
  | CastStatus
  | { type: 'ended' }
  /** `detail` is already redacted. */
  | { type: 'error'; detail: string };

/**
 * The connection to a Google Cast receiver. A load that fails is an "error" event; no other operation reports
 * a failure.
 */
export interface CastPort {
  load(media: CastMedia): void;
  play(): void;
  pause(): void;
  /** Stops the media; the receiver stays connected. */
  stop(): void;
  seek(positionMs: number): void;
  setMuted(muted: boolean): void;
  disconnect(): void;
  subscribe(listener: (event: CastEvent) => void): () => void;
}
