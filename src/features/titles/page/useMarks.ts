import { orNull } from '@/core/base';
import type { VodKind } from '@/core/store';
import { useApp, useLogger } from '@/state';

/** A title's heart and lists. The page shows what is stored, so a failure leaves it as it was. */
export function useMarks(kind: VodKind, id: string) {
  const { services, refresh } = useApp();
  const logger = useLogger();

  /** True when the mark is now set. */
  async function toggle(change: () => Promise<boolean>): Promise<boolean> {
    const isOn = await orNull(change, logger, 'mark_not_saved');
    if (isOn !== null) refresh();
    return isOn === true;
  }

  return {
    toggleFavorite: () => toggle(() => services.vod.toggleFavorite(kind, id)),
    toggleListed: (list: 'watchlist' | 'seen') => toggle(() => services.vod.toggleListed(list, id)),
  };
}
