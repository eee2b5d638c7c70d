import type { PlayRequest } from '@/core/base';
import type { DownloadRow } from '@/core/store';
import { resumeOf } from '@/core/vod';
import { isShown } from './download-row';
import type { DownloadContext } from './download-state';

export type LibraryRequests = {
  movieRequest(movieId: string, variantId?: string): Promise<PlayRequest | null>;
  episodeRequest(seriesId: string, season: number, episode: number): Promise<PlayRequest | null>;
};

/**
 * The library's request for a downloaded title. When the title has left the library, or is hidden by
 * its language, the row alone names it, and its file is then all there is to play.
 */
export async function downloadedRequest(
  { store, adult }: DownloadContext,
  vod: LibraryRequests,
  itemId: string,
): Promise<PlayRequest | null> {
  const row = await store.downloads.get(itemId);
  if (!row || !isShown(row, adult.isUnlocked())) return null;
  const listed = await libraryRequest(vod, row);
  if (listed) return listed;

  const { kind, title, subtitle, artworkUrl } = row;
  const resume = resumeOf(await store.history.progress(kind, itemId));
  return {
    item: { kind, id: itemId, title, subtitle, artworkUrl },
    variants: [],
    startAtMs: resume?.positionMs ?? 0,
  };
}

function libraryRequest(vod: LibraryRequests, row: DownloadRow): Promise<PlayRequest | null> {
  return row.kind === 'movie'
    ? vod.movieRequest(row.itemId)
    : vod.episodeRequest(row.seriesId ?? '', row.season ?? 0, row.episode ?? 0);
}
