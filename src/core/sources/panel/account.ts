/*
 * Turns a panel's loosely typed answer about an account into an `AccountState`. Numbers, flags and
 * instants each pass through a small reader that gives null for what it can't read, so one odd
 * field doesn't spoil the others. The two connection checks work on the finished state and answer
 * false when a count is unknown.
 */
import { MINUTE_MS } from '@/core/base';
import type { SourceAccount } from '@/core/store';
import { type AnswerObject, textOf } from './answer-values';

const CLOCK = /^(\d{4}-\d\d-\d\d)[ T](\d\d:\d\d:\d\d)$/;
// No time zone is further from UTC than fourteen hours.
const MOST_QUARTERS = 14 * 4;

/** An account as its source reports it; the import adds when it was read. */
export type AccountState = Omit<SourceAccount, 'readAt'>;

export function accountOf(userInfo: AnswerObject, serverInfo: AnswerObject | null = null): AccountState {
  const utcOffsetMinutes = serverInfo && utcOffsetOf(serverInfo);
  const timeZone = textOf(serverInfo?.timezone);
  // The last two fields are left out, not set to null, when the server doesn't tell them.
  return {
    status: statusOf(userInfo.status),
    expiresAt: instantOf(userInfo.exp_date),
    maxConnections: countOf(userInfo.max_connections),
    activeConnections: countOf(userInfo.active_cons),
    isTrial: flagOf(userInfo.is_trial),
    createdAt: instantOf(userInfo.created_at),
    ...(utcOffsetMinutes !== null && { utcOffsetMinutes }),
    ...(timeZone !== null && { timeZone }),
  };
}

export function usesAllConnections({
  maxConnections: max,
  activeConnections: active,
}: AccountState): boolean {
  // A maximum of 0 never counts as used up.
  return max !== null && max >= 1 && active !== null && active >= max;
}

/** Whether somebody watches, and leaves a single connection. */
export function leavesOneConnection({
  maxConnections: max,
  activeConnections: active,
}: AccountState): boolean {
  return max !== null && active !== null && active > 0 && max - active === 1;
}

/** A panel tells its time twice: as its own clock shows it, and in seconds since 1970. */
function utcOffsetOf({ time_now: clock, timestamp_now: timestamp }: AnswerObject): number | null {
  const now = instantOf(timestamp);
  const [, day, time] = CLOCK.exec(textOf(clock) ?? '') ?? [];
  // Read as if it were UTC, so that its distance from the real instant is the offset. A clock that
  // didn't match gives an invalid date, caught below.
  const shown = Date.parse(`${day}T${time}Z`);
  if (now === null || Number.isNaN(shown)) return null;
  // Rounding absorbs the seconds between the two readings: 3604 seconds are 4.004 quarters, hence
  // 60 minutes.
  const quarters = Math.round((shown - now) / (15 * MINUTE_MS));
  return Math.abs(quarters) <= MOST_QUARTERS ? quarters * 15 : null;
}

function statusOf(value: unknown): AccountState['status'] {
  const status = textOf(value)?.toLowerCase();
  if (status === undefined) return 'unknown';
  return status === 'active' || status === 'expired' ? status : 'disabled';
}

function instantOf(value: unknown): number | null {
  const seconds = countOf(value);
  // Zero is taken as no date, like an unreadable value.
  return seconds ? seconds * 1000 : null;
}

function countOf(value: unknown): number | null {
  const text = textOf(value);
  // Digits only: `-1` and `17.5` give null.
  return text !== null && /^\d+$/.test(text) ? Number(text) : null;
}

function flagOf(value: unknown): boolean | null {
  if (typeof value === 'boolean') return value;
  const text = textOf(value)?.toLowerCase();
  if (text === '1' || text === 'true') return true;
  return text === '0' || text === 'false' ? false : null;
}
