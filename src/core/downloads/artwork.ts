import { orNull } from '@/core/base';
import type { DownloadRow } from '@/core/store';
import type { DownloadState } from './download-state';
import { artworkFileName } from './file-names';

/** Never rejects: without its own picture, a download shows the one at its address. */
export async function saveArtwork(
  state: DownloadState,
  { itemId, artworkUrl }: Pick<DownloadRow, 'itemId' | 'artworkUrl'>,
): Promise<void> {
  if (!artworkUrl) return;
  const { adapters, logger } = state.context;
  const name = artworkFileName(itemId);
  if (!(await orNull(() => adapters.files.saveImage(artworkUrl, name), logger, 'artwork_not_saved'))) return;
  state.artworks.add(name);
  state.publish();
}
