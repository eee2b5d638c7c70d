const BACKWARD_TOLERANCE_MS = 30_000;

export type SyncProgress = {
  pos: number;
  dur: number | null;
  at: number;
  /** The viewing that produced `pos`: the device's id, a full stop and the time of its first save. */
  session: string;
  /** The furthest position of each session. */
  peaks: ReadonlyMap<string, number>;
};

export type SyncInterest = { kind: string; label: string; terms: string[]; notify: boolean };

/** A member of a shared set, with the times of its latest addition and removal. Only envies have a value. */
export type SetEntry = { add: number; del: number; value?: SyncInterest };

export type SyncPref = { value: unknown; at: number };

/** What the devices of a space share. The first four maps are keyed by `RefKey`. */
export type SyncState = {
  progress: ReadonlyMap<string, SyncProgress>;
  history: ReadonlyMap<string, number>;
  favorites: ReadonlyMap<string, SetEntry>;
  watchlist: ReadonlyMap<string, SetEntry>;
  interests: ReadonlyMap<string, SetEntry>;
  prefs: ReadonlyMap<string, SyncPref>;
};

export const EMPTY_STATE: SyncState = {
  progress: new Map(),
  history: new Map(),
  favorites: new Map(),
  watchlist: new Map(),
  interests: new Map(),
  prefs: new Map(),
};

export function isEmptyState(state: SyncState): boolean {
  return Object.values(state).every(({ size }) => size === 0);
}

/** An addition wins over a removal of the same instant. */
export function isPresent(entry: SetEntry | undefined): boolean {
  return entry !== undefined && entry.add > 0 && entry.add >= entry.del;
}

export function peakOf({ peaks, session, pos }: SyncProgress): number {
  return peaks.get(session) ?? pos;
}

/** After a jump back within a session, the other devices resume at most a little before its furthest point. */
export function effectivePosition(progress: SyncProgress): number {
  return Math.max(progress.pos, peakOf(progress) - BACKWARD_TOLERANCE_MS);
}
