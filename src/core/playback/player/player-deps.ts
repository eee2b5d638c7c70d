import type { Clock, Logger, PlayItem, PlayRequest, StreamCredentials, Timers } from '@/core/base';
import type { PlayerEngine } from './engine';
import type { ConnectionCount } from './session/connection-check';
import type { LanguageHooks } from './tracks/language-reporter';
import type { TrackMemory } from './tracks/track-memory';

export type AttemptReport = { ok: boolean; startupMs: number | null };

export type PlayerHooks = {
  /** A failure counts as no credentials. */
  credentials: (sourceId: string) => Promise<StreamCredentials | null>;
  connections: (sourceId: string) => Promise<ConnectionCount | null>;
  /** Every finished attempt, except those of a catch-up programme. */
  onAttempt: (variantId: string, report: AttemptReport) => void;
  /** Every start, reconnects and retries included; called before the start is added to `attempts`. */
  onStarted: (item: PlayItem, variantId: string) => void;
};

export type PlayerControllerDeps = Pick<PlayerHooks, 'credentials'> &
  Partial<PlayerHooks> &
  LanguageHooks & {
    engine: PlayerEngine;
    /** The request of the episode after this one, or null at the end of the series. */
    nextEpisode?: (item: PlayItem) => Promise<PlayRequest | null>;
    /** The item plays without its sound, which this device can't decode. */
    onSoundless?: () => void;
    trackMemory?: TrackMemory;
    startupTimeoutMs?: number;
    timers?: Timers;
    now?: Clock;
    logger?: Logger;
  };
