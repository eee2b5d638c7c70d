import { DAY_MS, ellipsize, isFiniteNumber, isRecord, type Logger, orNull } from '@/core/base';
import type { NotificationPort, ScheduledNotice } from '@/core/device';
import type { KeyValueRepository } from '@/core/store';

export const NOTICE_DELAY_MS = 5000;
const MAX_NOTICE_TEXT_LENGTH = 180;

export type AlertPollResult = 'off' | 'unsupported' | 'no-permission' | 'nothing' | 'sent' | 'failed';

/** When each item was announced, and when each notice went out. */
export type AlertLedger = { keys: Readonly<Record<string, number>>; sent: readonly number[] };

export type AlertPlan<Ledger> = { notice: ScheduledNotice | null; ledger: Ledger };

export type AlertPassDeps = { port: NotificationPort; kv: KeyValueRepository; logger?: Logger };

/**
 * Posts what `plan` returns. The ledger is stored last, so a notice that could not be posted is tried again.
 */
export async function runAlertPass(
  { port, kv, logger }: AlertPassDeps,
  ledgerKey: string,
  plan: () => Promise<AlertPlan<AlertLedger> | null>,
): Promise<AlertPollResult> {
  if (!port.supported) return 'unsupported';
  const pass = async (): Promise<AlertPollResult> => {
    if ((await port.permission()) !== 'granted') return 'no-permission';
    const planned = await plan();
    if (!planned) return 'nothing';
    if (planned.notice) await port.schedule(planned.notice);
    await kv.set(ledgerKey, planned.ledger);
    return planned.notice ? 'sent' : 'nothing';
  };
  return (await orNull(pass, logger, 'alert_pass_failed')) ?? 'failed';
}

export function parseAlertLedger(stored: unknown): AlertLedger | null {
  if (!isRecord(stored) || !isRecord(stored.keys) || !isTimeList(stored.sent)) return null;
  return { keys: timesByKey(stored.keys, () => true), sent: stored.sent };
}

export function pruneAlertLedger({ keys, sent }: AlertLedger, now: number, keyMemoryMs: number): AlertLedger {
  return { keys: timesByKey(keys, (at) => now - at <= keyMemoryMs), sent: withinLastDay(sent, now) };
}

/** The keys come from outside, so "constructor" must be treated like any other key. */
export function wasAnnounced({ keys }: AlertLedger, key: string): boolean {
  return Object.hasOwn(keys, key);
}

export function withAnnounced({ keys, sent }: AlertLedger, key: string, now: number): AlertLedger {
  return { keys: { ...keys, [key]: now }, sent: [...sent, now] };
}

/** Without those that lie ahead: after the clock was set back, they would hold up every notice until then. */
export function withinLastDay(times: readonly number[], now: number): number[] {
  return times.filter((at) => at <= now && now - at <= DAY_MS);
}

export function isTimeList(value: unknown): value is number[] {
  return Array.isArray(value) && value.every(isFiniteNumber);
}

/** The entries of a stored record whose value is a time that `isKept` accepts. */
export function timesByKey(stored: unknown, isKept: (at: number) => boolean): Record<string, number> {
  const entries = isRecord(stored) ? Object.entries(stored) : [];
  return Object.fromEntries(
    entries.flatMap(([key, at]) => (isFiniteNumber(at) && isKept(at) ? [[key, at]] : [])),
  );
}

export function fitNoticeText(text: string): string {
  return ellipsize(text, MAX_NOTICE_TEXT_LENGTH);
}
