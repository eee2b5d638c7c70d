/*
 * Gathers the local data that the sync compares with the replica. `readSnapshot` loads the rows,
 * resolves them with one shared resolver, then builds two views: maps keyed by reference, holding
 * only what may be sent, and sets of ids taken from the unfiltered rows. `diffLocal` finds
 * additions in the first and removals in the second. The reads are separate awaits, so a caller
 * that needs them to agree with later writes runs them inside one transaction.
 */
import {
  type Database,
  HistoryRepository,
  InterestsRepository,
  KeyValueRepository,
  type MarkedItem,
  PortableRepository,
} from '@/core/store';
import { asWork, refResolver } from '@/core/sync/items/ref-resolver';
import { readWatchlist } from '@/core/sync/items/watchlist';
import { DEFAULT_COMPACT } from '@/core/sync/state/compact-state';
import type { SyncInterest } from '@/core/sync/state/sync-state';
import { favoriteId, type RefKey, refKey, sendableKey } from './ref-key';
import { SHARED_PREF_KEYS } from './shared-values';

export type LocalProgress = { pos: number; dur: number | null; at: number };

/**
 * The local data that may leave the device: nothing adult, and nothing that the library doesn't hold.
 * The sets of ids do list those, so that they aren't taken for removals.
 */
export type SyncSnapshot = {
  progress: ReadonlyMap<RefKey, LocalProgress>;
  history: ReadonlyMap<RefKey, number>;
  /**
   * `planApply` skips viewings up to and including this time: after a clearing at 500, one at 500
   * stays out and one at 501 comes in.
   */
  historyClearedAt: number;
  /** With the time each was added. */
  favorites: ReadonlyMap<RefKey, number>;
  /**
   * Written as type and id, like `movie|` followed by the item's id, whereas `watchlistIds` holds
   * the id alone.
   */
  favoriteIds: ReadonlySet<string>;
  /** The newest first. */
  watchlist: readonly RefKey[];
  watchlistIds: ReadonlySet<string>;
  /** Those of both sets whose item shows no mark, since it went to one that no source has any more. */
  astrayIds: ReadonlySet<string>;
  interests: ReadonlyMap<string, SyncInterest>;
  /**
   * Neither sent as removals nor overwritten by an envie of the same id from the space.
   */
  adultInterestIds: ReadonlySet<string>;
  prefs: ReadonlyMap<string, unknown>;
};

export async function readSnapshot(database: Database): Promise<SyncSnapshot> {
  const portable = new PortableRepository(database);
  const kv = new KeyValueRepository(database);
  // For a row beyond the limit, `planApply` sees no local time and counts it as 0.
  const progress = await portable.progress(DEFAULT_COMPACT.progressLimit);
  const history = await portable.history(DEFAULT_COMPACT.historyLimit);
  const favorites = await portable.favorites();
  const watchlist = (await readWatchlist(kv)).map(asWork);
  // Former items feed only the sets of ids, never the maps that are sent.
  const formerFavorites = await portable.formerItems(favorites);
  const formerWatchlist = await portable.formerItems(watchlist);
  const interests = await new InterestsRepository(database).list();
  const preferences = await kv.preferences();

  const resolve = await refResolver(portable, [...progress, ...history, ...favorites, ...watchlist]);
  // When two rows resolve to the same reference, the later value wins but the key keeps its first
  // place, which decides the watchlist's order.
  function keyed<Row extends MarkedItem, Value>(rows: readonly Row[], toValue: (row: Row) => Value) {
    const values = new Map<RefKey, Value>();
    for (const row of rows) {
      const item = resolve(row);
      if (item && !item.adult && sendableKey(item.ref.key)) values.set(refKey(item.ref), toValue(row));
    }
    return values;
  }

  return {
    progress: keyed(progress, (row) => ({ pos: row.positionMs, dur: row.durationMs, at: row.updatedAt })),
    history: keyed(history, ({ watchedAt }) => watchedAt),
    historyClearedAt: await new HistoryRepository(database).clearedAt(),
    favorites: keyed(favorites, ({ createdAt }) => createdAt),
    favoriteIds: new Set([...favorites, ...formerFavorites].map(favoriteId)),
    watchlist: [...keyed(watchlist, () => null).keys()],
    watchlistIds: new Set([...watchlist, ...formerWatchlist].map(({ itemId }) => itemId)),
    astrayIds: new Set([
      ...formerFavorites.filter(({ isAstray }) => isAstray).map(favoriteId),
      ...formerWatchlist.filter(({ isAstray }) => isAstray).map(({ itemId }) => itemId),
    ]),
    interests: new Map(
      interests
        .filter(({ adult }) => !adult)
        .map(({ id, kind, label, terms, notify }) => [id, { kind, label, terms, notify }]),
    ),
    adultInterestIds: new Set(interests.filter(({ adult }) => adult).map(({ id }) => id)),
    prefs: new Map(SHARED_PREF_KEYS.map((key) => [key, preferences[key]])),
  };
}
