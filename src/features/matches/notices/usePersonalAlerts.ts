import { useEffect, useState } from 'react';
import { MINUTE_MS, orNull, systemTimers } from '@/core/base';
import { foreground, trailingThrottle, useApp, useLogger } from '@/state';
import { useOnVersionChange } from './useOnVersionChange';

const FIRST_RUN_MS = 20_000;
const AFTER_CHANGE_MS = 30 * MINUTE_MS;

export function usePersonalAlerts(): void {
  const { personalAlerts } = useApp().services;
  const logger = useLogger();
  const [{ run, runLater }] = useState(() => {
    const run = () => void orNull(() => personalAlerts.run(), logger, 'personal_alerts_failed');
    return { run, runLater: trailingThrottle(run, AFTER_CHANGE_MS) };
  });

  useEffect(() => systemTimers.after(FIRST_RUN_MS, run), [run]);
  useEffect(() => foreground.subscribe(() => foreground.get() && run()), [run]);
  useOnVersionChange(runLater);
}
