import { groupBy, HOUR_MS, MINUTE_MS } from '@/core/base';
import type { AlertTarget, ScheduledNotice } from '@/core/device';
import type { DownloadRow } from '@/core/store';
import { type Expiring, expiring, warnAt } from './expiry';
import type { DownloadPolicy } from './policy';
import { EXPIRY_NOTICE_TITLE, expiryNotice } from './texts';

const WARN_BUCKET_MS = 12 * HOUR_MS;
const WARN_IMMEDIATE_MS = 5000;
const WARN_GRACE_MS = MINUTE_MS;
const WARN_ID_PREFIX = 'ivro.dl.expiry.';
const DOWNLOAD_TARGET_PREFIX = 'dl:';

export type PlannedWarning = { id: string; at: number; title: string; body: string; itemIds: string[] };

export type WarningPlan = {
  schedule: PlannedWarning[];
  /** Ids of pending notifications. */
  cancel: string[];
  /** Ids of the items to mark as warned. */
  raised: string[];
};

type WarningInputs = {
  rows: readonly DownloadRow[];
  policy: DownloadPolicy;
  now: number;
  playingId: string | null;
  pending: readonly string[];
};

/** One notification for each half day in which a warning falls. */
export function planWarnings({ rows, policy, now, playingId, pending }: WarningInputs): WarningPlan {
  const unwarned = expiring(rows, policy, playingId).filter(
    (entry) => entry.expiry.at > now && !isWarned(entry),
  );
  const buckets = groupBy(unwarned, ({ expiry }) =>
    Math.floor(Math.max(warnAt(expiry), now) / WARN_BUCKET_MS),
  );
  const schedule = [...buckets].map(([bucket, entries]): PlannedWarning => {
    const earliest = Math.min(...entries.map(({ expiry }) => warnAt(expiry)));
    return {
      id: `${WARN_ID_PREFIX}${bucket}`,
      at: earliest > now ? earliest : now + WARN_IMMEDIATE_MS,
      title: EXPIRY_NOTICE_TITLE,
      body: expiryNotice(entries.map(({ row }) => row)),
      itemIds: entries.map(({ row }) => row.itemId),
    };
  });
  return {
    schedule,
    cancel: pending.filter(
      (id) => id.startsWith(WARN_ID_PREFIX) && !schedule.some((warning) => warning.id === id),
    ),
    raised: unwarned
      .filter(({ expiry }) => warnAt(expiry) + WARN_GRACE_MS <= now)
      .map(({ row }) => row.itemId),
  };
}

export function isWarned({ row, expiry }: Expiring): boolean {
  return row.warnedAt !== null && row.warnedAt >= warnAt(expiry);
}

export function toNotice({ id, at, title, body, itemIds }: PlannedWarning): ScheduledNotice {
  const channelId = `${DOWNLOAD_TARGET_PREFIX}${itemIds.length === 1 ? itemIds[0] : ''}`;
  return { id, at, title, body, channel: 'downloads', target: { channelId, key: 'expiry' } };
}

/** The item id is empty for a warning about several downloads. */
export function downloadTargetOf({ channelId }: AlertTarget): { itemId: string } | null {
  if (!channelId.startsWith(DOWNLOAD_TARGET_PREFIX)) return null;
  return { itemId: channelId.slice(DOWNLOAD_TARGET_PREFIX.length) };
}
