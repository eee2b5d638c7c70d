import { forEachSliced, type TimeSlicer } from '@/core/base';
import { type NormalizedEntry, releaseYear, seriesNameReader } from '@/core/catalogue';
import type { RawEntry } from '@/core/sources';
import type { VodRepository } from '@/core/store';
import { type Run, runsOf, yearsForKeys } from './series-runs';
import { readTitles, type SeriesTitle } from './series-titles';

const DATED_KEY = /^(.*):(\d{4})$/;
const NO_YEARS: ReadonlySet<number> = new Set();

/**
 * A series runs over several years, so its key holds none. Where one list tells a series from its remakes, whose
 * seasons mustn't mix, the later ones get the year of their name in their key:
 * - "Charmed (1998)" and "Charmed (2018)" are `sr:charmed` and `sr:charmed:2018`.
 * - "The Crown (2016) S01E01" and "The Crown (2017) S02E01" are both `sr:thecrown`.
 * - "One Piece", released in 1999, and "One Piece (2023)" are `sr:onepiece` and `sr:onepiece:2023`.
 *
 * These are the keys in an empty library: a series that is already stored under the title's key keeps it, unless an
 * earlier one without a year in its name comes. Returns what gives their keys to the entries.
 */
export async function separateRemakes(
  entries: Iterable<RawEntry>,
  vod: VodRepository,
  slicer: TimeSlicer,
): Promise<(entry: NormalizedEntry) => NormalizedEntry> {
  const datedKeys = datedYears(await vod.datedSeriesKeys());
  const datedOf = (key: string) => datedKeys.get(key) ?? NO_YEARS;
  const listed = await readTitles(entries, ({ extra }) => releaseYear(extra), slicer);
  // The titles of several series, or of one that the library has under a year.
  const remade = new Map<string, Run[]>();
  await forEachSliced(listed, slicer, ([key, title]) => {
    const runs = runsOfTitle(title);
    if (runs.length > 1 || runs[0]?.some((year) => datedOf(key).has(year))) remade.set(key, runs);
  });

  const openKeys = [...remade].filter(([key, runs]) => isOpen(runs, datedOf(key))).map(([key]) => key);
  const stored = await readTitles(await vod.seriesNames(openKeys), ({ year }) => year, slicer);
  const keyYears = new Map<string, Map<number, number>>();
  for (const [key, runs] of remade) {
    const undated = undatedYears(runs, listed.get(key), stored.get(key));
    keyYears.set(key, yearsForKeys(runs, datedOf(key), undated));
  }

  const readName = seriesNameReader();
  return (entry) => {
    const { canonicalKey, raw } = entry;
    const year = keyYears.get(canonicalKey)?.get(readName(raw).year ?? 0);
    return year ? { ...entry, canonicalKey: `${canonicalKey}:${year}` } : entry;
  };
}

/** A series without a year in its name is told from a later remake by its release. */
function runsOfTitle({ seasonsByYear, release }: SeriesTitle): Run[] {
  // Some dates are those of the newest season, or a year off: only a clearly earlier one tells another series.
  const isOther = release < Math.min(...seasonsByYear.keys()) - 1;
  return runsOf(isOther ? new Map(seasonsByYear).set(release, new Set([null])) : seasonsByYear);
}

/** Whether it takes the stored names to tell which series has the title's key. */
function isOpen(runs: readonly Run[], dated: ReadonlySet<number>): boolean {
  return runs.some((run) => run.length > 1) || runs.flat().filter((year) => !dated.has(year)).length > 1;
}

/** The years that tell which series has the title's key. `stored` are the names under that key. */
function undatedYears(runs: readonly Run[], listed?: SeriesTitle, stored?: SeriesTitle): number[] {
  const named = [...(stored?.seasonsByYear.keys() ?? [])];
  // Without a year in its name, a series always has the title's key. Alone in its list, it doesn't tell whose key that is.
  const releases = [listed, stored].map((title) => title?.release ?? Infinity);
  const firstYear = runs[0]?.[0] ?? 0;
  return runs.length > 1 ? [...named, ...releases.filter((year) => year <= firstYear)] : named;
}

function datedYears(keys: readonly string[]): Map<string, Set<number>> {
  const years = new Map<string, Set<number>>();
  for (const datedKey of keys) {
    const [, key, year] = DATED_KEY.exec(datedKey) ?? [];
    if (key) years.set(key, (years.get(key) ?? new Set()).add(Number(year)));
  }
  return years;
}
