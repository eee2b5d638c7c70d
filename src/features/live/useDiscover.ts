import { useDeferredValue } from 'react';
import type { DecoratedChannel, GuideFilter, LibraryService, LiveCategory } from '@/core/library';
import { type Page, type PagedData, type PageWindow, useApp, usePagedList } from '@/state';
import { type AsyncState, useAsync } from '@/ui';
import { type LiveHeaderData, ordinaryChips } from './live-header';
import { useListKey } from './useListKey';

export const LIVE_RAIL_LIMIT = 20;
const LIVE_PAGE_SIZE = 120;
const FIRST_RAILS = 2;

export type CategoryRail = { id: LiveCategory; title: string; channels: DecoratedChannel[] };

/**
 * One rail for each chip of `header`, which is itself read again after every refresh. null without one. Like the
 * grid, they are read again when `slot` changes.
 */
export function useCategoryRails(
  header: LiveHeaderData | null,
  slot: number,
): AsyncState<CategoryRail[] | null> {
  const { library } = useApp().services;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the slot is there to start a read, not to be read
  return useAsync(async () => header && readRails(library, header), [library, header, slot]);
}

/**
 * The rails on screen are shown before those that the list renders ahead, which are more than twice as many.
 */
export function useTopRailsFirst(rails: readonly CategoryRail[]): readonly CategoryRail[] {
  return useDeferredValue(rails.length > 0) ? rails : rails.slice(0, FIRST_RAILS);
}

/** Reads nothing without a category. */
export function useChannelGrid(
  category: GuideFilter | null,
  languages: readonly string[],
  slot: number,
): PagedData<DecoratedChannel> {
  const listKey = useListKey(category, languages, category === 'favorites');
  return usePagedList(
    listKey,
    LIVE_PAGE_SIZE,
    async ({ library }, window) =>
      category ? readGridPage(library, category, languages, window) : { items: [] },
    [slot],
  );
}

function readRails(library: LibraryService, { chips, languages }: LiveHeaderData): Promise<CategoryRail[]> {
  return Promise.all(
    ordinaryChips(chips).map(async ({ id, label }) => ({
      id,
      title: label,
      channels: await library.liveChannels({ category: id, languages, limit: LIVE_RAIL_LIMIT }),
    })),
  );
}

async function readGridPage(
  library: LibraryService,
  category: GuideFilter,
  languages: readonly string[],
  window: PageWindow,
): Promise<Page<DecoratedChannel>> {
  if (category === 'favorites') {
    const items = await library.favorites();
    return { items, total: items.length };
  }
  const [items, total] = await Promise.all([
    library.liveChannels({ category, languages, ...window }),
    window.offset === 0 ? library.countLive(category, languages) : undefined,
  ]);
  return { items, total };
}
