/*
 * Keeps the watchlist as one list of ids under a single key, read and rewritten whole.
 */
import { textsOf } from '@/core/base';
import type { KeyValueRepository } from '@/core/store';
import { WATCHLIST_KEY } from '@/core/vod';

export async function readWatchlist(kv: KeyValueRepository): Promise<string[]> {
  return textsOf(await kv.get(WATCHLIST_KEY));
}

/** The added ids go in front, in their order. */
export async function editWatchlist(
  kv: KeyValueRepository,
  added: readonly string[],
  removed: readonly string[] = [],
): Promise<void> {
  if (added.length === 0 && removed.length === 0) return;
  const gone = new Set(removed);
  // An id in both lists stays, at the front: the filter drops only ids that were stored.
  await kv.update(WATCHLIST_KEY, (stored) => [
    ...new Set([...added, ...textsOf(stored).filter((id) => !gone.has(id))]),
  ]);
}
