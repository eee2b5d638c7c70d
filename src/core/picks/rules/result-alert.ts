import { DAY_MS, dayKey, isFiniteNumber, isRecord, localHour, MINUTE_MS } from '@/core/base';
import { type AlertTarget, isQuietHour, type QuietHours, type ScheduledNotice } from '@/core/device';
import { sportOf } from '@/core/sports';

const PICKS_ALERT_PREFIX = 'ivro.picks.result.';
const MAX_RESULT_ALERTS_PER_DAY = 2;

/** From kick-off until the result can be expected, by ESPN's word for the sport. */
const MATCH_LENGTH_MIN: ReadonlyMap<string, number> = new Map([
  ['soccer', 120],
  ['rugby', 110],
  ['basketball', 155],
  ['hockey', 160],
  ['football', 200],
  ['baseball', 190],
  ['tennis', 160],
]);

const DEFAULT_MATCH_LENGTH_MIN = 130;
const TARGET_PREFIX = 'picks:';
const QUIET_STEP_MS = 15 * MINUTE_MS;

/** When each result alert that this device planned fires, by the alert's id. */
export type ResultAlertLedger = Record<string, number>;

/** The device's own hour and date, unless these say otherwise. */
export type LocalTime = { hourOf?: (time: number) => number; dayOf?: (time: number) => string };

export type ResultAlertInputs = LocalTime & {
  matchId: string;
  home: string;
  away: string;
  startsAt: number;
  now: number;
  ledger: ResultAlertLedger;
  quietHours: QuietHours;
};

/** The notice that tells a player that the match should be over; none once the daily limit is reached. */
export function planResultAlert(inputs: ResultAlertInputs): ScheduledNotice | null {
  const { matchId, home, away, startsAt, now, ledger, dayOf = dayKey } = inputs;
  const dueAt = startsAt + (MATCH_LENGTH_MIN.get(sportOf(matchId)) ?? DEFAULT_MATCH_LENGTH_MIN) * MINUTE_MS;
  const at = dueAt > now ? afterQuietHours(dueAt, inputs) : null;
  if (at === null) return null;

  const id = PICKS_ALERT_PREFIX + matchId;
  const sameDay = Object.entries(ledger).filter(
    ([other, firesAt]) => other !== id && dayOf(firesAt) === dayOf(at),
  );
  if (sameDay.length >= MAX_RESULT_ALERTS_PER_DAY) return null;
  return {
    id,
    at,
    title: 'Ton résultat est prêt',
    body: `${home} – ${away} : viens voir comment s’est jouée ton intuition.`,
    target: { channelId: `${TARGET_PREFIX}result`, key: matchId },
  };
}

export function isPicksTarget({ channelId }: AlertTarget): boolean {
  return channelId.startsWith(TARGET_PREFIX);
}

export function readLedger(stored: unknown): ResultAlertLedger {
  const entries = Object.entries(isRecord(stored) ? stored : {});
  return Object.fromEntries(entries.filter((entry): entry is [string, number] => isFiniteNumber(entry[1])));
}

export function pruneLedger(ledger: ResultAlertLedger, now: number): ResultAlertLedger {
  return Object.fromEntries(Object.entries(ledger).filter(([, firesAt]) => firesAt > now - DAY_MS));
}

function afterQuietHours(
  dueAt: number,
  { quietHours, hourOf = localHour }: ResultAlertInputs,
): number | null {
  for (let at = dueAt; at <= dueAt + DAY_MS; at += QUIET_STEP_MS) {
    if (!isQuietHour(quietHours, hourOf(at))) return at;
  }
  return null;
}
