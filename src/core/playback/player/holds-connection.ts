import type { PlayerState } from './player-state';

/** A stream that waits for its automatic retry still counts: it is about to connect again. */
export function holdsConnection({ status, liveRetry }: Pick<PlayerState, 'status' | 'liveRetry'>): boolean {
  return status === 'error' ? liveRetry : status !== 'idle';
}
