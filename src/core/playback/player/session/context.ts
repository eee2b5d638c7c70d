/*
 * Declares the one bundle of services that an attempt and its failover both work through, so that
 * they act on the same engine, state store and timers.
 */
import type { Clock, PlayRequest, Timers } from '@/core/base';
import type { PlayerEngine } from '@/core/playback/player/engine';
import type { HealthTracker } from '@/core/playback/player/health/health-tracker';
import type { OutputControls } from '@/core/playback/player/output-controls';
import type { PlayerControllerDeps } from '@/core/playback/player/player-deps';
import type { PlayerStateStore } from '@/core/playback/player/player-state';
import type { SleepTimer } from '@/core/playback/player/sleep-timer';
import type { TrackPreferences } from '@/core/playback/player/tracks/track-choice';
import type { TrackMemory } from '@/core/playback/player/tracks/track-memory';
import type { ConnectionGuard } from './connection-guard';

/** What the controller shares with each of its sessions; all of it outlives them. */
export type SessionContext = {
  deps: PlayerControllerDeps;
  engine: PlayerEngine;
  now: Clock;
  timers: Timers;
  state: PlayerStateStore;
  output: OutputControls;
  sleep: SleepTimer;
  /**
   * Because it outlives a session, a stream released at the end of one still spares the next its
   * connection check for a while.
   */
  guard: ConnectionGuard;
  tracker: HealthTracker;
  trackMemory: TrackMemory;
  /**
   * A function, so a caller gets the preferences as they are when it asks.
   */
  trackPreferences: () => TrackPreferences;
  playNext: (request: PlayRequest) => Promise<void>;
};
