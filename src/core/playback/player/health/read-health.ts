/*
 * Combines the published status, the stall tracker, the engine and the session into one health
 * reading, taken at the moment of the call. Engine questions are guarded, so a player that throws
 * yields a fallback and not a failed reading.
 */
import { guarded } from '@/core/playback/player/guarded';
import type { SessionContext } from '@/core/playback/player/session/context';
import type { PlaybackSession } from '@/core/playback/player/session/playback-session';
import type { PlayerHealth } from './stream-verdict';

export const IDLE_HEALTH: PlayerHealth = {
  failed: false,
  playerName: null,
  stats: null,
  stallsLastMinute: 0,
  stallsTotal: 0,
  playingForMs: null,
  startupMs: null,
  waitingMs: null,
  canSwitchPlayer: false,
};

export function readHealth(
  session: PlaybackSession,
  { engine, state, tracker, now }: SessionContext,
): PlayerHealth {
  const { status } = state.current;
  const { stalledForMs, ...figures } = tracker.snapshot(now());
  // A stall time counts only while the published status is buffering; a start is timed by the
  // failover instead.
  const stalledMs = status === 'buffering' ? stalledForMs : null;
  return {
    ...figures,
    failed: status === 'error',
    playerName: guarded(() => engine.playerName?.(), engine.name),
    stats: guarded(() => engine.stats?.(), null),
    waitingMs: status === 'loading' ? session.failover.waitingMs : stalledMs,
    canSwitchPlayer: session.canSwitchPlayer(),
  };
}
