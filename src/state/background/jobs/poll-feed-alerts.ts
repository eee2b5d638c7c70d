import { MINUTE_MS } from '@/core/base';
import { holdsConnection } from '@/core/playback';
import { type Job, onForeground, stopAll } from '@/state/background/job';

const POLL_MS = 5 * MINUTE_MS;

/**
 * News alerts also reach a user who listens to a channel in the background; deal alerts wait for the
 * foreground.
 */
export const pollFeedAlerts: Job = ({
  services: { newsAlerts, dealAlerts },
  player,
  foreground,
  playerTimers,
}) => {
  const poll = () => {
    if (foreground.get() || holdsConnection(player.getState())) void newsAlerts.poll();
    if (foreground.get()) void dealAlerts.poll();
  };
  poll();
  return stopAll([playerTimers.every(POLL_MS, poll), onForeground(foreground, poll)]);
};
