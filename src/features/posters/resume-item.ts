/*
 * Handles films and episodes alike for callers: a key, the work to show and the request to play.
 */
import { episodeId, type PlayRequest } from '@/core/base';
import type { ContinueWatchingItem, Poster, VodService } from '@/core/vod';

/**
 * An episode's key also takes its season and number, which keeps two episodes of one series apart.
 */
export function resumeKey(item: ContinueWatchingItem): string {
  return item.kind === 'movie' ? item.movie.id : episodeId(item.series.id, item.season, item.episode);
}

export function resumedWork(item: ContinueWatchingItem): Pick<Poster, 'title' | 'backdropUrl' | 'posterUrl'> {
  return item.kind === 'movie' ? item.movie : item.series;
}

export function resumeRequest(vod: VodService, item: ContinueWatchingItem): Promise<PlayRequest | null> {
  return item.kind === 'movie'
    ? vod.movieRequest(item.movie.id)
    : vod.episodeRequest(item.series.id, item.season, item.episode);
}
