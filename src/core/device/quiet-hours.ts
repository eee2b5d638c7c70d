/*
 * Decides whether a local hour falls in a daily quiet window, and turns stored data of unknown
 * shape into a usable window, with the disabled default for unusable hours.
 */
import { isRecord } from '@/core/base';

/** Whole local hours. The window may wrap past midnight. */
export type QuietHours = { enabled: boolean; fromHour: number; toHour: number };

export const QUIET_HOURS_OFF: QuietHours = { enabled: false, fromHour: 23, toHour: 8 };

export function isQuietHour({ enabled, fromHour, toHour }: QuietHours, hour: number): boolean {
  if (!enabled) return false;
  // The start hour is quiet and the end hour is not: from 23 to 8, hour 23 and hour 7 match but 8
  // does not. Equal hours make an empty window.
  return fromHour <= toHour ? hour >= fromHour && hour < toHour : hour >= fromHour || hour < toHour;
}

export function quietHoursFrom(stored: unknown): QuietHours {
  if (!isRecord(stored) || !isHour(stored.fromHour) || !isHour(stored.toHour)) return QUIET_HOURS_OFF;
  return { enabled: stored.enabled === true, fromHour: stored.fromHour, toHour: stored.toHour };
}

export function assertQuietHours({ fromHour, toHour }: QuietHours): void {
  if (!isHour(fromHour) || !isHour(toHour))
    throw new RangeError('Quiet hours must be whole hours between 0 and 23.');
}

function isHour(value: unknown): value is number {
  return typeof value === 'number' && Number.isInteger(value) && value >= 0 && value <= 23;
}
