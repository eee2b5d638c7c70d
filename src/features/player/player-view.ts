import type { FailureKind } from '@/core/base';
import { atLiveEdge, type PlayerState, type SeekWindow } from '@/core/playback';

/**
 * The player's state without the fields that change every second. Only the components that show those
 * subscribe to them.
 */
export type PlayerView = Omit<PlayerState, 'positionMs' | 'seekWindow' | 'volume'> & {
  isLive: boolean;
  canSeek: boolean;
  /** A live stream that plays well before its edge. */
  isBehind: boolean;
};

export function playerViewOf(state: PlayerState): PlayerView {
  const { positionMs, seekWindow, volume: _volume, ...steady } = state;
  return {
    ...steady,
    isLive: state.item?.kind === 'live',
    canSeek: seekWindowOf(state) !== null,
    isBehind: seekWindow?.live === true && !atLiveEdge(seekWindow, positionMs),
  };
}

/** Without a network, nothing says that the stream is at fault. The retry comes as soon as the network is back. */
export function shownFailure(
  { failure, liveRetry }: Pick<PlayerView, 'failure' | 'liveRetry'>,
  isOnline: boolean,
): FailureKind | null {
  return liveRetry && !isOnline ? 'no-internet' : failure;
}

/** Until the engine reports a window, a film can be sought over its whole length. */
export function seekWindowOf({ seekWindow, item, durationMs }: PlayerState): SeekWindow | null {
  if (seekWindow) return seekWindow;
  const hasLength = item !== null && item.kind !== 'live' && durationMs !== null && durationMs > 0;
  return hasLength ? { startMs: 0, endMs: durationMs, live: false } : null;
}

export function isSameView(kept: Record<string, unknown>, next: Record<string, unknown>): boolean {
  return Object.keys(next).every((key) => Object.is(kept[key], next[key]));
}
