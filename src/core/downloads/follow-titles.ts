import { saveArtwork } from './artwork';
import type { DownloadState } from './download-state';

/**
 * A refresh may give a film or a series another id: its downloads then take it too. A transfer and the player know
 * theirs by the former id until they end.
 */
export async function followTitles(state: DownloadState): Promise<void> {
  const { library, downloads } = state.context.store;
  const idle = state.rows.filter(({ itemId }) => itemId !== state.activeId && itemId !== state.playingId);
  const newIds = await library.currentIds(idle.map(({ itemId }) => itemId));
  for (const row of idle) {
    const itemId = newIds.get(row.itemId);
    if (itemId !== undefined && (await downloads.rename(row.itemId, itemId)))
      void saveArtwork(state, { ...row, itemId });
  }
  if (newIds.size > 0) await state.reload();
}
