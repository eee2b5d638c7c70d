import { DAY_MS } from '@/core/base';
import { DONE_RATIO, type DownloadRow, type PlaybackProgress } from '@/core/store';
import type { DownloadPolicy } from './policy';

const AFTER_WATCHING_MS = DAY_MS;
const WARN_LEAD_MS = DAY_MS;

export type DownloadExpiry = { at: number; reason: 'watched' | 'age' };

type Rows = readonly DownloadRow[];
type DatedRow = DownloadRow & { dueAt: number };

/** What the settings say of the file. It goes at the row's own `dueAt`, which leaves time for a warning. */
export function expiryOf(
  row: DownloadRow,
  { afterWatching, afterDays }: DownloadPolicy,
): DownloadExpiry | null {
  const { status, kept, watchedAt, completedAt } = row;
  if (status !== 'completed' || kept) return null;
  const watched = afterWatching && watchedAt !== null ? watchedAt + AFTER_WATCHING_MS : null;
  const aged = afterDays !== null && completedAt !== null ? completedAt + afterDays * DAY_MS : null;
  if (watched !== null && (aged === null || watched <= aged)) return { at: watched, reason: 'watched' };
  return aged === null ? null : { at: aged, reason: 'age' };
}

/**
 * When the file is deleted, for an expiry known at `now`. A viewing learnt late, another setting or a file no
 * longer kept may put the expiry in the past: the file then stays for a whole day more. Later calls don't
 * postpone that day.
 */
export function dueAtOf(expiry: DownloadExpiry, previousDueAt: number | null, now: number): number {
  const dueAt = Math.max(expiry.at, now + WARN_LEAD_MS);
  const isStillDue = previousDueAt !== null && expiry.at <= previousDueAt;
  return isStillDue ? Math.min(previousDueAt, dueAt) : dueAt;
}

export function warnAt(dueAt: number): number {
  return dueAt - WARN_LEAD_MS;
}

export function dueForDeletion(rows: Rows, now: number, playingId: string | null): DownloadRow[] {
  return dated(rows, playingId).filter(({ dueAt }) => dueAt <= now);
}

/** The downloads in their last day, the first to go first. */
export function bannerItems(rows: Rows, now: number, playingId: string | null): DatedRow[] {
  return dated(rows, playingId)
    .filter(({ dueAt }) => warnAt(dueAt) <= now && now < dueAt)
    .sort((a, b) => a.dueAt - b.dueAt);
}

/** The new `watchedAt`; null to clear it, undefined to leave it. */
export function watchedAtFrom(
  progress: Pick<PlaybackProgress, 'positionMs' | 'durationMs' | 'updatedAt'> | null,
  watchedAt: number | null,
): number | null | undefined {
  if (!progress?.durationMs) return undefined;
  const { positionMs, durationMs, updatedAt } = progress;
  if (positionMs >= DONE_RATIO * durationMs) return Math.max(updatedAt, watchedAt ?? updatedAt);
  const wasLeftUnfinished = watchedAt !== null && watchedAt < updatedAt;
  return wasLeftUnfinished ? null : undefined;
}

/** What is playing is spared. */
function dated(rows: Rows, playingId: string | null): DatedRow[] {
  return rows.filter(
    (row): row is DatedRow => row.status === 'completed' && row.dueAt !== null && row.itemId !== playingId,
  );
}
