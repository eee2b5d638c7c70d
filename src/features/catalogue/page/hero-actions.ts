/*
 * Words the hero's play button from what is in progress and, for a series, picks the episode to
 * play.
 */
import type { ContinueWatchingItem } from '@/core/vod';

type SeriesHeroAction = { label: string; play: { season: number; episode: number } | null };

/** Only the film played last is offered to resume. */
export function movieHeroLabel(id: string, [latest]: readonly ContinueWatchingItem[]): string {
  // An empty list leaves `latest` undefined and ends here too.
  if (latest?.kind !== 'movie' || latest.movie.id !== id) return 'Lecture';
  const { leftMin } = latest.resume;
  // Only `null` drops the minutes; 0 is still shown.
  return leftMin === null ? 'Reprendre' : `Reprendre · ${leftMin} min`;
}

/** `resume` has the latest first. */
export function seriesHeroAction(id: string, resume: readonly ContinueWatchingItem[]): SeriesHeroAction {
  // Films have no `series`, so they are filtered out before the search.
  const latest = resume.filter((item) => item.kind === 'episode').find(({ series }) => series.id === id);
  if (!latest) return { label: 'Épisodes', play: null };
  const { season, episode } = latest;
  return { label: `Reprendre S${season} É${episode}`, play: { season, episode } };
}
