import { type Logger, orNull } from '@/core/base';
import type { NotificationPort, ScheduledNotice } from '@/core/device';
import type { DownloadRow, Store } from '@/core/store';
import type { DownloadPolicy } from './policy';
import { planWarnings, staleWarnings } from './warning-plan';

type Reconciliation = {
  store: Pick<Store, 'downloads'>;
  port: NotificationPort;
  rows: readonly DownloadRow[];
  settings: DownloadPolicy;
  now: number;
  playingId: string | null;
  logger?: Logger;
};

/** Brings the dates of all deletions and their warnings up to date, and returns whether a row changed. */
export async function reconcileWarnings(reconciliation: Reconciliation): Promise<boolean> {
  const { store, port, rows, settings: policy, now, playingId, logger } = reconciliation;
  const pending = (await orNull(() => port.pending(), logger, 'warnings_not_listed')) ?? [];
  const { deletions, schedule } = planWarnings({ rows, policy, now, playingId, pending });

  // A file whose date isn't saved yet is never deleted: if the app is killed in between, it gets another one.
  await scheduleWarnings(port, schedule, logger);
  const dates = new Map(deletions.map(({ row, dueAt, warnedAt }) => [row.itemId, { dueAt, warnedAt }]));
  const changes = rows.flatMap(({ itemId, dueAt, warnedAt }) => {
    const next = dates.get(itemId) ?? { dueAt: null, warnedAt: null };
    return next.dueAt === dueAt && next.warnedAt === warnedAt ? [] : [{ itemId, next }];
  });
  for (const { itemId, next } of changes) await store.downloads.update(itemId, next);

  const stale = staleWarnings(pending, deletions);
  if (stale.length > 0) await orNull(() => port.cancel(stale), logger, 'warnings_not_cancelled');
  return changes.length > 0;
}

/** Never asks for the permission: without it, only the list of downloads warns. */
async function scheduleWarnings(
  port: NotificationPort,
  schedule: readonly ScheduledNotice[],
  logger?: Logger,
): Promise<void> {
  if (!port.supported || schedule.length === 0) return;
  if ((await orNull(() => port.permission(), logger, 'permission_not_read')) !== 'granted') return;
  for (const notice of schedule) await orNull(() => port.schedule(notice), logger, 'warning_not_scheduled');
}
