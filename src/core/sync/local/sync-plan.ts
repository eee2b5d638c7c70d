import { isSameJson } from '@/core/base';
import {
  EMPTY_STATE,
  effectivePosition,
  isPresent,
  type SetEntry,
  type SyncInterest,
  type SyncState,
} from '@/core/sync/state/sync-state';
import { favoriteIdOf, type RefKey, watchIdOf } from './ref-key';
import type { LocalProgress, SyncSnapshot } from './sync-snapshot';

/** What the local tables must change to agree with the replica. */
export type SyncPlan = {
  progress: ({ key: RefKey } & LocalProgress)[];
  history: { key: RefKey; at: number }[];
  favoritesAdd: RefKey[];
  favoritesRemove: RefKey[];
  watchlistAdd: RefKey[];
  watchlistRemove: RefKey[];
  interestsUpsert: { id: string; value: SyncInterest }[];
  interestsRemove: string[];
  prefs: ReadonlyMap<string, unknown>;
};

/**
 * `applied` is the replica as it was before the pull. Rows too old for the snapshot count as missing:
 * applying the plan compares their times again.
 */
export function planApply(snapshot: SyncSnapshot, replica: SyncState, applied = EMPTY_STATE): SyncPlan {
  const { favoriteIds, watchlistIds, astrayIds } = snapshot;
  const favorites = planSet(replica.favorites, applied.favorites, favoriteIds, astrayIds, favoriteIdOf);
  const watchlist = planSet(replica.watchlist, applied.watchlist, watchlistIds, astrayIds, watchIdOf);
  const interests = [...replica.interests].filter(([id]) => !snapshot.adultInterestIds.has(id));
  return {
    progress: [...replica.progress]
      .filter(([key, { at }]) => at > (snapshot.progress.get(key)?.at ?? 0))
      .map(([key, entry]) => ({ key, pos: effectivePosition(entry), dur: entry.dur, at: entry.at })),
    history: [...replica.history]
      .filter(([key, at]) => at > Math.max(snapshot.historyClearedAt, snapshot.history.get(key) ?? 0))
      .map(([key, at]) => ({ key, at })),
    favoritesAdd: favorites.add,
    favoritesRemove: favorites.remove,
    watchlistAdd: watchlist.add,
    watchlistRemove: watchlist.remove,
    interestsUpsert: interests.flatMap(([id, entry]) => {
      const { value } = entry;
      return value && isPresent(entry) && !isSameJson(value, snapshot.interests.get(id)) ? { id, value } : [];
    }),
    interestsRemove: interests
      .filter(([id, entry]) => !isPresent(entry) && snapshot.interests.has(id))
      .map(([id]) => id),
    prefs: new Map(
      [...replica.prefs]
        .filter(([key, { value }]) => snapshot.prefs.has(key) && !isSameJson(value, snapshot.prefs.get(key)))
        .map(([key, { value }]) => [key, value]),
    ),
  };
}

export function isPlanEmpty({ prefs, ...lists }: SyncPlan): boolean {
  return prefs.size === 0 && Object.values(lists).every(({ length }) => length === 0);
}

function planSet(
  entries: ReadonlyMap<RefKey, SetEntry>,
  applied: ReadonlyMap<RefKey, SetEntry>,
  localIds: ReadonlySet<string>,
  astrayIds: ReadonlySet<string>,
  idOf: (key: RefKey) => string | null,
) {
  const add: RefKey[] = [];
  const remove: RefKey[] = [];
  for (const [key, entry] of entries) {
    const id = idOf(key);
    if (id === null) continue;
    const wasPresent = isPresent(applied.get(key));
    // Where the item's own mark has gone astray, a new one still comes through.
    const isLocal = localIds.has(id) && (wasPresent || !astrayIds.has(id));
    if (isPresent(entry) === isLocal) continue;
    // An item that reappears after its removal was marked again by the user. If it is adult or missing from
    // the library, that couldn't be sent, so the replica still shows the old removal.
    const isMarkedAgain = applied.has(key) && !wasPresent;
    if (isPresent(entry)) add.push(key);
    else if (!isMarkedAgain) remove.push(key);
  }
  return { add, remove };
}
