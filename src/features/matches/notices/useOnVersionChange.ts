import { useEffect, useEffectEvent, useRef } from 'react';
import { useApp } from '@/state';

/** Runs `react` after each `refresh`, but not at mount. */
export function useOnVersionChange(react: () => void): void {
  const { version } = useApp();
  const seen = useRef(version);
  const reactNow = useEffectEvent(react);

  useEffect(() => {
    if (seen.current === version) return;
    seen.current = version;
    reactNow();
  }, [version]);
}
