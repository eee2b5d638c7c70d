import { forEachSliced, type TimeSlicer } from '@/core/base';
import {
  type NormalizedEntry,
  releaseYear,
  type SeriesName,
  seasonOf,
  seriesNameReader,
} from '@/core/catalogue';
import type { RawEntry } from '@/core/sources';
import type { VodRepository } from '@/core/store';
import { type Run, runsOf, type SeasonsByYear, yearsForKeys } from './series-runs';

// The same for all episodes of a season, but not for an episode 0, which is read as a title of its own.
const UP_TO_SEASON = /^.*(?:19|20)\d\d(?:.*?\bS(?:aison |eason )?\d+(?:\W*E0+\b)?|.*)/i;
const DATED_KEY = /^(.*):(\d{4})$/;
/** Systems write 1970-01-01 for a date that they lack. */
const EPOCH_YEAR = 1970;
const NO_YEARS: ReadonlySet<number> = new Set();

/** `release` is the earliest release year of the series whose names give none. Infinity where no date tells it. */
type Title = { seasonsByYear: SeasonsByYear; release: number };

/**
 * A series runs over several years, so its key holds none. Where one list tells a series from its remakes, whose
 * seasons mustn't mix, the later ones get the year of their name in their key. Returns what gives it to their entries.
 */
export async function separateRemakes(
  entries: Iterable<RawEntry>,
  vod: VodRepository,
  slicer: TimeSlicer,
): Promise<(entry: NormalizedEntry) => NormalizedEntry> {
  const readName = seriesNameReader();
  const readTitles = async <Name extends SeriesName>(
    names: Iterable<Name>,
    releaseOf: (series: Name) => number | null,
  ) => {
    // A playlist names a season once for each of its episodes.
    const examples = new Map<string, Name>();
    await forEachSliced(names, slicer, (entry) => {
      if (!entry.kind.startsWith('series')) return;
      const beginning =
        UP_TO_SEASON.exec(entry.name)?.[0] ??
        // A panel may list a series again without its date.
        (entry.kind === 'series' && `${entry.name} ${releaseOf(entry)}`);
      if (beginning && !examples.has(beginning)) examples.set(beginning, entry);
    });
    const titles = new Map<string, Title>();
    await forEachSliced(examples.values(), slicer, (entry) => {
      const { key, year } = readName(entry);
      const title = titles.get(`sr:${key}`) ?? { seasonsByYear: new Map(), release: Infinity };
      titles.set(`sr:${key}`, title);
      const release = releaseOf(entry) ?? EPOCH_YEAR;
      if (year !== null)
        title.seasonsByYear.set(year, (title.seasonsByYear.get(year) ?? new Set()).add(seasonOf(entry)));
      else if (release !== EPOCH_YEAR) title.release = Math.min(title.release, release);
    });
    return titles;
  };

  const stored = datedYears(await vod.datedSeriesKeys());
  const datedOf = (key: string) => stored.get(key) ?? NO_YEARS;
  const listed = await readTitles(entries, ({ extra }) => releaseYear(extra));
  const remade = new Map<string, Run[]>();
  await forEachSliced(listed, slicer, ([key, { seasonsByYear, release }]) => {
    // Some dates are those of the newest season, or a year off: only a clearly earlier one tells another series.
    if (release < Math.min(...seasonsByYear.keys()) - 1) seasonsByYear.set(release, new Set([null]));
    const runs = runsOf(seasonsByYear);
    if (runs.length > 1 || runs[0]?.some((year) => datedOf(key).has(year))) remade.set(key, runs);
  });
  const openKeys = [...remade].filter(([key, runs]) => isOpen(runs, datedOf(key))).map(([key]) => key);
  const undated = await readTitles(await vod.seriesNames(openKeys), ({ year }) => year);
  const keyYears = new Map<string, Map<number, number>>();
  for (const [key, runs] of remade) {
    const firstYear = runs[0]?.[0] ?? 0;
    const names = [...(undated.get(key)?.seasonsByYear.keys() ?? [])];
    // Without a year in its name, a series always has the title's key. Alone in its list, it doesn't tell whose key that is.
    const releases = [listed, undated]
      .map((titles) => titles.get(key)?.release ?? Infinity)
      .filter((year) => runs.length > 1 && year <= firstYear);
    keyYears.set(key, yearsForKeys(runs, datedOf(key), [...names, ...releases]));
  }

  return (entry) => {
    const { canonicalKey, raw } = entry;
    const years = keyYears.get(canonicalKey);
    const year = years?.get(readName(raw).year ?? 0);
    return year ? { ...entry, canonicalKey: `${canonicalKey}:${year}` } : entry;
  };
}

/** Whether it takes the stored names to tell which series has the title's key. */
function isOpen(runs: readonly Run[], dated: ReadonlySet<number>): boolean {
  return runs.some((run) => run.length > 1) || runs.flat().filter((year) => !dated.has(year)).length > 1;
}

function datedYears(keys: readonly string[]): Map<string, Set<number>> {
  const years = new Map<string, Set<number>>();
  for (const datedKey of keys) {
    const [, key, year] = DATED_KEY.exec(datedKey) ?? [];
    if (key) years.set(key, (years.get(key) ?? new Set()).add(Number(year)));
  }
  return years;
}
