import type { PlayerState } from '@/core/playback';

/**
 * Whether a failure counts against the stream. Without a network nothing plays, nor does a stream more than the
 * account allows: remembered as failures, those would have working channels skipped, and listed as dead.
 */
export function blamesStream({ isAccountFull }: Pick<PlayerState, 'isAccountFull'>, isOnline: boolean) {
  return isOnline && !isAccountFull;
}
