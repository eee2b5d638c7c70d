import { useEffect, useEffectEvent, useState } from 'react';
import { systemTimers } from '@/core/base';
import { foreground, useIsCovered, useLogger } from '@/state';
import { type PollLoop, startPollLoop } from './poll-loop';

/**
 * The last value loaded, undefined before the first. A new `key` starts over, but the old value stays
 * until the new one is there. A covered screen doesn't poll, and loads at once when it returns.
 */
export function usePolled<Value>(
  load: PollLoop<Value>['load'],
  delayOf: PollLoop<Value>['delayOf'],
  key: string,
): Value | undefined {
  const logger = useLogger();
  const isCovered = useIsCovered();
  const [last, setLast] = useState<{ key: string; value: Value }>();

  const loadLatest = useEffectEvent(load);
  const latestDelayOf = useEffectEvent(delayOf);
  const lastValueFor = useEffectEvent((wanted: string) => (last?.key === wanted ? last.value : undefined));
  const logFailure = useEffectEvent((error: unknown) => logger.warn('poll_failed', { error }));

  useEffect(() => {
    if (isCovered) return;
    return startPollLoop<Value>({
      initial: lastValueFor(key),
      load: (previous) => loadLatest(previous),
      delayOf: (value) => latestDelayOf(value),
      isForeground: foreground.get,
      onValue: (value) => setLast({ key, value }),
      onError: (error) => logFailure(error),
      timers: systemTimers,
    });
  }, [key, isCovered]);

  return last?.value;
}
