import { forEachSliced, type TimeSlicer } from '@/core/base';
import { type SeriesName, seasonOf, seriesNameReader } from '@/core/catalogue';
import type { SeasonsByYear } from './series-runs';

// The same for all episodes of a season, but not for an episode 0, which is read as a title of its own.
const UP_TO_SEASON = /^.*(?:19|20)\d\d(?:.*?\bS(?:aison |eason )?\d+(?:\W*E0+\b)?|.*)/i;
/** Systems write 1970-01-01 for a date that they lack. */
const EPOCH_YEAR = 1970;

/**
 * What the names of series and episodes tell of one title: the seasons under each year that they give, and the earliest
 * release year of the series whose names give none. Infinity where no date tells it.
 */
export type SeriesTitle = { seasonsByYear: SeasonsByYear; release: number };

/** By the key that a title has without a year. */
export async function readTitles<Name extends SeriesName>(
  names: Iterable<Name>,
  releaseOf: (series: Name) => number | null,
  slicer: TimeSlicer,
): Promise<Map<string, SeriesTitle>> {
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
  const readName = seriesNameReader();
  const titles = new Map<string, SeriesTitle>();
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
}
