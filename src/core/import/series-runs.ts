/** null stands for names without a season. */
export type SeasonsByYear = Map<number, Set<number | null>>;

/** The years under which a list has one series, in order. */
export type Run = readonly number[];

/**
 * A list may date each season: "The Crown (2016) S01E01", "The Crown (2017) S02E01". Only a season that comes again
 * under a later year belongs to a remake.
 */
export function runsOf(seasonsByYear: SeasonsByYear): Run[] {
  const runs: number[][] = [];
  let found = new Set<number | null>();
  for (const [year, seasons] of [...seasonsByYear].sort(([a], [b]) => a - b)) {
    if (runs.length === 0 || [...seasons].some((season) => found.has(season))) {
      runs.push([]);
      found = new Set();
    }
    runs.at(-1)?.push(year);
    for (const season of seasons) found.add(season);
  }
  return runs;
}

/**
 * For each year, the one that the key of its series gets; none for the series that has the title's key. `dated` are the
 * years in stored keys, `undated` those of the names stored under the title's key.
 */
export function yearsForKeys(
  runs: readonly Run[],
  dated: ReadonlySet<number>,
  undated: readonly number[],
): Map<number, number> {
  const isDated = (year: number) => dated.has(year);
  // The series that has the title's key keeps it, whichever comes beside it. In a list with remakes, that is only the
  // earliest: the others may be there since they were alone in their lists.
  const kept = runs.length > 1 ? [Math.min(...undated)] : undated;
  const first =
    undated.length > 0
      ? runs.find((run) => run.some((year) => kept.includes(year)))
      : runs.find((run) => !run.some(isDated));
  const others = runs.filter((run) => run !== first);
  return new Map(others.flatMap((run) => run.map((year) => [year, run.find(isDated) ?? run[0] ?? year])));
}
