/*
 * Reads everything that the library's tabs show in one go, with six requests running together. If
 * one fails, the whole read fails.
 */
import type { ChannelHistoryEntry, DecoratedChannel } from '@/core/library';
import type { IvroServices } from '@/core/services';
import type { ContinueWatchingItem, Poster, VodHistoryEntry } from '@/core/vod';

/**
 * Asked of each history separately, so the merged list can draw on two such lengths.
 */
const HISTORY_LENGTH = 50;
const RESUME_LENGTH = 24;

export type LibraryData = {
  channels: DecoratedChannel[];
  history: ChannelHistoryEntry[];
  vodHistory: VodHistoryEntry[];
  resume: ContinueWatchingItem[];
  favorites: Poster[];
  watch: Poster[];
};

export async function readLibrary({ library, vod }: IvroServices): Promise<LibraryData> {
  // Results are matched by position, so the names must keep the order of the calls.
  const [channels, history, vodHistory, resume, favorites, watch] = await Promise.all([
    library.favorites(),
    library.history(HISTORY_LENGTH),
    vod.history(HISTORY_LENGTH),
    vod.continueWatching(RESUME_LENGTH),
    vod.saved('favorites'),
    vod.saved('watchlist'),
  ]);
  return { channels, history, vodHistory, resume, favorites, watch };
}
