import { followPlayer, type Job, stopAll } from '@/state/background/job';

const REPORT_MS = 30_000;

/**
 * Feeds the year in review. Android may end the app at any moment once it is in the background, so it saves
 * on leaving.
 */
export const countWatchTime: Job = ({ services: { wrapped }, player, foreground, playerTimers, logger }) => {
  const report = () => {
    const { status, item } = player.getState();
    wrapped.observe({ status, item: item && { kind: item.kind, id: item.id } });
  };
  const flush = () =>
    void wrapped.flush().catch((error: unknown) => logger.warn('watch_time_not_saved', { error }));
  return stopAll([
    followPlayer(player, report),
    playerTimers.every(REPORT_MS, report),
    foreground.subscribe(() => {
      if (!foreground.get()) flush();
    }),
    flush,
  ]);
};
