import { TimerSlot } from '@/core/base';
import { follow, type Job, onForeground, stopAll } from '@/state/background/job';

const AFTER_CHANGE_MS = 15_000;

/** Keeps the scheduled programme alerts in step with the guide and the envies. */
export const reconcileAlerts: Job = ({ services: { alerts }, foreground, version, timers }) => {
  const reconcile = () => void alerts.reconcile();
  const afterChange = new TimerSlot(timers);
  reconcile();
  return stopAll([
    onForeground(foreground, reconcile),
    follow(version, () => {
      if (!afterChange.armed) afterChange.arm(reconcile, AFTER_CHANGE_MS);
    }),
    // Android stops the timer when the app is left, and what was just switched on may ring before it is back.
    foreground.subscribe(() => {
      if (foreground.get() || !afterChange.armed) return;
      afterChange.cancel();
      reconcile();
    }),
    () => afterChange.cancel(),
  ]);
};
