import { useSyncExternalStore } from 'react';
import { useApp } from './app-context';

/** Follows the lock itself, which opens a moment before the screens reload. */
export function useAdultUnlocked(): boolean {
  const { adult } = useApp().services;
  return useSyncExternalStore(
    (onChange) => adult.subscribe(onChange),
    () => adult.isUnlocked(),
  );
}
