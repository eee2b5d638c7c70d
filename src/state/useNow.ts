import { useEffect, useRef, useState } from 'react';
import { systemClock, systemTimers } from '@/core/base';
import { useIsCovered } from './ScreenScope';

/**
 * The current time, updated at each interval. It pauses while the screen is covered and catches up on its
 * return.
 */
export function useNow(intervalMs = 30_000): number {
  const isCovered = useIsCovered();
  const [now, setNow] = useState(systemClock);
  const hasStopped = useRef(false);

  useEffect(() => {
    const tick = () => setNow(systemClock());
    if (hasStopped.current && !isCovered) tick();
    hasStopped.current = isCovered;
    return isCovered ? undefined : systemTimers.every(intervalMs, tick);
  }, [isCovered, intervalMs]);

  return now;
}
