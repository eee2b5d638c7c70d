import { useEffect, useEffectEvent } from 'react';
import { onBackPress } from './back-press';

let openCount = 0;

/** Whether anything is open that the back button closes: a sheet, a page of the web, a step of the welcome. */
export const isAnythingOpen = () => openCount > 0;

/**
 * Handles the back button while active. With several handlers, the one that became active last gets the
 * press.
 */
export function useBackPress(isActive: boolean, onBack: () => void): void {
  const handle = useEffectEvent(onBack);
  useEffect(() => {
    if (!isActive) return;
    const stopListening = onBackPress(() => handle());
    openCount += 1;
    return () => {
      openCount -= 1;
      stopListening();
    };
  }, [isActive]);
}
