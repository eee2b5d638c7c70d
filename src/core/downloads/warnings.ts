import { isRecord, type Logger, orNull } from '@/core/base';
import type { NotificationPort } from '@/core/device';
import type { DownloadRow, Store } from '@/core/store';
import { expiring } from './expiry';
import type { DownloadPolicy } from './policy';
import { isWarned, type PlannedWarning, planWarnings, toNotice, type WarningPlan } from './warning-plan';

const RECEIPTS_KEY = 'downloads.warnings-scheduled';

/** Records that notification `id`, due `at`, was scheduled for this item and this expiry. */
type Receipt = { itemId: string; expiryAt: number; id: string; at: number };

type Reconciliation = {
  store: Pick<Store, 'downloads' | 'kv'>;
  port: NotificationPort;
  rows: readonly DownloadRow[];
  settings: DownloadPolicy;
  now: number;
  playingId: string | null;
  logger?: Logger;
};

/** Keeps the scheduled warnings in step with the rows, and returns whether rows were marked as warned. */
export async function reconcileWarnings(reconciliation: Reconciliation): Promise<boolean> {
  const { store, port, rows, settings: policy, now, playingId, logger } = reconciliation;
  const pending = (await orNull(() => port.pending(), logger, 'warnings_not_listed')) ?? [];
  const inputs = { rows, policy, now, playingId, pending };
  const entries = new Map(expiring(rows, policy, null).map((entry) => [entry.row.itemId, entry]));

  // The port doesn't report which notifications have fired, and they may have fired while the app was closed.
  const known = readReceipts(await store.kv.get(RECEIPTS_KEY));
  const settled = known.filter(({ itemId, expiryAt, at }) => {
    const entry = entries.get(itemId);
    return entry?.expiry.at === expiryAt && (at <= now || isWarned(entry));
  });
  const toAnnounce = rows.filter((row) => !row.adult && !settled.some(({ itemId }) => itemId === row.itemId));
  const { schedule, cancel } = planWarnings({ ...inputs, rows: toAnnounce });
  // A settled warning that is still pending is about to fire, or late: it will not be scheduled again. Those
  // that would take its place wait for the next sweep. Once one has taken it, the pending one is the latest.
  const lastAt = (id: string) =>
    Math.max(...known.filter((receipt) => receipt.id === id).map(({ at }) => at));
  const isFiring = (id: string) =>
    pending.includes(id) && settled.some((receipt) => receipt.id === id && receipt.at === lastAt(id));
  const waiting = schedule.filter(({ id }) => isFiring(id)).flatMap(({ itemIds }) => itemIds);
  const scheduled = await applyWarningPlan(
    port,
    {
      schedule: schedule.filter(({ id }) => !isFiring(id)),
      cancel: cancel.filter((id) => !isFiring(id)),
    },
    logger,
  );
  const receipts = scheduled.flatMap(({ id, at, itemIds }) =>
    itemIds.map((itemId) => ({ itemId, expiryAt: entries.get(itemId)?.expiry.at, id, at })),
  );
  await store.kv.set(RECEIPTS_KEY, [...settled, ...receipts]);

  const raised = planWarnings(inputs).raised.filter((itemId) => !waiting.includes(itemId));
  for (const itemId of raised) await store.downloads.update(itemId, { warnedAt: now });
  return raised.length > 0;
}

/** Never asks for the permission. Returns the warnings that were scheduled. */
async function applyWarningPlan(
  port: NotificationPort,
  { schedule, cancel }: Pick<WarningPlan, 'schedule' | 'cancel'>,
  logger?: Logger,
): Promise<PlannedWarning[]> {
  if (cancel.length > 0) await orNull(() => port.cancel(cancel), logger, 'warnings_not_cancelled');
  if (!port.supported || schedule.length === 0) return [];
  if ((await orNull(() => port.permission(), logger, 'permission_not_read')) !== 'granted') return [];
  const scheduled: PlannedWarning[] = [];
  for (const warning of schedule) {
    try {
      await port.schedule(toNotice(warning));
      scheduled.push(warning);
    } catch (error) {
      logger?.warn('warning_not_scheduled', { error });
    }
  }
  return scheduled;
}

function readReceipts(stored: unknown): Receipt[] {
  return Array.isArray(stored) ? stored.filter(isReceipt) : [];
}

function isReceipt(value: unknown): value is Receipt {
  return (
    isRecord(value) &&
    typeof value.itemId === 'string' &&
    typeof value.expiryAt === 'number' &&
    typeof value.id === 'string' &&
    typeof value.at === 'number'
  );
}
