/*
 * Decides whether another download fits under two limits: a quota for downloads as a whole and the
 * free space of the device. The rows give what is written and what the queue still has to write;
 * both enter a demand, which is checked against the quota first and the device second. A refusal
 * tells how many bytes are missing.
 */
import { sumBy } from '@/core/base';
import type { DownloadRow } from '@/core/store';
import { isPending } from './download-row';
import { type DownloadPolicy, GB } from './policy';

const AUTO_QUOTA_SHARE = 0.2;
const AUTO_QUOTA_MAX_BYTES = 8 * GB;
const FREE_SPACE_RESERVE_BYTES = GB;
const UNKNOWN_SIZE_ESTIMATE_BYTES = 1.5 * GB;

export type Admission = { ok: true } | { ok: false; reason: 'quota' | 'space'; missingBytes: number };

type Demand = { remainingBytes: number | null; usedBytes: number; quotaBytes: number; freeBytes: number };

export function usedBytes(rows: readonly DownloadRow[]): number {
  return sumBy(rows, ({ status, bytesDone }) => (status === 'expired' ? 0 : bytesDone));
}

/** What the queue has yet to write. */
function promisedBytes(rows: readonly DownloadRow[]): number {
  // Bytes already done are left out because usedBytes counts them. A file that outgrew its
  // estimate promises 0, not a negative size.
  return sumBy(rows.filter(isPending), ({ bytesTotal, bytesDone }) =>
    Math.max(0, (bytesTotal ?? UNKNOWN_SIZE_ESTIMATE_BYTES) - bytesDone),
  );
}

export function effectiveQuota(policy: DownloadPolicy, freeBytes: number, used: number): number {
  // Adding the used bytes keeps the quota steady while downloads fill the device: 10 GB free with
  // 2 used gives the same 2.4 GB as 12 free with none.
  const usable = Math.max(0, freeBytes) + Math.max(0, used);
  return policy.quotaBytes ?? Math.floor(Math.min(AUTO_QUOTA_MAX_BYTES, AUTO_QUOTA_SHARE * usable));
}

export function admit(demand: Demand): Admission {
  const size = demand.remainingBytes ?? UNKNOWN_SIZE_ESTIMATE_BYTES;
  const over = demand.usedBytes + size - demand.quotaBytes;
  if (over > 0) return { ok: false, reason: 'quota', missingBytes: Math.ceil(over) };
  const short = size + FREE_SPACE_RESERVE_BYTES - demand.freeBytes;
  if (short > 0) return { ok: false, reason: 'space', missingBytes: Math.ceil(short) };
  return { ok: true };
}

/** Whether a title of unknown size fits behind everything that is queued. */
export function admitOneMore(
  rows: readonly DownloadRow[],
  policy: DownloadPolicy,
  freeBytes: number,
): Admission {
  const used = usedBytes(rows);
  const promised = promisedBytes(rows);
  return admit({
    remainingBytes: null,
    usedBytes: used + promised,
    quotaBytes: effectiveQuota(policy, freeBytes, used),
    freeBytes: freeBytes - promised,
  });
}
