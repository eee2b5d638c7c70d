import { useEffect, useRef, useState } from 'react';
import { systemClock, systemTimers } from '@/core/base';
import { foreground } from './background/device-signals';
import { useIsCovered } from './ScreenScope';

/**
 * The current time, updated at each interval. It pauses while the screen is covered and catches up on its
 * return, and also when the user comes back from another app: a phone's timers stop while it sleeps.
 */
export function useNow(intervalMs = 30_000): number {
  const isCovered = useIsCovered();
  const [now, setNow] = useState(systemClock);
  const hasStopped = useRef(false);

  useEffect(() => {
    const tick = () => setNow(systemClock());
    if (hasStopped.current && !isCovered) tick();
    hasStopped.current = isCovered;
    if (isCovered) return;
    const stopTicking = systemTimers.every(intervalMs, tick);
    const stopFollowing = foreground.subscribe(tick);
    return () => {
      stopTicking();
      stopFollowing();
    };
  }, [isCovered, intervalMs]);

  return now;
}
