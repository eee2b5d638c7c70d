import { DEFAULT_PREFERENCES, isRecord, isTextList, type Preferences } from '@/core/base';

/**
 * A stored value merged over the defaults. A field of the wrong type reads as its default; unknown ones stay.
 */
export function preferencesFrom(stored: unknown): Preferences {
  const preferences: Record<string, unknown> = {
    ...DEFAULT_PREFERENCES,
    ...(isRecord(stored) ? stored : {}),
  };
  for (const [field, fallback] of Object.entries(DEFAULT_PREFERENCES)) {
    const value = hasTypeOf(preferences[field], field, fallback) ? preferences[field] : fallback;
    preferences[field] = Array.isArray(value) ? [...value] : value;
  }
  return preferences as Preferences;
}

function hasTypeOf(value: unknown, field: string, fallback: unknown): boolean {
  if (field === 'region') return isRegion(value);
  if (Array.isArray(fallback)) return isTextList(value);
  return typeof value === typeof fallback;
}

function isRegion(value: unknown): boolean {
  return (
    isRecord(value) && typeof value.country === 'string' && typeof (value.subdivision ?? '') === 'string'
  );
}
