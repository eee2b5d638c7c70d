import { dayKey, isFiniteNumber, isRecord, plural } from '@/core/base';
import { mondayFirst } from './wrapped/time-slots';

const WEEKS_KEPT = 12;

export type BlockedAdsRecord = {
  total: number;
  /** By the day key of the week's Monday. */
  weeks: Record<string, number>;
};

/** Turns the running counts that a page posts into increments. */
export type AdsTracker = {
  /** A count below the last one comes from a page that started again, and is added in full. */
  push(count: number): number;
  reset(): void;
};

function weekKey(time: number): string {
  const date = new Date(time);
  return dayKey(date.setDate(date.getDate() - mondayFirst(date.getDay())));
}

/** Returns the same object when there is nothing to add. */
export function addAds(record: BlockedAdsRecord | null, count: number, now: number): BlockedAdsRecord {
  const added = wholeCount(count);
  if (added === 0) return record ?? { total: 0, weeks: {} };
  const { total, weeks } = blockedAdsFrom(record);
  const week = weekKey(now);
  return { total: total + added, weeks: latestWeeks({ ...weeks, [week]: (weeks[week] ?? 0) + added }) };
}

/** For two records that may hold the same ads. */
export function withLargerCounts(own: BlockedAdsRecord, other: BlockedAdsRecord): BlockedAdsRecord {
  const weeks = { ...own.weeks };
  for (const [week, count] of Object.entries(other.weeks)) weeks[week] = Math.max(weeks[week] ?? 0, count);
  return { total: Math.max(own.total, other.total), weeks: latestWeeks(weeks) };
}

export function adsThisWeek(record: unknown, now: number): number {
  return blockedAdsFrom(record).weeks[weekKey(now)] ?? 0;
}

export function adsLine(count: number): string {
  if (count <= 0) return 'Aucune pub bloquée pour l’instant cette semaine.';
  return `Ivro a bloqué ${plural(count, 'pub')} cette semaine`;
}

export function createAdsTracker(): AdsTracker {
  let last = 0;
  return {
    push(count) {
      const increment = count >= last ? count - last : count;
      last = count;
      return increment;
    },
    reset() {
      last = 0;
    },
  };
}

export function blockedAdsFrom(stored: unknown): BlockedAdsRecord {
  const { total, weeks } = isRecord(stored) ? stored : {};
  const counts = Object.entries(isRecord(weeks) ? weeks : {})
    .map(([week, count]) => [week, wholeCount(count)] as const)
    .filter(([, count]) => count > 0);
  return { total: wholeCount(total), weeks: Object.fromEntries(counts) };
}

function latestWeeks(weeks: Record<string, number>): Record<string, number> {
  const inOrder = Object.entries(weeks).sort(([a], [b]) => (a < b ? -1 : 1));
  return Object.fromEntries(inOrder.slice(-WEEKS_KEPT));
}

function wholeCount(value: unknown): number {
  return isFiniteNumber(value) && value > 0 ? Math.floor(value) : 0;
}
