/*
 * Reads the locale, time zone and preferred languages from Intl and navigator; a missing locale or
 * zone becomes null, and any throw yields NO_DEVICE, where nothing is known.
 */
import type { DeviceSettings } from '@/core/base';

const NO_DEVICE: DeviceSettings = { locale: null, timeZone: null, languages: [] };

export function readDeviceSettings(): DeviceSettings {
  try {
    const { locale, timeZone } = new Intl.DateTimeFormat().resolvedOptions();
    // The phone's engine has no list of preferred languages.
    const languages = globalThis.navigator?.languages ?? (locale ? [locale] : []);
    return { locale: locale || null, timeZone: timeZone || null, languages: [...languages] };
  } catch {
    return NO_DEVICE;
  }
}
