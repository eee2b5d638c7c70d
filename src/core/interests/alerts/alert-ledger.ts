import { HOUR_MS, isFiniteNumber, isRecord } from '@/core/base';

const LEDGER_MEMORY_MS = 6 * HOUR_MS;

/** Alerts scheduled by an earlier version lack the channel. */
export type LedgerEntry = { fireAt: number; startsAt: number; channelId?: string };

/** What was scheduled, by alert id. The device only reports what is still pending, not what has fired. */
export type AlertLedger = Map<string, LedgerEntry>;

/** Without the entries that are malformed or too old to matter. */
export function parseLedger(stored: unknown, now: number): AlertLedger {
  const ledger: AlertLedger = new Map();
  for (const [id, entry] of Object.entries(isRecord(stored) ? stored : {})) {
    if (!isRecord(entry) || !isFiniteNumber(entry.fireAt) || !isFiniteNumber(entry.startsAt)) continue;
    if (now - entry.fireAt > LEDGER_MEMORY_MS) continue;
    const { fireAt, startsAt, channelId } = entry;
    ledger.set(id, { fireAt, startsAt, ...(typeof channelId === 'string' && { channelId }) });
  }
  return ledger;
}
