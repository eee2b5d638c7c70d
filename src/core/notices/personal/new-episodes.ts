/*
 * Compares the episodes of started series with those remembered, and returns the new ones along
 * with the memory for the next pass.
 */
import type { Diff, KnownMemory } from './known-memory';

type EpisodeNumber = { season: number; episode: number };

export type StartedSeries = { id: string; title: string; adult: boolean; episodes: EpisodeNumber[] };

/** `title` is that of the series. */
export type NewEpisode = EpisodeNumber & { seriesId: string; title: string };

/** A series seen for the first time is only recorded. */
export function diffEpisodes(memory: KnownMemory, series: readonly StartedSeries[]): Diff<NewEpisode> {
  // A copy, so the caller's memory stays as it was and series missing from this pass keep their
  // entry.
  const known = new Map(memory);
  const found: NewEpisode[] = [];
  for (const { id, title, adult, episodes } of series) {
    if (adult) continue;
    const before = new Set(known.get(id));
    const added = known.has(id) ? episodes.filter((episode) => !before.has(keyOf(episode))) : [];
    for (const { season, episode } of added.sort((a, b) => a.season - b.season || a.episode - b.episode)) {
      found.push({ seriesId: id, title, season, episode });
    }
    // The union also keeps episodes that have left the list, so one that comes back is not news
    // again.
    known.set(id, [...new Set([...before, ...episodes.map(keyOf)])]);
  }
  return { found, known };
}

function keyOf({ season, episode }: EpisodeNumber): string {
  return `s${season}e${episode}`;
}
