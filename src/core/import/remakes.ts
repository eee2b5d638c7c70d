import { forEachSliced, type TimeSlicer } from '@/core/base';
import { type NormalizedEntry, type SeriesName, seasonOf, seriesNameReader } from '@/core/catalogue';
import type { VodRepository } from '@/core/store';
import { type Run, runsOf, type SeasonsByYear, yearsForKeys } from './series-runs';

// The same for all episodes of a season, but not for an episode 0, which is read as a title of its own.
const UP_TO_SEASON = /^.*(?:19|20)\d\d(?:.*?\bS(?:aison |eason )?\d+(?:\W*E0+\b)?|.*)/i;
const DATED_KEY = /^(.*):(\d{4})$/;
const NO_YEARS: ReadonlySet<number> = new Set();

/**
 * A series runs over several years, so its key holds none. Where the names in one list tell a series from its remakes,
 * whose seasons mustn't mix, the later ones get their year in their key. Returns what gives it to their entries.
 */
export async function separateRemakes(
  entries: Iterable<SeriesName>,
  vod: VodRepository,
  slicer: TimeSlicer,
): Promise<(entry: NormalizedEntry) => NormalizedEntry> {
  const readName = seriesNameReader();
  const readYears = async (names: Iterable<SeriesName>) => {
    // A playlist names a season once for each of its episodes.
    const examples = new Map<string, SeriesName>();
    await forEachSliced(names, slicer, (entry) => {
      const beginning = entry.kind.startsWith('series') && UP_TO_SEASON.exec(entry.name)?.[0];
      if (beginning && !examples.has(beginning)) examples.set(beginning, entry);
    });
    const titles = new Map<string, SeasonsByYear>();
    await forEachSliced(examples.values(), slicer, (entry) => {
      const { key, year } = readName(entry);
      if (year === null) return;
      const title: SeasonsByYear = titles.get(`sr:${key}`) ?? new Map();
      const seasons = title.get(year) ?? new Set();
      titles.set(`sr:${key}`, title.set(year, seasons.add(seasonOf(entry))));
    });
    return titles;
  };

  const stored = datedYears(await vod.datedSeriesKeys());
  const datedOf = (key: string) => stored.get(key) ?? NO_YEARS;
  const remade = new Map<string, Run[]>();
  await forEachSliced(await readYears(entries), slicer, ([key, title]) => {
    const runs = runsOf(title);
    if (runs.length > 1 || runs[0]?.some((year) => datedOf(key).has(year))) remade.set(key, runs);
  });
  const openKeys = [...remade].filter(([key, runs]) => isOpen(runs, datedOf(key))).map(([key]) => key);
  const undated = await readYears(await vod.seriesNames(openKeys));
  const keyYears = new Map<string, Map<number, number>>();
  for (const [key, runs] of remade) {
    keyYears.set(key, yearsForKeys(runs, datedOf(key), [...(undated.get(key)?.keys() ?? [])]));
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
