/*
 * Carries alert settings in and out of a backup. Reading and parsing both pass through
 * `alertSettingsFrom`, so what is exported and what is imported obey the same readers, and merging
 * writes only the keys that the device lacks.
 */
import { isRecord } from '@/core/base';
import { DEAL_ALERTS_KEY, dealAlertsFrom, NEWS_ALERTS_KEY, newsAlertsFrom } from '@/core/cloud';
import { quietHoursFrom } from '@/core/device';
import { QUIET_HOURS_KEY } from '@/core/interests';
import { LIVE_ALERTS_KEY, liveAlertsFrom, PERSONAL_ALERTS_KEY, personalAlertsFrom } from '@/core/notices';
import type { KeyValueRepository } from '@/core/store';

/**
 * This list is also the filter: a key that is not in it is never read from the store nor accepted
 * from a file.
 */
const READERS = [
  [QUIET_HOURS_KEY, quietHoursFrom],
  [LIVE_ALERTS_KEY, liveAlertsFrom],
  [PERSONAL_ALERTS_KEY, personalAlertsFrom],
  [NEWS_ALERTS_KEY, newsAlertsFrom],
  [DEAL_ALERTS_KEY, dealAlertsFrom],
] as const;

/** The settings of every kind of alert that the user has set, by the key they are stored under. */
export type AlertSettings = Record<string, object>;

export async function readAlertSettings(kv: KeyValueRepository): Promise<AlertSettings> {
  const stored = await Promise.all(READERS.map(async ([key]) => [key, await kv.get(key)]));
  return alertSettingsFrom(Object.fromEntries(stored));
}

export function alertSettingsFrom(value: unknown): AlertSettings {
  // Anything but a record gives no settings, so a backup without this part is still readable.
  if (!isRecord(value)) return {};
  return Object.fromEntries(
    READERS.flatMap(([key, read]) => (isRecord(value[key]) ? [[key, read(value[key])]] : [])),
  );
}

/** What was set on this device stays. */
export async function mergeAlertSettings(kv: KeyValueRepository, settings: AlertSettings): Promise<void> {
  for (const [key, value] of Object.entries(settings)) {
    // Null means never set. Alerts that were switched off are a stored value and are kept.
    if ((await kv.get(key)) === null) await kv.set(key, value);
  }
}
