/*
 * Turns touches on the download cards and on the list's bulk buttons into calls to the downloads
 * service, then tells the outcome by toast and haptic. The functions it returns give nothing to
 * await, since each starts its work through attempt. A success message comes after the awaited
 * call, so a call that throws skips it.
 */
import { router } from 'expo-router';
import { orNull } from '@/core/base';
import type { DownloadViewItem } from '@/core/downloads';
import type { DownloadRow } from '@/core/store';
import { useApp, useLogger } from '@/state';
import { confirmDialog, haptic, plural, useToast } from '@/ui';

export type CardAction = 'open' | 'keep' | 'remove' | 'pause' | 'resume' | 'retry';

/** A failure is only logged: the list goes on showing where each download stands. */
export function useDownloadActions() {
  const { services, playVod, refresh } = useApp();
  const { downloads } = services;
  const toast = useToast();
  const logger = useLogger();
  const attempt = (action: () => Promise<unknown>) => void orNull(action, logger, 'download_action_failed');

  async function actOn({ row, bytesDone }: DownloadViewItem, action: CardAction): Promise<void> {
    const { itemId, kept } = row;
    switch (action) {
      case 'open':
        if (row.status === 'completed') await playVod(downloads.requestFor(itemId));
        else openTitlePage(row);
        return;
      case 'keep':
        // kept still holds the value from before this call, so the toast below reads it the other
        // way round: true means that the title has just lost its protection.
        await downloads.keep(itemId, !kept);
        return toast(
          kept ? 'Il pourra être supprimé automatiquement.' : 'Gardé : Ivro ne le supprimera pas.',
        );
      case 'remove':
        await downloads.remove(itemId);
        // bytesDone was read before the removal, so it still tells whether there was anything to
        // erase. At 0 the entry has merely left the list.
        return tellRemoved(bytesDone > 0 ? 'Supprimé de l’appareil.' : 'Retiré de la liste.');
      default:
        // Pause, resume and retry are also the names of the service's methods, so the action
        // indexes it directly. A new CardAction needs either its own case or a method of the same
        // name.
        return downloads[action](itemId);
    }
  }

  async function keepAll(itemIds: readonly string[]): Promise<void> {
    // One failed call rejects the whole, which skips the haptic and the toast even if other titles
    // have been kept.
    await Promise.all(itemIds.map((itemId) => downloads.keep(itemId, true)));
    haptic('success');
    toast(itemIds.length > 1 ? 'Ces titres sont gardés.' : 'Ce titre est gardé.');
  }

  async function removeAll(): Promise<void> {
    // Counted for the question only. The toast uses the number that removeAll returns, since the
    // list may change while the dialog is open.
    const count = downloads.getView().items.length;
    const erased = plural(count, 'téléchargement sera effacé', 'téléchargements seront effacés');
    const isConfirmed = await confirmDialog({
      title: 'Tout supprimer ?',
      message: `${erased} de l’appareil, y compris ceux que vous avez gardés. Vous pourrez les télécharger à nouveau.`,
      accept: 'Tout supprimer',
      cancel: 'Annuler',
    });
    if (!isConfirmed) return;
    tellRemoved(
      plural(await downloads.removeAll(), 'téléchargement supprimé.', 'téléchargements supprimés.'),
    );
  }

  function tellRemoved(message: string): void {
    haptic('warning');
    toast(message);
    refresh();
  }

  return {
    actOn(itemId: string, action: CardAction) {
      // Looked up at the touch, so the action works on the current state. An id that has left the
      // view is ignored.
      const item = downloads.getView().items.find(({ row }) => row.itemId === itemId);
      if (item) attempt(() => actOn(item, action));
    },
    keepAll: (itemIds: readonly string[]) => attempt(() => keepAll(itemIds)),
    removeAll: () => attempt(removeAll),
    acknowledgeSummary: () => attempt(() => downloads.acknowledgeSummary()),
  };
}

function openTitlePage({ kind, itemId, seriesId }: DownloadRow): void {
  if (kind === 'movie') router.navigate({ pathname: '/movie/[id]', params: { id: itemId } });
  else if (seriesId) router.navigate({ pathname: '/serie/[id]', params: { id: seriesId } });
}
