import type { EpisodeRef as SeriesEpisode } from '@/core/base';

/** An episode, when its series is already known. */
export type EpisodeRef = Omit<SeriesEpisode, 'seriesId'>;

export function heldKey({ season, episode }: EpisodeRef): string {
  return `${season}:${episode}`;
}

/** Starts at `from`, else at the first unseen episode. `held` holds the `heldKey`s to pass over. */
export function nextEpisodesToDownload(
  episodes: readonly (EpisodeRef & { seen: boolean })[],
  from: EpisodeRef | null,
  count: number,
  held: ReadonlySet<string>,
): EpisodeRef[] {
  const ordered = [...episodes].sort((a, b) => a.season - b.season || a.episode - b.episode);
  const asked = from ? ordered.findIndex((episode) => heldKey(episode) === heldKey(from)) : -1;
  const firstUnseen = ordered.findIndex(({ seen }) => !seen);
  return ordered
    .slice(asked >= 0 ? asked : Math.max(0, firstUnseen))
    .filter((episode) => !held.has(heldKey(episode)))
    .slice(0, count)
    .map(({ season, episode }) => ({ season, episode }));
}
