import { TimerSlot } from '@/core/base';
import { type Job, onForeground, stopAll } from '@/state/background/job';

/** The link or the notification that brings the user back must have opened its page, or the player, by then. */
const AFTER_RETURN_MS = 1000;

/** After a journey every hour would be that of the departure, so the app restarts, unless that interrupts something. */
export const followTimeZone: Job = (deps) => {
  const { foreground, player, importActivity, place, timers, logger } = deps;
  const { restart } = deps.platform;
  if (!restart) return () => {};
  const afterReturn = new TimerSlot(timers);

  function restartIfIdle(): void {
    const isBusy =
      deps.isUserBusy() ||
      player.getState().item !== null ||
      importActivity.get() !== null ||
      deps.services.downloads.getView().activeId !== null;
    if (isBusy || !foreground.get() || !restart?.isDue()) return;
    restart.run(place.get()).catch((error: unknown) => logger.warn('not_restarted', { error }));
  }

  return stopAll([
    onForeground(foreground, () => afterReturn.arm(restartIfIdle, AFTER_RETURN_MS)),
    () => afterReturn.cancel(),
  ]);
};
