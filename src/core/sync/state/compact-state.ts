/*
 * Makes a smaller copy of a sync state and leaves the given maps as they are. Positions and
 * viewings are cut to the newest, the three sets lose only outdated removals, and the preferences
 * pass through as they came.
 */
import { DAY_MS } from '@/core/base';
import { isPresent, peakOf, type SetEntry, type SyncState } from './sync-state';

export const DEFAULT_COMPACT = { historyLimit: 1000, progressLimit: 500, tombstoneTtlMs: 180 * DAY_MS };

/** Keeps the latest history and positions, and forgets old removals. Whatever is present in a set stays. */
export function compactState(
  state: SyncState,
  now: number,
  limits: Partial<typeof DEFAULT_COMPACT> = {},
): SyncState {
  const { historyLimit, progressLimit, tombstoneTtlMs } = { ...DEFAULT_COMPACT, ...limits };
  // A removal exactly as old as the limit still stays.
  const compactSet = (entries: ReadonlyMap<string, SetEntry>) =>
    new Map([...entries].filter(([, entry]) => isPresent(entry) || entry.del >= now - tombstoneTtlMs));
  // Of each title's peaks, only that of its current session is kept, or the position itself when
  // there is none.
  return {
    progress: new Map(
      latest(state.progress, progressLimit, ({ at }) => at).map(([key, progress]) => [
        key,
        { ...progress, peaks: new Map([[progress.session, peakOf(progress)]]) },
      ]),
    ),
    history: new Map(latest(state.history, historyLimit, (at) => at)),
    favorites: compactSet(state.favorites),
    watchlist: compactSet(state.watchlist),
    interests: compactSet(state.interests),
    prefs: state.prefs,
  };
}

function latest<Value>(map: ReadonlyMap<string, Value>, limit: number, timeOf: (value: Value) => number) {
  const entries = [...map];
  // Up to the limit, nothing is sorted and the entries keep their order.
  if (entries.length <= limit) return entries;
  return entries.sort(([, a], [, b]) => timeOf(b) - timeOf(a)).slice(0, limit);
}
