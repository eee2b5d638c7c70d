/*
 * Converts a sync state between its maps and plain JSON objects. Writing turns each map into an
 * object; reading hands each member to the parser of its kind, which answers null for what it
 * can't use. parseMap does the dropping, so a damaged member costs only itself.
 */
import { isFiniteNumber, isRecord, textsOf } from '@/core/base';
import type { SetEntry, SyncInterest, SyncPref, SyncProgress, SyncState } from './sync-state';

const MAX_KEY_CHARS = 300;

/** The form in which a state is stored and sent. */
export function stateJson(state: SyncState): Record<keyof SyncState, object> {
  // The peaks are a map within an entry, and JSON would write a Map as an empty object.
  const progress = [...state.progress].map(([key, { pos, dur, at, session, peaks }]) => [
    key,
    { pos, dur, at, session, peaks: Object.fromEntries(peaks) },
  ]);
  return {
    progress: Object.fromEntries(progress),
    history: Object.fromEntries(state.history),
    favorites: Object.fromEntries(state.favorites),
    watchlist: Object.fromEntries(state.watchlist),
    interests: Object.fromEntries(state.interests),
    prefs: Object.fromEntries(state.prefs),
  };
}

/** Never throws: an entry that can't be read is dropped, and the others stay. */
export function parseState(json: unknown): SyncState {
  const state = isRecord(json) ? json : {};
  return {
    progress: parseMap(state.progress, parseProgress),
    history: parseMap(state.history, parseTime),
    favorites: parseMap(state.favorites, parseStamps),
    watchlist: parseMap(state.watchlist, parseStamps),
    interests: parseMap(state.interests, parseInterestEntry),
    prefs: parseMap(state.prefs, parsePref),
  };
}

export function parseMap<Value>(json: unknown, parse: (json: unknown) => Value | null): Map<string, Value> {
  // A Map holds a key such as __proto__ like any other.
  const map = new Map<string, Value>();
  for (const [key, member] of Object.entries(isRecord(json) ? json : {})) {
    // A key of 300 characters is read; one of 301 is dropped with its value.
    const value = key.length <= MAX_KEY_CHARS ? parse(member) : null;
    if (value !== null) map.set(key, value);
  }
  return map;
}

function parseProgress(json: unknown): SyncProgress | null {
  if (!isRecord(json)) return null;
  const { pos, at, session } = json;
  if (!isTime(pos) || !isTime(at) || typeof session !== 'string') return null;
  // An unreadable duration becomes null and bad peaks are left out, whereas a bad position, time
  // or session costs the entry.
  return { pos, dur: parseTime(json.dur), at, session, peaks: parseMap(json.peaks, parseTime) };
}

function parseStamps(json: unknown): SetEntry | null {
  // Copies the two stamps only, so a value in favorites or watchlist is lost here.
  return isRecord(json) && isTime(json.add) && isTime(json.del) ? { add: json.add, del: json.del } : null;
}

function parseInterestEntry(json: unknown): SetEntry | null {
  const stamps = parseStamps(json);
  const value = isRecord(json) && parseInterest(json.value);
  // Without a readable value the stamps still count, so the addition or removal can be merged.
  return stamps && value ? { ...stamps, value } : stamps;
}

function parseInterest(json: unknown): SyncInterest | null {
  if (!isRecord(json) || typeof json.kind !== 'string' || typeof json.label !== 'string') return null;
  return { kind: json.kind, label: json.label, terms: textsOf(json.terms), notify: json.notify === true };
}

function parsePref(json: unknown): SyncPref | null {
  // A preference may be null, but its value must be there.
  return isRecord(json) && 'value' in json && isTime(json.at) ? { value: json.value, at: json.at } : null;
}

function parseTime(json: unknown): number | null {
  return isTime(json) ? json : null;
}

function isTime(json: unknown): json is number {
  return isFiniteNumber(json) && json >= 0;
}
