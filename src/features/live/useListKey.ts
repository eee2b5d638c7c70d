import type { GuideFilter } from '@/core/library';
import { useAdultUnlocked } from '@/state';

/**
 * Names a list of channels. Favourites may hold adult ones: they disappear when the lock closes, without
 * waiting for a reload.
 */
export function useListKey(filter: GuideFilter | null, languages: readonly string[]): string {
  const isUnlocked = useAdultUnlocked();
  return [filter, languages.join(','), filter === 'favorites' && isUnlocked].join('|');
}
