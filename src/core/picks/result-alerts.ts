/*
 * Plans one notice per picked match to call the player back for the result, and cancels them all
 * when the player is forgotten. A stored ledger maps each notice id to its time, and
 * planResultAlert consults it to decide whether and when to notify. Both public methods pass
 * through run, which queues the task and logs its failure.
 */
import { orNull, TaskQueue } from '@/core/base';
import { QUIET_HOURS_OFF } from '@/core/device';
import type { PicksContext } from './picks-deps';
import { planResultAlert, pruneLedger, type ResultAlertLedger, readLedger } from './rules/result-alert';

export const RESULT_ALERTS_KEY = 'picks.result-alerts';

/** The sides are their short names. */
export type PickedMatch = { id: string; startsAt: number; home?: string; away?: string };

/** Plans and cancels the notices that announce results. Its failures are logged, never thrown. */
export class ResultAlerts {
  // One at a time, or picks sent together would all find room under the daily cap.
  private readonly queue = new TaskQueue();

  constructor(private readonly context: PicksContext) {}

  plan(match: PickedMatch): Promise<void> {
    return this.run('result_alert_failed', () => this.schedule(match));
  }

  cancelAll(): Promise<void> {
    return this.run('result_alerts_not_cancelled', async () => {
      const ids = Object.keys(await this.ledger());
      // An empty ledger makes no call to the notifications.
      if (ids.length > 0) await this.context.notifications?.cancel(ids);
    });
  }

  private async schedule({ id, startsAt, home = 'Match', away = 'pronostiqué' }: PickedMatch): Promise<void> {
    const { kv, notifications, quietHours: readQuietHours, hourOf, dayOf, logger } = this.context;
    // Only reads the permission, without asking for it: a pick made before it is granted gets no
    // alert.
    if (!notifications?.supported || (await notifications.permission()) !== 'granted') return;
    const now = this.context.now();
    const ledger = pruneLedger(await this.ledger(), now);
    // Quiet hours that are absent or unreadable count as off, so the alert is still planned.
    const quietHours =
      (readQuietHours && (await orNull(readQuietHours, logger, 'quiet_hours_unreadable'))) ?? QUIET_HOURS_OFF;
    const notice = planResultAlert({
      matchId: id,
      home,
      away,
      startsAt,
      now,
      ledger,
      quietHours,
      hourOf,
      dayOf,
    });
    if (!notice) return;
    // Scheduled before it is recorded, so a refused notice takes no place in the ledger and a
    // later pick can try again.
    await notifications.schedule(notice);
    await kv.update(RESULT_ALERTS_KEY, (stored) => ({
      ...pruneLedger(readLedger(stored), now),
      [notice.id]: notice.at,
    }));
  }

  private async ledger(): Promise<ResultAlertLedger> {
    const { kv, logger } = this.context;
    return readLedger(await orNull(() => kv.get(RESULT_ALERTS_KEY), logger, 'read_failed'));
  }

  private async run(failureEvent: string, task: () => Promise<void>): Promise<void> {
    await orNull(() => this.queue.enqueue(task), this.context.logger, failureEvent);
  }
}
