import { DAY_MS } from '@/core/base';
import type { DownloadRow, PlaybackProgress } from '@/core/store';
import type { DownloadPolicy } from './policy';

const AFTER_WATCHING_MS = DAY_MS;
const WARN_LEAD_MS = DAY_MS;
const WATCHED_RATIO = 0.97;

export type DownloadExpiry = { at: number; reason: 'watched' | 'age' };

export type Expiring = { row: DownloadRow; expiry: DownloadExpiry };

type Rows = readonly DownloadRow[];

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

/** The earliest first. What is playing is spared. */
export function expiring(rows: Rows, policy: DownloadPolicy, playingId: string | null): Expiring[] {
  return rows
    .flatMap((row) => {
      const expiry = expiryOf(row, policy);
      return expiry && row.itemId !== playingId ? [{ row, expiry }] : [];
    })
    .sort((a, b) => a.expiry.at - b.expiry.at);
}

export function dueForDeletion(
  rows: Rows,
  policy: DownloadPolicy,
  now: number,
  playingId: string | null,
): { expired: DownloadRow[] } {
  const due = expiring(rows, policy, playingId).filter(({ expiry }) => expiry.at <= now);
  return { expired: due.map(({ row }) => row) };
}

export function warnAt(expiry: DownloadExpiry): number {
  return expiry.at - WARN_LEAD_MS;
}

/** The downloads in their last day. */
export function bannerItems(
  rows: Rows,
  policy: DownloadPolicy,
  now: number,
  playingId: string | null,
): Expiring[] {
  return expiring(rows, policy, playingId).filter(({ expiry }) => warnAt(expiry) <= now && now < expiry.at);
}

/** The new `watchedAt`; null to clear it, undefined to leave it. */
export function watchedAtFrom(
  progress: Pick<PlaybackProgress, 'positionMs' | 'durationMs' | 'updatedAt'> | null,
  watchedAt: number | null,
): number | null | undefined {
  if (!progress?.durationMs) return undefined;
  const { positionMs, durationMs, updatedAt } = progress;
  if (positionMs >= WATCHED_RATIO * durationMs) return Math.max(updatedAt, watchedAt ?? updatedAt);
  const wasLeftUnfinished = watchedAt !== null && watchedAt < updatedAt;
  return wasLeftUnfinished ? null : undefined;
}
