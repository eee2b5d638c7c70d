import { localHour, MINUTE_MS, uniqueBy } from '@/core/base';
import { EVENT_START_TOLERANCE_MS } from '@/core/clubs';
import { isQuietHour, QUIET_HOURS_OFF, type QuietHours } from '@/core/device';
import { soonestFirst, type UpcomingHit } from '@/core/interests/scan/hits';
import type { LedgerEntry } from './alert-ledger';
import { composeAlert } from './compose-alert';

const ALERT_ID_PREFIX = 'ivro.alert.';
export const MAX_PENDING_ALERTS = 50;
const ALERT_LEAD_MS = 10 * MINUTE_MS;
const IMMEDIATE_DELAY_MS = 5_000;
const ALERT_START_GRACE_MS = 15 * MINUTE_MS;
const START_SHIFT_TOLERANCE_MS = MINUTE_MS;

export type ProgrammeAlert = {
  id: string;
  key: string;
  channelId: string;
  at: number;
  startsAt: number;
  title: string;
  body: string;
};

export type AlertSituation = {
  hits: readonly UpcomingHit[];
  /** Every notification pending on the device, those of other features included. */
  pendingIds: readonly string[];
  ledger: ReadonlyMap<string, LedgerEntry>;
  channelNames: ReadonlyMap<string, string>;
  now: number;
  quietHours?: QuietHours;
  hourOf?: (time: number) => number;
};

export function alertIdOf(key: string): string {
  return ALERT_ID_PREFIX + key;
}

function isAlertId(id: string): boolean {
  return id.startsWith(ALERT_ID_PREFIX);
}

/** The difference between the alerts that are wanted and those that the device holds. */
export function planAlerts(situation: AlertSituation): { toSchedule: ProgrammeAlert[]; toCancel: string[] } {
  const pending = new Set(situation.pendingIds.filter(isAlertId));
  const wanted = wantedAlerts(situation);
  const wantedIds = new Set(wanted.map(({ id }) => id));
  const rung = [...situation.ledger].filter(
    ([id, { fireAt }]) => fireAt <= situation.now && !pending.has(id),
  );
  return {
    toSchedule: wanted.filter((alert) =>
      pending.has(alert.id)
        ? hasMoved(alert, situation.ledger.get(alert.id))
        : !rung.some(([id, entry]) => isSameAiring(alert, id, entry)),
    ),
    toCancel: [...pending].filter((id) => !wantedIds.has(id)),
  };
}

function wantedAlerts({
  hits,
  channelNames,
  now,
  quietHours = QUIET_HOURS_OFF,
  hourOf = localHour,
}: AlertSituation): ProgrammeAlert[] {
  const fireTimeOf = ({ startsAt }: UpcomingHit) =>
    Math.max(startsAt - ALERT_LEAD_MS, now + IMMEDIATE_DELAY_MS);
  const candidates = hits.filter(({ adult, startsAt }) => !adult && startsAt >= now - ALERT_START_GRACE_MS);
  return uniqueBy(candidates, ({ key }) => key)
    .filter((hit) => !isQuietHour(quietHours, hourOf(fireTimeOf(hit))))
    .sort(soonestFirst)
    .slice(0, MAX_PENDING_ALERTS)
    .map((hit) => {
      const { key, channelId, startsAt } = hit;
      const at = fireTimeOf(hit);
      return { id: alertIdOf(key), key, channelId, at, startsAt, ...composeAlert(hit, at, channelNames) };
    });
}

/** To another time or, as matches do at the same hour, to another channel: a tap would open the wrong one. */
function hasMoved(alert: ProgrammeAlert, scheduled: LedgerEntry | undefined): boolean {
  if (!scheduled) return false;
  const { startsAt, channelId = alert.channelId } = scheduled;
  return Math.abs(startsAt - alert.startsAt) > START_SHIFT_TOLERANCE_MS || channelId !== alert.channelId;
}

/**
 * An id ends in "@" and the start, so a programme that the guide moves a little comes back under another id. So
 * does a rerun: its "p:" goes once the earlier showing of the match has left the guide.
 */
function isSameAiring(alert: ProgrammeAlert, id: string, { startsAt }: LedgerEntry): boolean {
  if (id === alert.id) return true;
  return Math.abs(startsAt - alert.startsAt) <= EVENT_START_TOLERANCE_MS && nameIn(id) === nameIn(alert.id);
}

function nameIn(id: string): string {
  return id.replace(`${ALERT_ID_PREFIX}p:`, ALERT_ID_PREFIX).replace(/@[^@]*$/, '');
}
