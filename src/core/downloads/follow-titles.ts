import { saveArtwork } from './artwork';
import type { DownloadState } from './download-state';
import type { TransferQueue } from './transfer-queue';

/** A refresh may give a film or a series another id: its downloads take it too, except the one that is playing. */
export async function followTitles(
  state: DownloadState,
  queue: Pick<TransferQueue, 'abortActive'>,
): Promise<void> {
  const { downloads } = state.context.store;
  const newIds = await downloads.newIds();
  const moved = state.rows.flatMap((row) => {
    const itemId = newIds.get(row.itemId);
    const isFree = itemId !== undefined && !state.rowOf(itemId) && row.itemId !== state.playingId;
    return isFree ? { formerId: row.itemId, itemId, artworkUrl: row.artworkUrl } : [];
  });
  // A transfer saves its outcome under the id that it began with. The next one goes on from what has arrived.
  if (moved.some(({ formerId }) => formerId === state.activeId)) await queue.abortActive('network');
  for (const { formerId, ...row } of moved) {
    if (await downloads.rename(formerId, row.itemId)) void saveArtwork(state, row);
  }
  if (moved.length > 0) await state.reload();
}
