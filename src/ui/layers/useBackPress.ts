import { useEffect, useEffectEvent } from 'react';
import { onBackPress } from './back-press';

/**
 * Handles the back button while active. With several handlers, the one that became active last gets the
 * press.
 */
export function useBackPress(isActive: boolean, onBack: () => void): void {
  const handle = useEffectEvent(onBack);
  useEffect(() => (isActive ? onBackPress(() => handle()) : undefined), [isActive]);
}
