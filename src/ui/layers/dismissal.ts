import { useEffect, useEffectEvent } from 'react';
import { Emitter } from '@/core/base';

const dismissals = new Emitter();

/** Closes every sheet, for what opens from outside the app: it would be hidden beneath them. */
export const dismissSheets = () => dismissals.emit();

export function useDismissal(isActive: boolean, onDismiss: () => void): void {
  const dismiss = useEffectEvent(onDismiss);
  useEffect(() => (isActive ? dismissals.subscribe(() => dismiss()) : undefined), [isActive]);
}
