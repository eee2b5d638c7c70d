import { isSameJson } from '@/core/base';
import { EVENTS_SETTINGS_DEFAULT, type NearbyEventsSettings } from '@/core/cloud';
import { readApproximatePosition } from '@/platform';
import { notifyEventsChanged, useApp, useLogger, useStoredEventsSettings } from '@/state';

export type EventsSettings = {
  settings: NearbyEventsSettings;
  /** False while `settings` are only the defaults: saving them then would erase the stored ones. */
  isLoaded: boolean;
  /** Both reject when the store does. */
  save(settings: NearbyEventsSettings): Promise<void>;
  locate(): Promise<'ok' | 'denied' | 'unavailable'>;
};

export function useEventsSettings(): EventsSettings {
  const { events } = useApp().services;
  const logger = useLogger();
  const stored = useStoredEventsSettings();

  return {
    settings: stored ?? EVENTS_SETTINGS_DEFAULT,
    isLoaded: stored !== undefined,
    async save(settings) {
      await events.setSettings(settings);
      notifyEventsChanged();
    },
    async locate() {
      const before = await events.settings();
      const point = await readApproximatePosition(logger);
      // That can take a while, and a city chosen meanwhile stays.
      if (!isSameJson((await events.settings()).place, before.place)) return 'ok';
      if (typeof point === 'string') return point;
      await events.setDevicePosition(point);
      notifyEventsChanged();
      return 'ok';
    },
  };
}
