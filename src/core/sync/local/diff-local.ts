import { DEFAULT_PREFERENCES, isSameJson, MINUTE_MS } from '@/core/base';
import {
  isPresent,
  type SetEntry,
  type SyncInterest,
  type SyncPref,
  type SyncProgress,
  type SyncState,
} from '@/core/sync/state/sync-state';
import { favoriteIdOf, watchIdOf } from './ref-key';
import { isKnownInterest } from './shared-values';
import type { SyncSnapshot } from './sync-snapshot';

const SESSION_GAP_MS = 30 * MINUTE_MS;
const EARLIEST = 1;
const DEFAULTS = new Map<string, unknown>(Object.entries(DEFAULT_PREFERENCES));

type DiffOptions = {
  now: number;
  deviceId: string;
  /** The space's preferences haven't been read yet, so the local ones don't count as changes. */
  initial: boolean;
  /** The replica's envies that were never stored here, because an adult one had their id. */
  withheldInterestIds?: readonly string[];
};

/**
 * What the user changed since the replica was applied. Each stamp is later than the one it supersedes,
 * whatever the device's clock says.
 */
export function diffLocal(replica: SyncState, snapshot: SyncSnapshot, options: DiffOptions): SyncState {
  const { now, deviceId, initial, withheldInterestIds = [] } = options;
  const isMissing = (ids: ReadonlySet<string>, id: string | null) => id === null || !ids.has(id);
  // An envie that couldn't be stored here is missing without anyone having removed it.
  const isRemovedInterest = (id: string, { value }: SetEntry) =>
    !snapshot.interests.has(id) &&
    !snapshot.adultInterestIds.has(id) &&
    !withheldInterestIds.includes(id) &&
    isKnownInterest(value);
  return {
    progress: diffProgress(replica, snapshot, deviceId),
    history: new Map([...snapshot.history].filter(([key, at]) => at > (replica.history.get(key) ?? 0))),
    favorites: new Map([
      ...additions(replica.favorites, [...snapshot.favorites.keys()], now),
      ...removals(replica.favorites, (key) => isMissing(snapshot.favoriteIds, favoriteIdOf(key)), now),
    ]),
    watchlist: new Map([
      ...additions(replica.watchlist, snapshot.watchlist, now),
      ...removals(replica.watchlist, (key) => isMissing(snapshot.watchlistIds, watchIdOf(key)), now),
    ]),
    interests: new Map([
      ...additions(replica.interests, [...snapshot.interests.keys()], now, snapshot.interests),
      ...removals(replica.interests, isRemovedInterest, now),
    ]),
    prefs: initial ? new Map() : diffPrefs(replica, snapshot, now),
  };
}

/**
 * A device that joins only contributes the preferences that the space has never held. They are dated before all
 * others, and the defaults even before what a user chose: a space that was erased looks new, and its remaining
 * devices keep their preferences.
 */
export function initialPrefs(replica: SyncState, snapshot: SyncSnapshot): Map<string, SyncPref> {
  const unknown = [...snapshot.prefs].filter(([key]) => !replica.prefs.has(key));
  const dateOf = (key: string, value: unknown) =>
    isSameJson(value, DEFAULTS.get(key)) ? EARLIEST : EARLIEST + 1;
  return new Map(unknown.map(([key, value]) => [key, { value, at: dateOf(key, value) }]));
}

function diffProgress(replica: SyncState, snapshot: SyncSnapshot, deviceId: string) {
  const delta = new Map<string, SyncProgress>();
  for (const [key, local] of snapshot.progress) {
    const known = replica.progress.get(key);
    if (known && known.at >= local.at) continue;
    const session = sessionFor(known, local.at, deviceId);
    delta.set(key, { ...local, session, peaks: new Map([[session, local.pos]]) });
  }
  return delta;
}

function sessionFor(known: SyncProgress | undefined, at: number, deviceId: string): string {
  const goesOn = known?.session.startsWith(`${deviceId}.`) && at - known.at <= SESSION_GAP_MS;
  return known && goesOn ? known.session : `${deviceId}.${at}`;
}

/** An entry whose value has changed is added again. */
function additions(
  known: ReadonlyMap<string, SetEntry>,
  localKeys: readonly string[],
  now: number,
  values?: ReadonlyMap<string, SyncInterest>,
): [string, SetEntry][] {
  return localKeys.flatMap((key) => {
    const entry = known.get(key) ?? { add: 0, del: 0 };
    const value = values?.get(key);
    if (isPresent(entry) && isSameJson(entry.value, value)) return [];
    const add = Math.max(now, entry.add + 1, entry.del + 1);
    return [[key, { add, del: entry.del, ...(value && { value }) }]];
  });
}

function removals(
  known: ReadonlyMap<string, SetEntry>,
  isRemoved: (key: string, entry: SetEntry) => boolean,
  now: number,
): [string, SetEntry][] {
  return [...known]
    .filter(([key, entry]) => isPresent(entry) && isRemoved(key, entry))
    .map(([key, { add }]) => [key, { add, del: Math.max(now, add + 1) }]);
}

function diffPrefs(replica: SyncState, snapshot: SyncSnapshot, now: number) {
  const delta = new Map<string, SyncPref>();
  for (const [key, value] of snapshot.prefs) {
    const known = replica.prefs.get(key);
    if (!known || !isSameJson(known.value, value))
      delta.set(key, { value, at: Math.max(now, (known?.at ?? 0) + 1) });
  }
  return delta;
}
