import type { PlayRequest } from '@/core/base';
import type { DownloadPatch, DownloadRow } from '@/core/store';
import { resumeOf } from '@/core/vod';
import { isShown, versionFields } from './download-row';
import type { DownloadContext } from './download-state';
import { pickDownloadVariant } from './variant-choice';

export type LibraryRequests = {
  movieRequest(movieId: string, variantId?: string): Promise<PlayRequest | null>;
  episodeRequest(seriesId: string, season: number, episode: number): Promise<PlayRequest | null>;
};

/**
 * The library's request for a downloaded title. When the title has left the library, the row alone names it, and its
 * file is then all there is to play.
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

  const { kind, title, subtitle, artworkUrl, adult: isAdult } = row;
  const resume = resumeOf(await store.history.progress(kind, itemId));
  return {
    item: { kind, id: itemId, title, subtitle, artworkUrl, adult: isAdult },
    variants: [],
    startAtMs: resume?.positionMs ?? 0,
  };
}

/**
 * The next episode that is on the device. The library can't tell what follows an episode whose series has left
 * it.
 */
export async function nextDownloadedRequest(
  context: DownloadContext,
  vod: LibraryRequests,
  itemId: string,
): Promise<PlayRequest | null> {
  const rows = await context.store.downloads.all();
  const current = rows.find((row) => row.itemId === itemId);
  if (!current?.seriesId) return null;
  const [next] = rows
    .filter(({ seriesId, status }) => seriesId === current.seriesId && status === 'completed')
    .filter((row) => inEpisodeOrder(current, row) < 0)
    .sort(inEpisodeOrder);
  return next ? downloadedRequest(context, vod, next.itemId) : null;
}

/** Null while the row's own version is in the library, and when the title has left it too. */
export async function versionToRetry(
  { store, adapters, now }: DownloadContext,
  vod: LibraryRequests,
  itemId: string,
): Promise<DownloadPatch | null> {
  const row = await store.downloads.get(itemId);
  if (!row || (await store.library.variant(row.variantId))?.sourceId === row.sourceId) return null;
  const { variants = [] } = (await libraryRequest(vod, row)) ?? {};
  const choice = pickDownloadVariant(variants, { containers: adapters.containers() });
  return choice && versionFields(itemId, choice, now());
}

function inEpisodeOrder(a: DownloadRow, b: DownloadRow): number {
  return (a.season ?? 0) - (b.season ?? 0) || (a.episode ?? 0) - (b.episode ?? 0);
}

function libraryRequest(vod: LibraryRequests, row: DownloadRow): Promise<PlayRequest | null> {
  return row.kind === 'movie'
    ? vod.movieRequest(row.itemId)
    : vod.episodeRequest(row.seriesId ?? '', row.season ?? 0, row.episode ?? 0);
}
