/*
 * Runs the personal alerts shortly after launch, on return to the foreground, and half an hour
 * after a change of `version`.
 */
import { MINUTE_MS, orNull, TimerSlot } from '@/core/base';
import { type Job, onForeground, stopAll } from '@/state/background/job';

const FIRST_RUN_MS = 20_000;
const AFTER_CHANGE_MS = 30 * MINUTE_MS;

/** Announces new episodes of started series, and new titles that fit an envie. */
export const runPersonalAlerts: Job = ({ services, foreground, version, timers, logger }) => {
  const run = () => void orNull(() => services.personalAlerts.run(), logger, 'personal_alerts_failed');
  const afterChange = new TimerSlot(timers);
  return stopAll([
    timers.after(FIRST_RUN_MS, run),
    onForeground(foreground, run),
    version.subscribe(() => {
      // Further changes do not push an armed timer back, or frequent ones could postpone the run
      // forever.
      if (!afterChange.armed) afterChange.arm(run, AFTER_CHANGE_MS);
    }),
    () => afterChange.cancel(),
  ]);
};
