/*
 * Loads the sync service before starting its scheduler, then triggers a sync on return to the
 * foreground and some time after playback ends. What a sync applies comes back through `refresh`,
 * plus a reload of the preferences when those changed.
 */
import { orNull, TimerSlot } from '@/core/base';
import { AFTER_PLAYBACK_MS, followPlayer, type Job, onForeground, stopAll } from '@/state/background/job';
import { syncFor } from '@/state/sync-for';

export const keepInSync: Job = (deps) => {
  const { platform, services, player, foreground, timers, logger, refresh, reloadPreferences } = deps;
  const { service, scheduler } = syncFor(platform, services);
  const afterPlayback = new TimerSlot(timers);
  let isStopped = false;
  let wasBusy = false;

  void orNull(() => service.load(), logger, 'sync_not_loaded').then(() => {
    // Loading can outlast the job: without this check, the scheduler would start after its own
    // stop.
    if (!isStopped) scheduler.start();
  });

  return stopAll([
    service.onApplied(({ prefsChanged }) => {
      refresh();
      if (prefsChanged) void orNull(reloadPreferences, logger, 'preferences_not_reloaded');
    }),
    onForeground(foreground, () => void scheduler.trigger('foreground')),
    followPlayer(player, ({ status }) => {
      // Only the step from busy to idle counts, so a player that was idle all along triggers
      // nothing.
      if (wasBusy && status === 'idle')
        afterPlayback.arm(() => void scheduler.trigger('playback'), AFTER_PLAYBACK_MS);
      wasBusy = status !== 'idle';
    }),
    () => {
      isStopped = true;
      afterPlayback.cancel();
      scheduler.stop();
    },
  ]);
};
