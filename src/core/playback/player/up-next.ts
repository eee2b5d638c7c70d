/*
 * Tells when playback has entered the last 3% of a known duration, and builds an episode's label
 * from its subtitle.
 */
import type { PlayItem } from '@/core/base';

const UP_NEXT_TAIL_RATIO = 0.03;
export const UP_NEXT_SECONDS = 8;
export const UP_NEXT_TICK_MS = 1000;

const EPISODE_SUBTITLE = /^(S\d+)\s·\s(É\d+)(?:\s·\s(.+))?$/;

export function isInTail(positionMs: number, durationMs: number | null): boolean {
  // Of 100 minutes, the tail starts at 97; an unknown or zero duration has none.
  return durationMs !== null && durationMs > 0 && positionMs >= durationMs * (1 - UP_NEXT_TAIL_RATIO);
}

export function upNextEpisodeLabel(item: PlayItem): string {
  const match = EPISODE_SUBTITLE.exec(item.subtitle ?? '');
  if (!match) return item.subtitle || item.title;
  const [, season, episode, title] = match;
  return title ? `${season} ${episode} — ${title}` : `${season} ${episode}`;
}
