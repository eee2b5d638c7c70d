/*
 * Builds the snapshot of the downloads that a screen shows, from the stored rows and the facts of
 * the moment. The caller passes in everything, the clock included, so nothing here is stored
 * between two calls. The queue's hold and the used space are worked out once for the whole list,
 * then each shown row becomes an item. Rows hidden by the adult lock are missing from the items
 * and the banner, but still count in the used space, the id sets and the summary.
 */
import { dayKey, sumBy } from '@/core/base';
import type { DownloadRow } from '@/core/store';
import type { DownloadFiles, NetworkKind } from './download-adapters';
import { isHeld, isShown } from './download-row';
import { bannerItems, type DownloadExpiry, expiryOf } from './expiry';
import { artworkFileName } from './file-names';
import type { DownloadPolicy } from './policy';
import { type DownloadHold, networkHold, queueHold } from './queue-rules';
import { effectiveQuota, usedBytes } from './space';
import { expiryLine, expiryWarning, expiryWhy, summaryLine } from './texts';

/**
 * One shared empty set, so that successive views without ids hand out the same reference.
 */
const NO_IDS: ReadonlySet<string> = new Set();

export type DownloadsView = {
  supported: boolean;
  /**
   * False until the rows have first been read: before that, an empty list doesn't mean that there are no
   * downloads.
   */
  isLoaded: boolean;
  /** In queue order, without the adult titles while the lock is closed. */
  items: DownloadViewItem[];
  settings: DownloadPolicy;
  usedBytes: number;
  quotaBytes: number;
  freeBytes: number;
  readyIds: ReadonlySet<string>;
  /** Downloaded or pending. */
  heldIds: ReadonlySet<string>;
  activeId: string | null;
  /** The downloads in their last day. */
  banner: { line: string; itemIds: string[] } | null;
  /** What has expired since the user last acknowledged it. */
  summary: { line: string; count: number; freedBytes: number } | null;
};

export type DownloadViewItem = {
  row: DownloadRow;
  bytesDone: number;
  /** From 0 to 1; null while the size is unknown. */
  progress: number | null;
  hold: DownloadHold | null;
  expiry: DownloadExpiry | null;
  expiryLine: string | null;
  expiryWhy: string | null;
  artworkUri: string | null;
};

export type ViewInputs = {
  files: Pick<DownloadFiles, 'playUriOf'> | null;
  isLoaded: boolean;
  rows: readonly DownloadRow[];
  settings: DownloadPolicy;
  now: number;
  network: NetworkKind;
  playbackHolds: boolean;
  playingId: string | null;
  activeId: string | null;
  freeBytes: number;
  summarySeenAt: number;
  /** The running transfer's latest byte counts, by item id. They are ahead of its stored row. */
  liveBytes: ReadonlyMap<string, number>;
  totals: ReadonlyMap<string, number>;
  /** The names of the saved artworks. */
  artworks: ReadonlySet<string>;
  adultUnlocked: boolean;
};

export function buildDownloadsView(inputs: ViewInputs): DownloadsView {
  const { files, rows, settings, now, playbackHolds, playingId, activeId, freeBytes } = inputs;
  const hold = queueHold({ playbackHolds, network: networkHold(inputs.network, settings.wifiOnly) });
  // Only the items and the banner use this filtered list. The used space is taken from all rows,
  // so the quota doesn't move when the lock opens or closes.
  const shown = rows.filter((row) => isShown(row, inputs.adultUnlocked));
  const used = usedBytes(rows);
  return {
    supported: files !== null,
    isLoaded: inputs.isLoaded || files === null,
    items: shown.map((row) => itemOf(row, hold, inputs)),
    settings,
    usedBytes: used,
    quotaBytes: effectiveQuota(settings, freeBytes, used),
    freeBytes,
    readyIds: idsOf(rows.filter(({ status }) => status === 'completed')),
    heldIds: idsOf(rows.filter(isHeld)),
    activeId,
    banner: bannerOf(bannerItems(shown, now, playingId), now),
    summary: summaryOf(rows, inputs.summarySeenAt),
  };
}

function itemOf(row: DownloadRow, hold: DownloadHold | null, inputs: ViewInputs): DownloadViewItem {
  const { files, settings, now, liveBytes, totals, artworks } = inputs;
  // A live count of 0 still wins over the stored one, because `??` only falls through when the map
  // has no entry.
  const bytesDone = liveBytes.get(row.itemId) ?? row.bytesDone;
  const total = totals.get(row.itemId) ?? row.bytesTotal;
  // The policy gives only the reason. The date is the one saved in the row, so a row whose `dueAt`
  // is still null shows no expiry, even if the policy would already give it one.
  const reason = expiryOf(row, settings)?.reason;
  const expiry = reason && row.dueAt !== null ? { at: row.dueAt, reason } : null;
  const artwork = artworkFileName(row.itemId);
  // 50 bytes of 200 give a progress of 0.25. A total of null or 0 gives null instead of a division
  // by zero, and a count beyond the total stops at 1.
  return {
    row,
    bytesDone,
    progress: total ? Math.min(1, bytesDone / total) : null,
    hold: row.status === 'queued' ? hold : null,
    expiry,
    expiryLine: expiryLine(expiry, now),
    expiryWhy: expiryWhy(expiry),
    artworkUri: files && artworks.has(artwork) ? files.playUriOf(artwork) : row.artworkUrl,
  };
}

function bannerOf(lastDay: ReturnType<typeof bannerItems>, now: number): DownloadsView['banner'] {
  const [first] = lastDay;
  if (!first) return null;
  // The first entry's day decides the word for the whole line. At 20:00, a deadline at 23:00 reads
  // “aujourd’hui” and one at 10:00 the next morning reads “demain”.
  const day = dayKey(first.dueAt) === dayKey(now) ? 'aujourd’hui' : 'demain';
  return { line: expiryWarning(lastDay, day), itemIds: lastDay.map(({ itemId }) => itemId) };
}

function idsOf(rows: readonly DownloadRow[]): ReadonlySet<string> {
  return rows.length > 0 ? new Set(rows.map(({ itemId }) => itemId)) : NO_IDS;
}

function summaryOf(rows: readonly DownloadRow[], seenAt: number): DownloadsView['summary'] {
  // The comparison is strict: what expired at the very moment of the acknowledgement counts as
  // seen.
  const expired = rows.filter(({ status, expiredAt }) => status === 'expired' && (expiredAt ?? 0) > seenAt);
  if (expired.length === 0) return null;
  const freedBytes = sumBy(expired, (row) => row.freedBytes ?? 0);
  return { line: summaryLine(expired.length, freedBytes), count: expired.length, freedBytes };
}
