/*
 * Adds monthly rows up by key into a sorted list, whose first entries are therefore the leaders.
 */
import { compareFrench } from '@/core/base';
import type { WatchMonthRow } from '@/core/store';

export type RankedTotal = { key: string; label: string; watchedMs: number; plays: number };

/** One total per key, the most watched first, under its latest known name. */
export function ranked(rows: readonly WatchMonthRow[]): RankedTotal[] {
  const totals = new Map<string, RankedTotal>();
  // Going from the oldest month to the newest lets the last label that isn't null win. The copy
  // spares the caller's array, since sort works in place.
  for (const { key, label, watchedMs, plays } of [...rows].sort(byMonth)) {
    const before = totals.get(key) ?? { label: key, watchedMs: 0, plays: 0 };
    totals.set(key, {
      key,
      label: label ?? before.label,
      watchedMs: before.watchedMs + watchedMs,
      plays: before.plays + plays,
    });
  }
  return [...totals.values()].sort(
    (a, b) => b.watchedMs - a.watchedMs || b.plays - a.plays || compareFrench(a.label, b.label),
  );
}

function byMonth(a: WatchMonthRow, b: WatchMonthRow): number {
  // Months such as "2025-01" sort by date when compared as text.
  return Number(a.month > b.month) - Number(a.month < b.month);
}
