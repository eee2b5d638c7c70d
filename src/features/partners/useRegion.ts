import { useEffect, useState } from 'react';
import { type Region, resolveRegion } from '@/core/base';
import { profileOf, type RegionProfile } from '@/core/cloud';
import { createBus, onEventsChanged, useApp, useScreenData } from '@/state';
import { type PartnerService, partnersOf } from './partner-services';

export type RegionHandle = {
  current: Region;
  /** The region to offer a user who seems to be travelling. */
  suggestion: Region | null;
  /** null goes back to the automatic region. Both actions reject when the store does. */
  choose(country: string | null, subdivision?: string): Promise<void>;
  dismiss(country: string): Promise<void>;
};

const { subscribe: onRegionChanged, emit: notifyRegionChanged } = createBus();

/** Starts from the user's choice or the device's own region, so that a screen can render at once. */
export function useRegion(): RegionHandle {
  const { services, prefs, updatePreferences } = useApp();
  const { regions } = services;
  const [guess] = useState(() => resolveRegion({ manual: prefs.region, ...regions.device() }));
  const { data, reload } = useScreenData(
    (services) => Promise.all([services.regions.current(), services.regions.suggestion()]),
    [],
    { keepWhenLocked: true },
  );
  useEffect(() => onRegionChanged(reload), [reload]);
  useEffect(() => onEventsChanged(reload), [reload]);

  return {
    current: data?.[0] ?? guess,
    suggestion: data?.[1] ?? null,
    async choose(country, subdivision) {
      await regions.choose(country, subdivision);
      // The service has saved the choice; this publishes it.
      await updatePreferences({});
      notifyRegionChanged();
    },
    async dismiss(country) {
      await regions.dismissSuggestion(country);
      notifyRegionChanged();
    },
  };
}

export function useRegionProfile(): RegionProfile {
  const { uiLanguage } = useApp().prefs;
  return profileOf(useRegion().current, uiLanguage === 'auto' ? undefined : uiLanguage);
}

export function useRegionPartners(): PartnerService[] {
  const { partners } = useRegionProfile();
  return partnersOf(partners);
}
