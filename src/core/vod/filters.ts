import type { Preferences } from '@/core/base';
import type { Store, VodFilter, VodItem, VodKind } from '@/core/store';
import type { VodContext } from './vod-deps';
import { VOD_KINDS, type WorkRef, workIdOf } from './work';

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
  return (await visibleWork(context, kind, id)) !== null;
}

/** By their ids, without those that are missing or behind the adult lock. A language hides works from lists alone. */
export async function visibleWorks(
  context: VodContext,
  refs: readonly WorkRef[],
): Promise<Map<string, VodItem>> {
  return worksMatching(context.store, refs, { ...(await viewerFilter(context)), hideOtherLanguages: false });
}

/** Each kind takes one read, however many works there are. */
export async function worksMatching(
  { vod }: Store,
  refs: readonly WorkRef[],
  filter: VodFilter,
): Promise<Map<string, VodItem>> {
  const idsOf = (kind: VodKind) => refs.filter((ref) => ref.kind === kind).map(({ workId }) => workId);
  const lists = await Promise.all(VOD_KINDS.map((kind) => vod.getMatching(kind, idsOf(kind), filter)));
  return new Map(lists.flat().map((item) => [workIdOf(item), item]));
}

export async function visibleWork(context: VodContext, kind: VodKind, id: string): Promise<VodItem | null> {
  return (await visibleWorks(context, [{ kind, workId: id }])).get(id) ?? null;
}
