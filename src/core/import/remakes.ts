import { forEachSliced, type TimeSlicer } from '@/core/base';
import { type NormalizedEntry, type SeriesName, seriesNameReader } from '@/core/catalogue';
import type { VodRepository } from '@/core/store';

type Years = Map<string, Set<number>>;

const UP_TO_YEAR = /^.*(?:19|20)\d\d/;
const DATED_KEY = /^(.*):(\d{4})$/;

/**
 * A series runs over several years, so its key holds none. Where the names in one list give a title several years,
 * they are a series and its remakes, whose seasons mustn't mix: the later ones get their year in their key. Returns
 * what gives it to their entries.
 */
export async function separateRemakes(
  entries: Iterable<SeriesName>,
  vod: VodRepository,
  slicer: TimeSlicer,
): Promise<(entry: NormalizedEntry) => NormalizedEntry> {
  const readName = seriesNameReader();
  const yearsOf = async (names: Iterable<SeriesName>) => {
    // A playlist names a series once for each of its hundreds of episodes.
    const examples = new Map<string, SeriesName>();
    await forEachSliced(names, slicer, (entry) => {
      const beginning = entry.kind.startsWith('series') && UP_TO_YEAR.exec(entry.name)?.[0];
      if (beginning && !examples.has(beginning)) examples.set(beginning, entry);
    });
    const years: Years = new Map();
    await forEachSliced(examples.values(), slicer, (entry) => {
      const { key, year } = readName(entry);
      if (year !== null) note(years, `sr:${key}`, year);
    });
    return years;
  };

  const dated = datedYears(await vod.datedSeriesKeys());
  const listed = await yearsOf(entries);
  const isOpen = (key: string) => undatedAmong(listed.get(key), dated.get(key)).length > 1;
  const openKeys = [...listed.keys()].filter(isOpen);
  const stored = await yearsOf(await vod.seriesNames(openKeys));
  for (const key of openKeys) {
    // The series that has the title's key keeps it, whichever comes beside it.
    const years = undatedAmong(listed.get(key), dated.get(key));
    const first = Math.min(...(stored.get(key) ?? years));
    for (const year of years) if (year !== first) note(dated, key, year);
  }

  return (entry) => {
    const { canonicalKey, raw } = entry;
    const years = dated.get(canonicalKey);
    const year = years && readName(raw).year;
    return year && years.has(year) ? { ...entry, canonicalKey: `${canonicalKey}:${year}` } : entry;
  };
}

function datedYears(keys: readonly string[]): Years {
  const years: Years = new Map();
  for (const datedKey of keys) {
    const [, key, year] = DATED_KEY.exec(datedKey) ?? [];
    if (key) note(years, key, Number(year));
  }
  return years;
}

function undatedAmong(listed: ReadonlySet<number> = new Set(), dated: ReadonlySet<number> = new Set()) {
  return [...listed].filter((year) => !dated.has(year));
}

function note(years: Years, key: string, year: number): void {
  years.set(key, (years.get(key) ?? new Set()).add(year));
}
