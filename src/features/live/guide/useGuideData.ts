import { useEffect, useMemo } from 'react';
import type { DecoratedChannel, GuideFilter } from '@/core/library';
import type { GuideRange } from '@/core/time-axis';
import { useListKey } from '@/features/live/useListKey';
import { type PagedData, useApp, useLogger, usePagedList, useScreenData } from '@/state';
import { rowsToRead } from './guide-geometry';
import { GuideProgramCache } from './program-cache';
import type { RowScroll } from './useRowScroll';

const GUIDE_PAGE_SIZE = 150;
const NO_ARCHIVES: ReadonlyMap<string, number> = new Map();

export function useGuideChannels(
  filter: GuideFilter,
  languages: readonly string[],
): { listKey: string; channels: PagedData<DecoratedChannel> } {
  // With the lock open, adult channels are among the others.
  const listKey = useListKey(filter, languages, true);
  const channels = usePagedList(listKey, GUIDE_PAGE_SIZE, async ({ library }, window) => {
    const items = await library.guideChannels({ filter, languages, ...window });
    return { items, total: filter === 'favorites' ? items.length : undefined };
  });
  return { listKey, channels };
}

/** One cache for each range. It outlives a change of category, whose channels are often already in it. */
export function useProgramCache({ from, to }: GuideRange): GuideProgramCache {
  const { services } = useApp();
  const logger = useLogger();
  return useMemo(
    () =>
      new GuideProgramCache({
        read: (ids) => services.library.guidePrograms(ids, from, to),
        onFailure: (error) => logger.warn('guide_programs_not_read', { error }),
      }),
    [logger, services, from, to],
  );
}

/** Asks for the programmes of the rows near the screen as the list moves, and again after each refresh. */
export function useProgramRequests(
  cache: GuideProgramCache,
  channels: readonly DecoratedChannel[],
  { topRow, listHeight }: RowScroll,
): void {
  const { version } = useApp();
  useEffect(() => {
    const request = () => {
      const { first, end } = rowsToRead(topRow.get(), listHeight);
      const ids = channels.slice(first, end).flatMap(({ epgChannelId }) => epgChannelId ?? []);
      void cache.request(ids, version);
    };
    request();
    return topRow.subscribe(request);
  }, [cache, channels, topRow, listHeight, version]);
}

/** By channel id, the days of catch-up. Channels without an archive are absent. */
export function useArchiveDays(channels: readonly DecoratedChannel[]): ReadonlyMap<string, number> {
  const { data, error } = useScreenData(
    async ({ library }) =>
      channels.length > 0 ? library.archiveDays(channels.map(({ id }) => id)) : NO_ARCHIVES,
    [channels],
    { keepWhenLocked: true },
  );
  return data && !error ? data : NO_ARCHIVES;
}
