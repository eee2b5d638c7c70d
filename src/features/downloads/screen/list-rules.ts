/*
 * Decides which downloads the list shows, in what order, and the French line that tells where each
 * one stands. The functions are pure: the time comes in as an argument, and filtering and sorting
 * return new arrays, so they can be combined freely.
 */
import { DAY_MS, NARROW_NO_BREAK_SPACE } from '@/core/base';
import { type DownloadViewItem, failureLine, formatBytes, holdLine, progressLine } from '@/core/downloads';
import type { DownloadStatus } from '@/core/store';

export const FILTERS = [
  { id: 'all', label: 'Tous' },
  { id: 'ready', label: 'Prêts' },
  { id: 'ongoing', label: 'En cours' },
  { id: 'soon', label: 'Bientôt supprimés' },
] as const;

export type FilterId = (typeof FILTERS)[number]['id'];

const SOON_MS = 3 * DAY_MS;
const DOT = `${NARROW_NO_BREAK_SPACE}·${NARROW_NO_BREAK_SPACE}`;

/**
 * Lower numbers come first. The Record type makes a new status fail type checking until it is
 * given a rank.
 */
const STATUS_ORDER: Record<DownloadStatus, number> = {
  downloading: 0,
  queued: 1,
  paused: 2,
  failed: 3,
  completed: 4,
  expired: 5,
};

export function isOngoing(status: DownloadStatus): boolean {
  return status !== 'completed' && status !== 'expired';
}

export function filterItems(items: readonly DownloadViewItem[], filter: FilterId, now: number) {
  return items.filter(({ row, expiry }) => {
    if (filter === 'ready') return row.status === 'completed';
    if (filter === 'ongoing') return isOngoing(row.status);
    // An overdue item gives a negative difference and so counts as soon; one without an expiry
    // never does.
    if (filter === 'soon') return expiry !== null && expiry.at - now <= SOON_MS;
    return true;
  });
}

/** What is under way first, then what is ready by the date of its deletion. */
export function sortItems(items: readonly DownloadViewItem[]): DownloadViewItem[] {
  // An item without a date sorts after the dated ones of its status. Two such items subtract to 0,
  // which lets the comparison fall through to queuedAt, the oldest first.
  const expiryAt = ({ expiry }: DownloadViewItem) => expiry?.at ?? Number.MAX_SAFE_INTEGER;
  // Copied first because sort works in place and would reorder the caller's array.
  return [...items].sort(
    (a, b) =>
      STATUS_ORDER[a.row.status] - STATUS_ORDER[b.row.status] ||
      expiryAt(a) - expiryAt(b) ||
      a.row.queuedAt - b.row.queuedAt,
  );
}

export function statusLine({ row, bytesDone, hold }: DownloadViewItem): string {
  switch (row.status) {
    case 'downloading':
      return progressLine(bytesDone, row.bytesTotal);
    case 'queued':
      return holdLine(hold) ?? 'En attente';
    case 'paused':
      return `En pause${DOT}${progressLine(bytesDone, row.bytesTotal)}`;
    case 'completed':
      // Reads the row's own count, unlike the two progress lines above, which use the live
      // bytesDone.
      return `Prêt hors connexion${DOT}${formatBytes(row.bytesDone)}`;
    case 'failed':
      return failureLine(row.failReason);
    case 'expired': {
      const freed = row.freedBytes ? `${DOT}${formatBytes(row.freedBytes)} libérés` : '';
      return `Supprimé pour libérer de l’espace${freed}`;
    }
  }
}

export function spaceLine(usedBytes: number, quotaBytes: number, freeBytes: number): string {
  const used = `${formatBytes(usedBytes)} utilisés sur ${formatBytes(quotaBytes)}`;
  return `${used}${DOT}${formatBytes(freeBytes)} libres sur l’appareil`;
}

/**
 * With 3 GB used of a quota of 2 the share is 1, not 1.5. A quota of zero gives 0 rather than a
 * division by zero.
 */
export function usedShare(usedBytes: number, quotaBytes: number): number {
  return quotaBytes > 0 ? Math.min(1, usedBytes / quotaBytes) : 0;
}
