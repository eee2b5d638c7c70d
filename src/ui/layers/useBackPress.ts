import { useEffect, useEffectEvent } from 'react';
import { onBackPress } from './back-press';

/** Takes the back button while active. Of several takers, the one that became active last gets it. */
export function useBackPress(isActive: boolean, onBack: () => void): void {
  const handle = useEffectEvent(onBack);
  useEffect(() => (isActive ? onBackPress(() => handle()) : undefined), [isActive]);
}
