import { DEFAULT_PREFERENCES, type Preferences } from '@/core/base';
import { INTEREST_KINDS, type InterestKind } from '@/core/store';
import type { SyncInterest } from '@/core/sync/state/sync-state';

/** The preferences that are synced. The others, adult content above all, stay on their device. */
export const SHARED_PREF_KEYS = [
  'preferredLanguages',
  'hideOtherLanguages',
  'includeVostfr',
  'audioVersionOrder',
  'showUntaggedVod',
  'showPredictions',
  'matchNight',
  'haptics',
] as const satisfies readonly (keyof Preferences)[];

const MAX_LIST_LENGTH = 20;
const MAX_ITEM_CHARS = 16;

export function validPref(key: (typeof SHARED_PREF_KEYS)[number], value: unknown): boolean {
  if (!Array.isArray(DEFAULT_PREFERENCES[key])) return typeof value === 'boolean';
  return (
    Array.isArray(value) &&
    value.length > 0 &&
    value.length <= MAX_LIST_LENGTH &&
    value.every((item) => typeof item === 'string' && item.length <= MAX_ITEM_CHARS)
  );
}

/** A newer version of the app may send envies of a kind that this one can't store. */
export function isKnownInterest(
  value: SyncInterest | undefined,
): value is SyncInterest & { kind: InterestKind } {
  return INTEREST_KINDS.some((kind) => kind === value?.kind);
}
