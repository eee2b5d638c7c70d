/*
 * Keeps the notifications held by the device in step with the upcoming programmes that want one. A
 * pass gathers the hits, the pending ids, the ledger, the quiet hours and the channel names, has
 * `planAlerts` work out the difference, applies it through the port and stores the ledger for the
 * next pass. Granting the permission and changing the quiet hours start a pass by themselves;
 * after other changes, `reconcile` has to be called. Passes of one service never overlap, so each
 * works on the ledger that the previous one left.
 */
import { type Clock, describeError, HOUR_MS, type Logger, orNull, systemClock } from '@/core/base';
import {
  type AlertTarget,
  assertQuietHours,
  type NotificationPermission,
  type NotificationPort,
  type QuietHours,
  quietHoursFrom,
} from '@/core/device';
import { soonestFirst, type UpcomingHit } from '@/core/interests/scan/hits';
import type { KeyValueRepository } from '@/core/store';
import { parseLedger } from './alert-ledger';
import { MAX_PENDING_ALERTS, type ProgrammeAlert, planAlerts } from './plan-alerts';

const ALERT_WINDOW_MS = 36 * HOUR_MS;
/**
 * The plan keeps at most 50 alerts but first drops hits in quiet hours and repeated keys, so 100
 * are named to leave it some room.
 */
const MAX_NAMED_HITS = 2 * MAX_PENDING_ALERTS;
const LEDGER_KEY = 'alerts.ledger';
export const QUIET_HOURS_KEY = 'alerts.quiet-hours';

export type AlertsDeps = {
  port: NotificationPort;
  kv: KeyValueRepository;
  source: { upcoming(horizonMs: number): Promise<UpcomingHit[]> };
  channelName: (channelId: string) => Promise<string | null>;
  now?: Clock;
  logger?: Logger;
};

export type AlertReport = {
  status: 'done' | 'failed' | 'unsupported' | 'no-permission';
  scheduled: number;
  cancelled: number;
};

/** Schedules a notification before each programme of the envies that ask for one. */
export class AlertsService {
  private running: Promise<AlertReport> | null = null;
  /**
   * Never reset: it only serves to notice calls that arrive during a pass.
   */
  private requestCount = 0;

  constructor(private readonly deps: AlertsDeps) {}

  get supported(): boolean {
    return this.deps.port.supported;
  }

  onOpen(listener: (target: AlertTarget) => void): () => void {
    return this.deps.port.onOpen(listener);
  }

  async permission(): Promise<NotificationPermission> {
    return this.supported ? this.deps.port.permission() : 'denied';
  }

  /** Only prompts a user who has never answered. */
  async ensurePermission(): Promise<NotificationPermission> {
    const current = await this.permission();
    if (current !== 'undetermined') return current;
    const answer = await this.deps.port.request();
    // Awaited, so the alerts are scheduled by the time the caller gets the answer.
    if (answer === 'granted') await this.reconcile();
    return answer;
  }

  async quietHours(): Promise<QuietHours> {
    return quietHoursFrom(await this.deps.kv.get(QUIET_HOURS_KEY));
  }

  async setQuietHours(quietHours: QuietHours): Promise<void> {
    assertQuietHours(quietHours);
    // Stored before the pass, which reads them back from there.
    await this.deps.kv.set(QUIET_HOURS_KEY, quietHours);
    await this.reconcile();
  }

  /** Calls made during a pass are served by one more pass, and all get its report. Never rejects. */
  reconcile(): Promise<AlertReport> {
    this.requestCount++;
    this.running ??= this.serveRequests();
    return this.running;
  }

  private async serveRequests(): Promise<AlertReport> {
    let servedCount: number;
    let report: AlertReport;
    do {
      // Taken before the pass. If five more calls raise the count from 1 to 6 meanwhile, the loop
      // runs once more and then finds 6 on both sides.
      servedCount = this.requestCount;
      report = await this.runPass();
    } while (servedCount !== this.requestCount);
    // No await separates the last comparison from this line, so no call can slip in between and be
    // handed a pass that began before it.
    this.running = null;
    return report;
  }

  private async runPass(): Promise<AlertReport> {
    if (!this.supported) return nothingDone('unsupported');
    try {
      // The inner `await` keeps a rejection of `applyPlan` within this `try`; without it,
      // `reconcile` could reject.
      return (await this.permission()) === 'granted' ? await this.applyPlan() : nothingDone('no-permission');
    } catch (error) {
      this.deps.logger?.warn('alerts.reconcile-failed', { reason: describeError(error) });
      return nothingDone('failed');
    }
  }

  private async applyPlan(): Promise<AlertReport> {
    const { port, kv, source, now: clock = systemClock } = this.deps;
    const hits = await source.upcoming(ALERT_WINDOW_MS);
    // Read after the scan, so that the time it took doesn't shorten the delays counted from now.
    const now = clock();
    const [pendingIds, storedLedger, quietHours, channelNames] = await Promise.all([
      port.pending(),
      kv.get(LEDGER_KEY),
      this.quietHours(),
      this.channelNames(hits),
    ]);
    const ledger = parseLedger(storedLedger, now);
    const { toSchedule, toCancel } = planAlerts({ hits, pendingIds, ledger, channelNames, now, quietHours });

    // Cancelling first avoids holding the old and the new alerts at once. If it throws, the ledger
    // stays as it was.
    if (toCancel.length > 0) await port.cancel(toCancel);
    for (const id of toCancel) ledger.delete(id);
    let scheduled = 0;
    for (const alert of toSchedule) {
      // A failed alert gets no new entry: it is neither taken for rung nor, if it has moved, for
      // up to date, so the next pass tries again.
      if (!(await this.trySchedule(alert))) continue;
      const { id, at: fireAt, startsAt, channelId } = alert;
      ledger.set(id, { fireAt, startsAt, channelId });
      scheduled++;
    }
    // Written even when nothing changed, which also drops the entries that `parseLedger` left out.
    await kv.set(LEDGER_KEY, Object.fromEntries(ledger));
    return { status: 'done', scheduled, cancelled: toCancel.length };
  }

  private async trySchedule({ id, at, title, body, channelId, key }: ProgrammeAlert): Promise<boolean> {
    try {
      await this.deps.port.schedule({ id, at, title, body, target: { channelId, key } });
      return true;
    } catch (error) {
      this.deps.logger?.warn('alerts.schedule-failed', { reason: describeError(error) });
      return false;
    }
  }

  private async channelNames(hits: readonly UpcomingHit[]): Promise<Map<string, string>> {
    const { channelName, logger } = this.deps;
    const soonest = hits
      .filter(({ adult }) => !adult)
      .sort(soonestFirst)
      .slice(0, MAX_NAMED_HITS);
    const names = new Map<string, string>();
    await Promise.all(
      [...new Set(soonest.map(({ channelId }) => channelId))].map(async (id) => {
        // A failed lookup only costs the alert its channel name.
        const name = await orNull(() => channelName(id), logger, 'alerts.channel-name-failed');
        if (name) names.set(id, name);
      }),
    );
    return names;
  }
}

function nothingDone(status: AlertReport['status']): AlertReport {
  return { status, scheduled: 0, cancelled: 0 };
}
