import { useEffect } from 'react';
import type { NearbyEventsSettings } from '@/core/cloud';
import { onEventsChanged } from './app-buses';
import { useScreenData } from './useScreenData';

/** Follows the saves made anywhere in the app; undefined until the first read. */
export function useStoredEventsSettings(): NearbyEventsSettings | undefined {
  const { data, reload } = useScreenData(({ events }) => events.settings(), [], { keepWhenLocked: true });
  useEffect(() => onEventsChanged(reload), [reload]);
  return data;
}
