import { MINUTE_MS, TimerSlot } from '@/core/base';
import { holdsConnection } from '@/core/playback';
import { follow, type Job, stopAll } from '@/state/background/job';

/** The link or the notification that brings the user back must have started its channel by then. */
const AFTER_RETURN_MS = 5000;

/** Guides reach a day and a half ahead: without this, who comes back on the third day finds none. */
export const renewGuides: Job = (deps) => {
  const { foreground, online, player, importActivity, timers, logger, refresh } = deps;
  const { importer, downloads, interests } = deps.services;
  const nextCheck = new TimerSlot(timers);
  let isRenewing = false;
  let wasLeft = false;
  let isStopped = false;

  /** A reading goes on when playback starts: a guide takes no stream's connection. */
  const mayRead = () =>
    !isStopped &&
    foreground.get() &&
    online.get() &&
    downloads.network !== 'cellular' &&
    !holdsConnection(player.getState()) &&
    importActivity.get() === null;

  async function renew(): Promise<void> {
    for (const id of await importer.sourcesToRenew()) {
      if (!mayRead()) return;
      wasLeft = false;
      const isRenewed = await importer.renewGuide(id, () => wasLeft);
      if (isStopped) return;
      if (!isRenewed) continue;
      refresh();
      // Matched beforehand, as after an import, the envies are quick to show on the home page.
      await interests.lookAhead();
    }
  }

  function check(): void {
    nextCheck.arm(check, MINUTE_MS);
    // A reading goes on while the app is left and opened again.
    if (isRenewing) return;
    isRenewing = true;
    renew()
      .catch((error: unknown) => logger.warn('guides_not_renewed', { error }))
      .finally(() => {
        isRenewing = false;
      });
  }

  return stopAll([
    follow(foreground, (isInFront) => {
      if (isInFront) return nextCheck.arm(check, AFTER_RETURN_MS);
      wasLeft = true;
      nextCheck.cancel();
    }),
    () => {
      isStopped = true;
      nextCheck.cancel();
    },
  ]);
};
