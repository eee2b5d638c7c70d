import type { SetEntry, SyncPref, SyncProgress, SyncState } from './sync-state';

/**
 * Every rule takes a maximum under a total order, so the same documents give the same state in whatever
 * order, and however often, they are merged.
 */
export function mergeState(a: SyncState, b: SyncState): SyncState {
  return {
    progress: mergeRecords(a.progress, b.progress, mergeProgress),
    history: mergeRecords(a.history, b.history, Math.max),
    favorites: mergeRecords(a.favorites, b.favorites, mergeSetEntry),
    watchlist: mergeRecords(a.watchlist, b.watchlist, mergeSetEntry),
    interests: mergeRecords(a.interests, b.interests, mergeSetEntry),
    prefs: mergeRecords(a.prefs, b.prefs, mergePref),
  };
}

function mergeProgress(a: SyncProgress, b: SyncProgress): SyncProgress {
  const order = b.at - a.at || b.pos - a.pos;
  const winner = isSecondAhead(order, [a.dur, a.session], [b.dur, b.session]) ? b : a;
  return { ...winner, peaks: mergeRecords(a.peaks, b.peaks, Math.max) };
}

function mergeSetEntry(a: SetEntry, b: SetEntry): SetEntry {
  const { value } = isSecondAhead(b.add - a.add, a.value, b.value) ? b : a;
  return { add: Math.max(a.add, b.add), del: Math.max(a.del, b.del), ...(value && { value }) };
}

function mergePref(a: SyncPref, b: SyncPref): SyncPref {
  return isSecondAhead(b.at - a.at, a.value, b.value) ? b : a;
}

/** Compares by `lead`. On a tie the greater JSON text wins, so that every device decides alike. */
function isSecondAhead(lead: number, first: unknown, second: unknown): boolean {
  return lead === 0 ? (JSON.stringify(second) ?? '') > (JSON.stringify(first) ?? '') : lead > 0;
}

function mergeRecords<Value>(
  a: ReadonlyMap<string, Value>,
  b: ReadonlyMap<string, Value>,
  merge: (a: Value, b: Value) => Value,
): ReadonlyMap<string, Value> {
  if (b.size === 0) return a;
  const merged = new Map(a);
  for (const [key, value] of b) {
    const held = merged.get(key);
    merged.set(key, held === undefined ? value : merge(held, value));
  }
  return merged;
}
