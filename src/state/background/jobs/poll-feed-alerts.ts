import { keepFresh, MINUTE_MS } from '@/core/base';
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
  const poll = () =>
    Promise.all([
      (foreground.get() || holdsConnection(player.getState())) && newsAlerts.poll(),
      foreground.get() && dealAlerts.poll(),
    ]);
  const start = () => keepFresh(playerTimers, POLL_MS, poll);
  let stop = start();
  const restart = () => {
    stop();
    stop = start();
  };
  return stopAll([onForeground(foreground, restart), () => stop()]);
};
