/*
 * Carries a `SyncPlan` into this device's tables, and gives the sync the snapshot and stamp it
 * compares. `apply` opens one transaction and runs a step for each kind of data on a second store
 * bound to it; each step reports whether it counts as a change. Reference keys turn into local ids
 * through `localIdOf`, and those of favourites and the watchlist also pass through `currentItems`
 * before they are written.
 */
import type { Clock } from '@/core/base';
import {
  type Database,
  InterestsRepository,
  KeyValueRepository,
  type MarkedItem,
  PortableRepository,
} from '@/core/store';
import { editWatchlist } from '@/core/sync/items/watchlist';
import { localIdOf, type RefKey } from './ref-key';
import { isKnownInterest, SHARED_PREF_KEYS, validPref } from './shared-values';
import type { SyncPlan } from './sync-plan';
import { readSnapshot, type SyncSnapshot } from './sync-snapshot';

/**
 * `changed` covers the preferences too, so it is true whenever `prefsChanged` is.
 */
export type SyncApplyResult = { changed: boolean; prefsChanged: boolean };

/** The user's data on this device, as the sync reads and changes it. */
export class SyncLocalStore {
  readonly kv: KeyValueRepository;
  private readonly portable: PortableRepository;

  constructor(
    private readonly database: Database,
    private readonly now: Clock,
  ) {
    this.kv = new KeyValueRepository(database);
    this.portable = new PortableRepository(database);
  }

  /** All or nothing, and nothing the user does comes between what the work reads and what it writes. */
  inOneStep<T>(work: (local: SyncLocalStore) => Promise<T>): Promise<T> {
    // The work must use the store it is handed: its repositories are bound to `joined`, those of
    // `this` to the outer database.
    return this.database.transaction((_, joined) => work(new SyncLocalStore(joined, this.now)));
  }

  /** While it stays the same, so does the snapshot. */
  stamp(): Promise<string> {
    return this.portable.stamp();
  }

  snapshot(): Promise<SyncSnapshot> {
    return readSnapshot(this.database);
  }

  /** Skips, one by one, the keys, envies and preference values that this device can't take. */
  apply(plan: SyncPlan): Promise<SyncApplyResult> {
    return this.inOneStep(async (local) => {
      // An array rather than a chain of `||`, which would skip the remaining steps after the first
      // true.
      const changes = [
        await local.applyProgress(plan),
        await local.applyHistory(plan),
        await local.applyFavorites(plan),
        await local.applyWatchlist(plan),
        await local.applyInterests(plan),
      ];
      const prefsChanged = await local.applyPrefs(plan);
      return { changed: prefsChanged || changes.includes(true), prefsChanged };
    });
  }

  private async applyProgress({ progress }: SyncPlan): Promise<boolean> {
    const positions = progress.flatMap(({ key, pos, dur, at }) => {
      const item = localIdOf(key);
      // An empty list makes `flatMap` drop a key that can't be read, and the other rows go on.
      return item ? { ...item, positionMs: Math.round(pos), durationMs: dur, updatedAt: at } : [];
    });
    return this.portable.mergeProgress(positions);
  }

  private async applyHistory({ history }: SyncPlan): Promise<boolean> {
    const viewings = history.flatMap(({ key, at }) => {
      const item = localIdOf(key);
      return item ? { ...item, watchedAt: at } : [];
    });
    return this.portable.mergeWatchTimes(viewings);
  }

  private async applyFavorites({ favoritesAdd, favoritesRemove }: SyncPlan): Promise<boolean> {
    const createdAt = this.now();
    const added = await this.itemsOf(favoritesAdd);
    const removed = await this.itemsOf(favoritesRemove);
    const hasAdded = await this.portable.mergeFavorites(added.map((item) => ({ ...item, createdAt })));
    await this.portable.removeFavorites(removed);
    // Any removal counts as a change, whatever `removeFavorites` found to delete.
    return hasAdded || removed.length > 0;
  }

  private async applyWatchlist({ watchlistAdd, watchlistRemove }: SyncPlan): Promise<boolean> {
    // The watchlist stores bare item ids, without the type that favourites carry.
    const idsOf = async (keys: readonly RefKey[]) => (await this.itemsOf(keys)).map(({ itemId }) => itemId);
    const added = await idsOf(watchlistAdd);
    const removed = await idsOf(watchlistRemove);
    await editWatchlist(this.kv, added, removed);
    return added.length + removed.length > 0;
  }

  private itemsOf(keys: readonly RefKey[]): Promise<MarkedItem[]> {
    return this.portable.currentItems(keys.flatMap((key) => localIdOf(key) ?? []));
  }

  private async applyInterests({ interestsUpsert, interestsRemove }: SyncPlan): Promise<boolean> {
    const interests = new InterestsRepository(this.database);
    let hasChanged = false;
    for (const { id, value } of interestsUpsert) {
      if (!isKnownInterest(value)) continue;
      // `planApply` has already left out the ids that belong to adult envies here, so this doesn't
      // overwrite one of them.
      await interests.upsert({ ...value, id, adult: false, createdAt: this.now() });
      hasChanged = true;
    }
    for (const id of interestsRemove) {
      if (await interests.remove(id)) hasChanged = true;
    }
    return hasChanged;
  }

  private async applyPrefs({ prefs }: SyncPlan): Promise<boolean> {
    // A preference the plan doesn't mention reads as undefined, which `validPref` refuses, so the
    // local value stays.
    const keys = SHARED_PREF_KEYS.filter((key) => validPref(key, prefs.get(key)));
    if (keys.length === 0) return false;
    await this.kv.updatePreferences(Object.fromEntries(keys.map((key) => [key, prefs.get(key)])));
    return true;
  }
}
