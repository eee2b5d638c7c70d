import { isFiniteNumber, isRecord } from '@/core/base';

export const DOWNLOAD_SETTINGS_KEY = 'downloads.settings';

/** Sizes are decimal, as Android's own settings show them. */
export const GB = 1_000_000_000;

/** Null is the automatic quota. */
export const QUOTA_CHOICES_GB = [null, 2, 4, 8, 16, 32] as const;
/** Null is never. */
export const EXPIRY_DAY_CHOICES = [7, 14, 30, null] as const;

export type DownloadPolicy = {
  wifiOnly: boolean;
  /** Null leaves the quota to `effectiveQuota`. */
  quotaBytes: number | null;
  /** Whether a file is deleted the day after it was watched to the end. */
  afterWatching: boolean;
  afterDays: (typeof EXPIRY_DAY_CHOICES)[number];
  /** The user has confirmed the rules shown before the first download. */
  explained: boolean;
};

export const DOWNLOAD_SETTINGS_DEFAULT: DownloadPolicy = {
  wifiOnly: true,
  quotaBytes: null,
  afterWatching: true,
  afterDays: 14,
  explained: false,
};

export function readDownloadSettings(value: unknown): DownloadPolicy {
  if (!isRecord(value)) return DOWNLOAD_SETTINGS_DEFAULT;
  const flag = (name: 'wifiOnly' | 'afterWatching' | 'explained') => {
    const stored = value[name];
    return typeof stored === 'boolean' ? stored : DOWNLOAD_SETTINGS_DEFAULT[name];
  };
  const { quotaBytes } = value;
  const isQuota = isFiniteNumber(quotaBytes) && quotaBytes >= GB;
  const afterDays = EXPIRY_DAY_CHOICES.find((choice) => choice === value.afterDays);
  return {
    wifiOnly: flag('wifiOnly'),
    quotaBytes: isQuota ? Math.round(quotaBytes) : null,
    afterWatching: flag('afterWatching'),
    afterDays: afterDays === undefined ? DOWNLOAD_SETTINGS_DEFAULT.afterDays : afterDays,
    explained: flag('explained'),
  };
}
