/*
 * Turns the stored monthly rows into the story of one year. Rows are grouped by dimension, such as
 * `total`, `channel` or `slot`, and each part of the story is summed or ranked from its own group;
 * a missing group gives zeros, empty lists or null. The personality comes last, as it is judged
 * from the other results.
 */
import { groupBy, sumBy } from '@/core/base';
import type { WatchMonthRow } from '@/core/store';
import { type PersonalityProfile, spectatorPersonality } from './personalities';
import { type RankedTotal, ranked } from './ranked-totals';
import { DAYS_PER_WEEK, HOURS_PER_DAY, mondayFirst, parseSlotKey } from './time-slots';
import { isAdultGenre } from './watch-increments';

const TOP_COUNT = 5;

export type YearStory = {
  year: number;
  totalMs: number;
  plays: number;
  byKind: { live: number; movie: number; series: number };
  topChannels: RankedTotal[];
  topMovies: RankedTotal[];
  topSeries: RankedTotal[];
  favouriteGenre: RankedTotal | null;
  /** Time watched by weekday, Monday first, and by hour. */
  heatmap: number[][];
  /** The heatmap's largest cell. */
  peak: { weekday: number; hour: number } | null;
  /** How many broadcasts looked like a match. */
  matches: number;
  monthsActive: number;
  busiestMonth: { month: string; watchedMs: number } | null;
  personality: PersonalityProfile;
};

export function buildYearStory(rows: readonly WatchMonthRow[], year: number): YearStory {
  // The hyphen belongs to the prefix, so that only a complete year matches.
  const ofYear = rows.filter(({ month }) => month.startsWith(`${year}-`));
  const byDimension = groupBy(ofYear, ({ dimension }) => dimension);
  const rowsOf = (dimension: string) => byDimension.get(dimension) ?? [];
  const kindMs = (kind: string) =>
    sumBy(rowsOf('kind'), ({ key, watchedMs }) => (key === kind ? watchedMs : 0));

  const months = rowsOf('total');
  const totalMs = sumBy(months, ({ watchedMs }) => watchedMs);
  const byKind = { live: kindMs('live'), movie: kindMs('movie'), series: kindMs('series') };
  // Adult genres go before the ranking, by key as well as by label, so they can neither be the
  // favourite nor sway the personality.
  const genres = ranked(
    rowsOf('genre').filter(({ key, label }) => !isAdultGenre(key) && !isAdultGenre(label)),
  );
  // Kept whole, since the personality looks at more channels than the five that are shown.
  const channels = ranked(rowsOf('channel'));
  const heatmap = heatmapOf(rowsOf('slot'));
  const matches = sumBy(rowsOf('match'), ({ plays }) => plays);
  return {
    year,
    totalMs,
    plays: sumBy(months, ({ plays }) => plays),
    byKind,
    topChannels: channels.slice(0, TOP_COUNT),
    topMovies: ranked(rowsOf('movie')).slice(0, TOP_COUNT),
    topSeries: ranked(rowsOf('series')).slice(0, TOP_COUNT),
    favouriteGenre: genres[0] ?? null,
    heatmap,
    peak: peakOf(heatmap),
    matches,
    monthsActive: months.filter(({ watchedMs }) => watchedMs > 0).length,
    busiestMonth: busiestOf(months),
    personality: spectatorPersonality({ totalMs, byKind, genres, matches, heatmap, channels }),
  };
}

function heatmapOf(slots: readonly WatchMonthRow[]): number[][] {
  const heatmap = Array.from({ length: DAYS_PER_WEEK }, () => new Array<number>(HOURS_PER_DAY).fill(0));
  for (const { key, watchedMs } of slots) {
    const slot = parseSlotKey(key);
    // An unusable key gives no slot and its time is left out, while the year's total still
    // includes it.
    const day = slot && heatmap[mondayFirst(slot.weekday)];
    if (day) day[slot.hour] = (day[slot.hour] ?? 0) + watchedMs;
  }
  return heatmap;
}

/**
 * Flattening gives 7 × 24 cells in order of time, so an index holds both parts: 116 is weekday 4
 * (116 / 24 rounded down) and hour 20 (the remainder). On a tie `indexOf` finds the earliest cell.
 * Without any time the maximum is 0, and there is no peak.
 */
function peakOf(heatmap: readonly number[][]): YearStory['peak'] {
  const cells = heatmap.flat();
  const largestMs = Math.max(...cells);
  if (largestMs <= 0) return null;
  const index = cells.indexOf(largestMs);
  return { weekday: Math.floor(index / HOURS_PER_DAY), hour: index % HOURS_PER_DAY };
}

function busiestOf(months: readonly WatchMonthRow[]): YearStory['busiestMonth'] {
  // The rows all share one key within `total`, so the month takes its place; otherwise they would
  // be ranked as a single entry.
  const [busiest] = ranked(months.map((row) => ({ ...row, key: row.month, label: row.month })));
  return busiest && busiest.watchedMs > 0 ? { month: busiest.key, watchedMs: busiest.watchedMs } : null;
}
