import { groupBy, HOUR_MS, MINUTE_MS } from '@/core/base';
import type { AlertTarget, ScheduledNotice } from '@/core/device';
import type { DownloadRow } from '@/core/store';
import { dueAtOf, expiryOf, warnAt } from './expiry';
import type { DownloadPolicy } from './policy';
import { EXPIRY_NOTICE_TITLE, expiryNotice } from './texts';

const WARN_BUCKET_MS = 12 * HOUR_MS;
/** Android never shows a notification that reaches it after its time. */
const WARN_IMMEDIATE_MS = 5000;
const WARN_GRACE_MS = MINUTE_MS;
const WARN_ID_PREFIX = 'ivro.dl.expiry.';
const DOWNLOAD_TARGET_PREFIX = 'dl:';

/** When a file goes, and when its warning rings or rang. */
type Deletion = { row: DownloadRow; dueAt: number; warnedAt: number };

export type WarningPlan = { deletions: Deletion[]; schedule: ScheduledNotice[] };

type WarningInputs = {
  rows: readonly DownloadRow[];
  policy: DownloadPolicy;
  now: number;
  playingId: string | null;
  /** The ids of the notifications that haven't rung. */
  pending: readonly string[];
};

/** Dates the deletions. Warnings that fall in the same half day ring together, with the first of them. */
export function planWarnings({ rows, policy, now, playingId, pending }: WarningInputs): WarningPlan {
  const soonest = now + WARN_IMMEDIATE_MS;
  const isOverdue = (at: number | null) =>
    at !== null && at + WARN_GRACE_MS <= now && pending.includes(warningId(at));
  const deletions = rows.flatMap((row): Deletion[] => {
    const expiry = row.itemId === playingId ? null : expiryOf(row, policy);
    if (!expiry) return [];
    // A forced stop of the app takes its alarms away: a warning that should have rung then never will.
    const planned = isOverdue(row.warnedAt) ? null : row;
    const dueAt = dueAtOf(expiry, planned?.dueAt ?? null, now);
    const plannedAt = dueAt === planned?.dueAt ? planned.warnedAt : null;
    return [{ row, dueAt, warnedAt: plannedAt ?? Math.max(warnAt(dueAt), soonest) }];
  });

  // One that is about to ring is left alone: its replacement could come too late.
  const toAnnounce = deletions.filter(({ row, warnedAt }) => !row.adult && warnedAt >= soonest);
  const halfDays = groupBy(toAnnounce, ({ warnedAt }) => Math.floor(warnedAt / WARN_BUCKET_MS));
  const schedule = [...halfDays.values()].map((group) => {
    const at = Math.min(...group.map(({ warnedAt }) => warnedAt));
    for (const deletion of group) deletion.warnedAt = at;
    return noticeOf(
      at,
      group.map(({ row }) => row),
    );
  });
  return { deletions, schedule };
}

/** The pending warnings that no deletion has any more. */
export function staleWarnings(pending: readonly string[], deletions: readonly Deletion[]): string[] {
  const current = new Set(deletions.map(({ warnedAt }) => warningId(warnedAt)));
  return pending.filter((id) => id.startsWith(WARN_ID_PREFIX) && !current.has(id));
}

/** The item id is empty for a warning about several downloads. */
export function downloadTargetOf({ channelId }: AlertTarget): { itemId: string } | null {
  if (!channelId.startsWith(DOWNLOAD_TARGET_PREFIX)) return null;
  return { itemId: channelId.slice(DOWNLOAD_TARGET_PREFIX.length) };
}

function noticeOf(at: number, rows: readonly DownloadRow[]): ScheduledNotice {
  const itemId = rows.length === 1 ? rows[0]?.itemId : '';
  return {
    id: warningId(at),
    at,
    title: EXPIRY_NOTICE_TITLE,
    body: expiryNotice(rows),
    channel: 'downloads',
    target: { channelId: `${DOWNLOAD_TARGET_PREFIX}${itemId}`, key: 'expiry' },
  };
}

/** Named after its time, so that a later warning never takes the place of one that wasn't read yet. */
function warningId(at: number): string {
  return `${WARN_ID_PREFIX}${at}`;
}
