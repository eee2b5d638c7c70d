/*
 * Runs the personal alerts 20 s after mount, at each return to the foreground, and after version
 * changes through a trailing throttle of 30 minutes. Failures go to the logger through `orNull`.
 */
import { useEffect, useState } from 'react';
import { MINUTE_MS, orNull, systemTimers, TimerSlot } from '@/core/base';
import { foreground, trailingThrottle, useApp, useLogger } from '@/state';
import { useOnVersionChange } from './useOnVersionChange';

const FIRST_RUN_MS = 20_000;
const AFTER_CHANGE_MS = 30 * MINUTE_MS;

export function usePersonalAlerts(): void {
  const { personalAlerts } = useApp().services;
  const logger = useLogger();
  const [{ run, runLater, timer }] = useState(() => {
    const run = () => void orNull(() => personalAlerts.run(), logger, 'personal_alerts_failed');
    const timer = new TimerSlot(systemTimers);
    // The throttled run waits in `timer`, so the unmount effect that cancels this slot drops it
    // too.
    const runLater = trailingThrottle(run, AFTER_CHANGE_MS, (task, delayMs) => timer.arm(task, delayMs));
    return { run, runLater, timer };
  });

  useEffect(() => () => timer.cancel(), [timer]);
  useEffect(() => systemTimers.after(FIRST_RUN_MS, run), [run]);
  useEffect(() => foreground.subscribe(() => foreground.get() && run()), [run]);
  useOnVersionChange(runLater);
}
