import { useCallback, useEffect, useState } from 'react';
import { createHostPlatform } from '@/platform';
import { type BootState, startBoot } from './boot';

const LOADING: BootState = { status: 'loading' };

export function useBoot(): [BootState, retry: () => void] {
  const [state, setState] = useState<BootState>(LOADING);
  const [attempt, setAttempt] = useState(0);
  const retry = useCallback(() => setAttempt((number) => number + 1), []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new attempt number is what starts a new boot
  useEffect(() => {
    setState(LOADING);
    const abandon = startBoot(createHostPlatform, setState);
    return () => void abandon();
  }, [attempt]);

  return [state, retry];
}
