import { useEffect, useEffectEvent, useState } from 'react';
import { useIsCovered } from './ScreenScope';

/** How often this screen has come back to the front: a reload key for what can change elsewhere. */
export function useReturnCount(): number {
  const isCovered = useIsCovered();
  const [seen, setSeen] = useState({ isCovered, returns: 0 });
  if (seen.isCovered !== isCovered) setSeen({ isCovered, returns: seen.returns + (isCovered ? 0 : 1) });
  return seen.returns;
}

/** Runs each time this screen comes back to the front, but not when it opens. */
export function useOnReturn(onReturn: () => void): void {
  const returns = useReturnCount();
  const run = useEffectEvent(onReturn);
  useEffect(() => {
    if (returns > 0) run();
  }, [returns]);
}
