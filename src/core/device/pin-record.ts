import { isRecord, parseJson } from '@/core/base';

export const PARENTAL_PIN_SECRET_KEY = 'ivro.parental_pin';
export const PIN_ITERATIONS = 10_000;
/** 0 keeps the content visible until it is locked again or the app ends. */
const LOCK_TIMEOUTS_MIN: readonly number[] = [1, 5, 15, 60, 0];

const DEFAULT_TIMEOUT_MIN = 15;
// A restored record with an absurd count would freeze the app at every attempt.
const MAX_PIN_ITERATIONS = 1_000_000;

export type PinHash = { salt: string; hash: string; iter: number };

/** Holds only a delay when the delay was chosen while no PIN is set. */
export type PinRecord = { v: 1; timeoutMin: number } & Partial<PinHash>;

export function parsePinRecord(text: string | null): PinRecord | null {
  const stored = parseJson(text);
  if (!isRecord(stored) || stored.v !== 1 || typeof stored.timeoutMin !== 'number') return null;
  return { v: 1, timeoutMin: stored.timeoutMin, ...pinHashOf(stored) };
}

export function pinHashOf(record: Record<string, unknown> | null): PinHash | null {
  const { salt, hash, iter } = record ?? {};
  if (typeof salt !== 'string' || typeof hash !== 'string' || !salt || !hash) return null;
  const isCount =
    typeof iter === 'number' && Number.isInteger(iter) && iter >= 1 && iter <= MAX_PIN_ITERATIONS;
  return isCount ? { salt, hash, iter } : null;
}

/** False for a record that holds only a delay, and for one that can't be read. */
export function holdsPin(text: string | null): boolean {
  return pinHashOf(parsePinRecord(text)) !== null;
}

export function timeoutOf(record: PinRecord | null): number {
  return record && LOCK_TIMEOUTS_MIN.includes(record.timeoutMin) ? record.timeoutMin : DEFAULT_TIMEOUT_MIN;
}
