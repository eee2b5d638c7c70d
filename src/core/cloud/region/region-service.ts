import {
  countryOfTimeZone,
  type DeviceSettings,
  isRecord,
  orNull,
  type Preferences,
  type Region,
  type RegionPlace,
  resolveRegion,
  travelSuggestion,
} from '@/core/base';
import { EVENTS_SETTINGS_KEY } from '@/core/cloud/events/events-settings';
import type { KeyValueRepository } from '@/core/store';
import { readDeviceSettings } from './device-settings';

const DISMISSED_KEY = 'region.suggestion.dismissed';

export type RegionDeps = {
  kv: KeyValueRepository;
  preferences: () => Promise<Preferences>;
  updatePreferences: (patch: Partial<Preferences>) => Promise<unknown>;
  device?: () => DeviceSettings;
};

/** Where the user is. Keeps nothing in memory, so a new time zone or town shows at the next call. */
export class RegionService {
  constructor(private readonly deps: RegionDeps) {}

  device(): DeviceSettings {
    return (this.deps.device ?? readDeviceSettings)();
  }

  /** The place chosen for nearby events. */
  async place(): Promise<RegionPlace | null> {
    return placeOfSettings(await orNull(() => this.deps.kv.get(EVENTS_SETTINGS_KEY)));
  }

  /** The user's choice, else the place of the events, else the device's settings. */
  async current(): Promise<Region> {
    const [{ region: manual }, place] = await Promise.all([this.deps.preferences(), this.place()]);
    return resolveRegion({ manual, place, ...this.device() });
  }

  /** Where the device seems to be: its position, else its time zone, else its locale. */
  async detected(): Promise<Region> {
    const device = this.device();
    const place = await this.place();
    if (place?.fromDevice) return resolveRegion({ place, ...device });
    const country = countryOfTimeZone(device.timeZone);
    return country ? { country, source: 'locale' } : resolveRegion(device);
  }

  /** The region to offer a user who seems to be travelling. */
  async suggestion(): Promise<Region | null> {
    const [current, detected, dismissed] = await Promise.all([
      this.current(),
      this.detected(),
      orNull(() => this.deps.kv.get(DISMISSED_KEY)),
    ]);
    return detected.country === dismissed ? null : travelSuggestion(current, detected);
  }

  dismissSuggestion(country: string): Promise<void> {
    return this.deps.kv.set(DISMISSED_KEY, country);
  }

  /** null goes back to the automatic region. */
  async choose(country: string | null, subdivision?: string): Promise<void> {
    await this.deps.updatePreferences({
      region: country === null ? null : { country, ...(subdivision && { subdivision }), source: 'manual' },
    });
    await this.deps.kv.set(DISMISSED_KEY, null);
  }
}

export function placeOfSettings(value: unknown): RegionPlace | null {
  if (!isRecord(value) || !isRecord(value.place)) return null;
  const { lat, lng, sub } = value.place;
  if (typeof lat !== 'number' || typeof lng !== 'number') return null;
  return { lat, lng, sub: typeof sub === 'string' ? sub : null, fromDevice: value.useDevice === true };
}
