/*
 * Turns a row of the `sources` table into the `Source` that callers of the repository get.
 * `toSource` copies the plain columns, reads the 0/1 flags as booleans and hands the two JSON
 * columns, once parsed, to `countsFrom` and `accountFrom`. These take their input as unknown and
 * check it field by field, so damaged JSON costs a count or the account but not the whole source.
 */
import { isRecord, oneOf, parseFailureKind, parseJson } from '@/core/base';
import type { AccountStatus, ItemCounts, Source, SourceAccount, SourceStatus, SourceType } from './source';

const ACCOUNT_STATUSES: readonly AccountStatus[] = ['active', 'expired', 'disabled', 'unknown'];

/**
 * The keys have to equal the column names: the repository passes what `SELECT *` returns as this
 * type, and nothing checks it at run time.
 */
export type SourceRow = {
  id: string;
  name: string;
  type: SourceType;
  display_location: string;
  secret_ref: string;
  status: SourceStatus;
  last_sync_at: number | null;
  last_success_at: number | null;
  last_error_kind: string | null;
  counts_json: string;
  epg_display_url: string | null;
  epg_enabled: number;
  priority: number;
  enabled: number;
  created_at: number;
  account_json: string | null;
};

export function toSource(row: SourceRow): Source {
  return {
    id: row.id,
    name: row.name,
    type: row.type,
    displayLocation: row.display_location,
    secretRef: row.secret_ref,
    status: row.status,
    lastSyncAt: row.last_sync_at,
    lastSuccessfulSyncAt: row.last_success_at,
    lastErrorKind: parseFailureKind(row.last_error_kind),
    itemCounts: countsFrom(parseJson(row.counts_json)),
    epg: { displayUrl: row.epg_display_url, enabled: row.epg_enabled === 1 },
    priority: row.priority,
    enabled: row.enabled === 1,
    createdAt: row.created_at,
    account: accountFrom(parseJson(row.account_json)),
  };
}

/**
 * Each count falls back to 0 by itself: `{"live":5}` gives 5 live channels and 0 for the other
 * fields.
 */
function countsFrom(stored: unknown): ItemCounts {
  const count = (field: keyof ItemCounts) => (isRecord(stored) ? finiteOrNull(stored[field]) : null) ?? 0;
  return {
    live: count('live'),
    movies: count('movies'),
    series: count('series'),
    episodes: count('episodes'),
    kept: count('kept'),
    hidden: count('hidden'),
  };
}

/**
 * Without a finite `readAt` and a known status there is no account at all: `{"status":"active"}`
 * gives null. Any other unusable field is only null or absent.
 */
function accountFrom(stored: unknown): SourceAccount | null {
  if (!isRecord(stored)) return null;
  const readAt = finiteOrNull(stored.readAt);
  const status = oneOf(stored.status, ACCOUNT_STATUSES);
  if (readAt === null || !status) return null;
  // Compared with null below, not tested for truth, so that an offset of 0 is kept.
  const utcOffsetMinutes = finiteOrNull(stored.utcOffsetMinutes);
  return {
    status,
    expiresAt: finiteOrNull(stored.expiresAt),
    maxConnections: finiteOrNull(stored.maxConnections),
    activeConnections: finiteOrNull(stored.activeConnections),
    isTrial: typeof stored.isTrial === 'boolean' ? stored.isTrial : null,
    createdAt: finiteOrNull(stored.createdAt),
    ...(utcOffsetMinutes !== null && { utcOffsetMinutes }),
    ...(typeof stored.timeZone === 'string' && { timeZone: stored.timeZone }),
    readAt,
  };
}

/**
 * The finite check matters even for parsed JSON, where a number such as 1e999 becomes Infinity.
 */
function finiteOrNull(value: unknown): number | null {
  return typeof value === 'number' && Number.isFinite(value) ? value : null;
}
