import { useEffect } from 'react';
import type { NearbyEventsSettings } from '@/core/cloud';
import { onEventsChanged } from './app-buses';
import { useSettingsData } from './useScreenData';

/** Follows the saves made anywhere in the app; undefined until the first read. */
export function useStoredEventsSettings(): NearbyEventsSettings | undefined {
  const { data, reload } = useSettingsData(({ events }) => events.settings(), []);
  useEffect(() => onEventsChanged(reload), [reload]);
  return data;
}
