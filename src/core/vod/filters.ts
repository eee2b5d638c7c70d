import type { Preferences } from '@/core/base';
import type { VodFilter, VodItem, VodKind } from '@/core/store';
import type { VodContext } from './vod-deps';

/** Returns null for a work that is missing or hidden. */
export type WorkReader = (kind: VodKind, id: string) => Promise<VodItem | null>;

export function vodFilterFor(preferences: Preferences, includeAdult: boolean): VodFilter {
  return {
    preferredLanguages: preferences.preferredLanguages,
    hideOtherLanguages: preferences.hideOtherLanguages,
    includeVostfr: preferences.includeVostfr,
    includeAdult,
    audioVersionOrder: preferences.audioVersionOrder,
    showUntagged: preferences.showUntaggedVod,
  };
}

/** Everything the user may see: adult works too while the lock is open. */
export async function viewerFilter({ store, adultUnlocked }: VodContext): Promise<VodFilter> {
  return vodFilterFor(await store.kv.preferences(), adultUnlocked());
}

/** What the catalogue lists: never adult works. */
export async function browseFilter({ store }: VodContext): Promise<VodFilter> {
  return vodFilterFor(await store.kv.preferences(), false);
}

/** What the app suggests by itself: it keeps to the preferred languages even while others are shown. */
export async function curatedFilter(context: VodContext): Promise<VodFilter> {
  const filter = await browseFilter(context);
  return filter.preferredLanguages.length > 0 ? { ...filter, hideOtherLanguages: true } : filter;
}

/** The works without any language information; null when the filter doesn't hide them. */
export function toConfirmFilter(filter: VodFilter): VodFilter | null {
  const hidesUntagged =
    filter.hideOtherLanguages && !filter.showUntagged && filter.preferredLanguages.length > 0;
  return hidesUntagged ? { ...filter, onlyUntagged: true } : null;
}

export async function isVisible(context: VodContext, kind: VodKind, id: string): Promise<boolean> {
  return context.store.vod.matches(kind, id, await viewerFilter(context));
}

/** Reads the filter once, for looking up many works. */
export async function visibleWorkReader(context: VodContext): Promise<WorkReader> {
  const { vod } = context.store;
  const filter = await viewerFilter(context);
  return async (kind, id) => ((await vod.matches(kind, id, filter)) ? vod.get(kind, id) : null);
}

export async function visibleWork(context: VodContext, kind: VodKind, id: string): Promise<VodItem | null> {
  const read = await visibleWorkReader(context);
  return read(kind, id);
}
