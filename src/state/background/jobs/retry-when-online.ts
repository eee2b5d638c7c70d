/*
 * Retries the player when the device is online and a live retry is pending.
 */
import { follow, type Job } from '@/state/background/job';

export const retryWhenOnline: Job = ({ player, online }) =>
  follow(online, (isOnline) => {
    if (isOnline && player.getState().liveRetry) void player.retry({ keepPause: true });
  });
