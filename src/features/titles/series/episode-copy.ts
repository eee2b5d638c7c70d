/*
 * Builds the French wording for episodes and seasons: titles, detail lines, spoken labels and
 * counts. These are pure functions over their arguments, and missing values drop out of the text.
 */
import { dottedLine, MINUTE_MS } from '@/core/base';
import type { Series } from '@/core/store';
import type { Episode, NextEpisode, SeasonEpisode } from '@/core/vod';
import { plural } from '@/ui';

export function episodeTitle({ title, episode }: Episode): string {
  return title || `Épisode ${episode}`;
}

/** "42 min · Reste 12 min" */
export function episodeMeta({ episode: { durationMs }, resume }: SeasonEpisode): string {
  // A missing or zero duration gives no part, and neither does a `leftMin` of zero. 2,520,000 ms
  // gives "42 min".
  return dottedLine(
    durationMs ? `${Math.round(durationMs / MINUTE_MS)} min` : null,
    resume?.leftMin ? `Reste ${resume.leftMin} min` : null,
  );
}

export function episodeSpoken({ episode, seen, resume }: SeasonEpisode): string {
  const play = `Lire ${episodeTitle(episode)}`;
  // Seen wins over a resume point: an episode that has both is announced as "vu", not "en cours".
  if (seen) return `${play}, vu`;
  return resume ? `${play}, en cours` : play;
}

export function continueLabel({ season, episode, started }: NextEpisode): string {
  return `${started ? 'Reprendre' : 'Continuer'} S${season} É${episode}`;
}

/** "2 saisons · 14 épisodes"; empty while the number of seasons is unknown. */
export function seasonsLine({
  seasonCount,
  episodeCount,
}: Pick<Series, 'seasonCount' | 'episodeCount'>): string {
  // Zero counts as unknown here, and the episode count is then left out too, even if it is known.
  if (!seasonCount) return '';
  return dottedLine(
    plural(seasonCount, 'saison', 'saisons'),
    episodeCount ? episodesCount(episodeCount) : null,
  );
}

export function episodesCount(count: number): string {
  return plural(count, 'épisode', 'épisodes');
}
