import { Emitter, type FailureKind, type PlayItem } from '@/core/base';
import type { Container } from '@/core/sources';
import type { MediaTrack, SeekWindow, SubtitleStyle } from './engine';
import type { SleepState } from './sleep-timer';
import { DEFAULT_SUBTITLE_STYLE } from './tracks/subtitle-settings';

export type PlayerStatus = 'idle' | 'loading' | 'playing' | 'paused' | 'buffering' | 'error';

export type PlayerPresentation = 'hidden' | 'mini' | 'full';

export type PlaybackAttempt = {
  variantId: string;
  container: Container;
  /** "ok", or the code of the engine error. */
  outcome: string;
  startupMs: number | null;
};

export type UpNextOffer = { item: PlayItem; secondsLeft: number };

/** `max` is the number of streams the account allows. */
type ConnectionBlock = { max: number };

export type PlayerState = {
  status: PlayerStatus;
  item: PlayItem | null;
  presentation: PlayerPresentation;
  variantId: string | null;
  variantLabel: string | null;
  variantSourceId: string | null;
  candidateIndex: number;
  candidateCount: number;
  failure: FailureKind | null;
  muted: boolean;
  rate: number;
  /** A temporary speed held over `rate`. */
  heldRate: number | null;
  volume: number;
  positionMs: number;
  durationMs: number | null;
  seekWindow: SeekWindow | null;
  audioTracks: readonly MediaTrack[];
  subtitleTracks: readonly MediaTrack[];
  audioTrackId: string | null;
  subtitleTrackId: string | null;
  /** Every start and failure since the last `play` or retry. */
  attempts: readonly PlaybackAttempt[];
  /** In any of its versions, since it was opened. */
  hasPlayed: boolean;
  /** An automatic retry follows the failure. */
  liveRetry: boolean;
  upNext: UpNextOffer | null;
  seriesEnded: boolean;
  sleep: SleepState | null;
  subtitleStyle: SubtitleStyle;
  subtitleDelayMs: number;
  connectionBlock: ConnectionBlock | null;
  /** Also when it may only be Ivro that uses it. `connectionBlock`, which names other devices, is null then. */
  isAccountFull: boolean;
};

export const INITIAL_PLAYER_STATE: PlayerState = {
  status: 'idle',
  item: null,
  presentation: 'hidden',
  variantId: null,
  variantLabel: null,
  variantSourceId: null,
  candidateIndex: 0,
  candidateCount: 0,
  failure: null,
  muted: false,
  rate: 1,
  heldRate: null,
  volume: 1,
  positionMs: 0,
  durationMs: null,
  seekWindow: null,
  audioTracks: [],
  subtitleTracks: [],
  audioTrackId: null,
  subtitleTrackId: null,
  attempts: [],
  hasPlayed: false,
  liveRetry: false,
  upNext: null,
  seriesEnded: false,
  sleep: null,
  subtitleStyle: DEFAULT_SUBTITLE_STYLE,
  subtitleDelayMs: 0,
  connectionBlock: null,
  isAccountFull: false,
};

export function isRunning(status: PlayerStatus): boolean {
  return status === 'playing' || status === 'buffering';
}

/**
 * Listeners run inside `publish` and may call the player again. So a caller must arm its timers before
 * publishing, and check afterwards that it is still current.
 */
export class PlayerStateStore extends Emitter {
  private state = INITIAL_PLAYER_STATE;
  private isBatching = false;

  get current(): PlayerState {
    return this.state;
  }

  publish(changes: Partial<PlayerState>): void {
    this.state = { ...this.state, ...changes };
    if (!this.isBatching) this.emit();
  }

  /** Resets the state, keeping what outlives an item. */
  reset(changes: Partial<PlayerState> = {}): void {
    const { muted, volume, sleep, subtitleStyle } = this.state;
    this.publish({ ...INITIAL_PLAYER_STATE, muted, volume, sleep, subtitleStyle, ...changes });
  }

  /** Listeners are notified once, after all the changes. */
  batch(change: () => void): void {
    this.isBatching = true;
    try {
      change();
    } finally {
      this.isBatching = false;
    }
    this.emit();
  }
}
