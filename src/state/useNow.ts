import { useEffect, useRef, useState } from 'react';
import { systemClock, systemTimers } from '@/core/base';
import { useIsCovered } from './ScreenScope';

/** The time, renewed at each interval. It stands still under a covered screen and catches up on its return. */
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
