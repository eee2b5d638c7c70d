import type { PlayerEngine } from '@/core/playback/player/engine';
import { guarded } from '@/core/playback/player/guarded';
import type { PlayerStatus } from '@/core/playback/player/player-state';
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
  engine: PlayerEngine,
  status: PlayerStatus,
  now: number,
): PlayerHealth {
  const { stalledForMs, ...figures } = session.health.snapshot(now);
  const stalledMs = status === 'buffering' ? stalledForMs : null;
  return {
    ...figures,
    failed: status === 'error',
    playerName: guarded(() => engine.playerName?.(), engine.name),
    stats: guarded(() => engine.stats?.(), null),
    waitingMs: status === 'loading' ? session.failover.sinceLoadMs : stalledMs,
    canSwitchPlayer: session.canSwitchPlayer(),
  };
}
