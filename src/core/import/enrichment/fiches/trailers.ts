/*
 * Keeps trailer ids in the key-value store, each with the time it was stored, and asks the panel
 * when no fresh record exists. Fetching a fiche stores its trailer here as well, and fiche records
 * are checked for age by the same readFreshRecord.
 */
import { DAY_MS, isRecord, isYoungerThan } from '@/core/base';
import type { VodKind } from '@/core/store';
import { type FicheDeps, xtreamFileOf } from './xtream-file';

export const TRAILER_TTL_MS = 30 * DAY_MS;
export const TRAILER_CACHE_MAX = 500;
const TRAILER_PREFIX = 'trailer:';

export function trailerCacheKey(kind: VodKind, id: string): string {
  return `${TRAILER_PREFIX}${kind}:${id}`;
}

/** The absence of a trailer is cached too; a failed call is not. */
export async function readTrailer(deps: FicheDeps, kind: VodKind, id: string): Promise<string | null> {
  const cached = await readFreshRecord(deps, trailerCacheKey(kind, id));
  // A record whose id is null means a known absence, unlike a missing record, and spares the call.
  if (cached) return typeof cached.id === 'string' ? cached.id : null;

  const file = await xtreamFileOf(deps, kind, id);
  if (file === 'moved') return null;
  let trailerId: string | null;
  try {
    // A work without a file on any panel gives null here, which is cached like an absent trailer.
    trailerId = file && (await file.provider.trailer(kind, file.providerId));
  } catch {
    return null;
  }
  await rememberTrailer(deps, kind, id, trailerId);
  return trailerId;
}

export async function rememberTrailer(
  { store, now }: FicheDeps,
  kind: VodKind,
  id: string,
  trailerId: string | null,
): Promise<void> {
  const at = now();
  await store.kv.set(trailerCacheKey(kind, id), { id: trailerId, at });
  // Every write also prunes, by age and by count, so the cache stays bounded without a separate
  // cleanup.
  await store.kv.pruneStamped(TRAILER_PREFIX, { olderThan: at - TRAILER_TTL_MS, keep: TRAILER_CACHE_MAX });
}

/** null when the record is absent, damaged or too old. */
export async function readFreshRecord(
  { store, now }: FicheDeps,
  key: string,
): Promise<Record<string, unknown> | null> {
  const record = await store.kv.get(key);
  return isRecord(record) && typeof record.at === 'number' && isYoungerThan(TRAILER_TTL_MS, record.at, now())
    ? record
    : null;
}
