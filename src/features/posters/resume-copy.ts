/*
 * Words the button and the meta line for resuming a film or an episode.
 */
import { dottedLine } from '@/core/base';
import { type ContinueWatchingItem, episodeLabel } from '@/core/vod';

export function resumePillLabel(item: ContinueWatchingItem): string {
  return item.kind === 'movie' ? 'Reprendre' : `Continuer S${item.season} É${item.episode}`;
}

export function resumeMeta(item: ContinueWatchingItem): string {
  if (item.kind === 'episode') return dottedLine(episodeLabel(item), item.episodeTitle);
  // Compared with null, so that zero minutes still reads as a number.
  const { leftMin } = item.resume;
  return leftMin === null ? 'En cours' : `${leftMin} min restantes`;
}
