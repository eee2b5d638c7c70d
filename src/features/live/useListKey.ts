import type { GuideFilter } from '@/core/library';
import { useAdultUnlocked } from '@/state';

/**
 * Names a list of channels. One that may hold adult channels is another list once the lock closes: they
 * disappear at once, without waiting for a reload.
 */
export function useListKey(
  filter: GuideFilter | null,
  languages: readonly string[],
  mayHoldAdult: boolean,
): string {
  const isUnlocked = useAdultUnlocked();
  return [filter, languages.join(','), mayHoldAdult && isUnlocked].join('|');
}
