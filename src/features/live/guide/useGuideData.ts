import { useEffect, useMemo, useSyncExternalStore } from 'react';
import type { GuideRange } from '@/core/import';
import type { DecoratedChannel, GuideFilter } from '@/core/library';
import { type PagedData, useApp, useLogger, usePagedList, useScreenData } from '@/state';
import { GuideProgramCache, type GuidePrograms } from './program-cache';

const GUIDE_PAGE_SIZE = 150;
const NO_ARCHIVES: ReadonlyMap<string, number> = new Map();

export function useGuideChannels(
  listKey: string,
  filter: GuideFilter,
  languages: readonly string[],
): PagedData<DecoratedChannel> {
  return usePagedList(listKey, GUIDE_PAGE_SIZE, async ({ library }, window) => {
    const items = await library.guideChannels({ filter, languages, ...window });
    return { items, total: filter === 'favorites' ? items.length : undefined };
  });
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

/** Asks for the programmes of these channels, and again after each refresh. */
export function useGuidePrograms(
  cache: GuideProgramCache,
  channels: readonly DecoratedChannel[],
): GuidePrograms {
  const { version } = useApp();
  useEffect(() => {
    void cache.request(
      channels.flatMap(({ epgChannelId }) => epgChannelId ?? []),
      version,
    );
  }, [cache, channels, version]);
  return useSyncExternalStore(cache.subscribe, cache.getSnapshot);
}

/** By channel id, the days of catch-up. Channels without an archive are absent. */
export function useArchiveDays(channels: readonly DecoratedChannel[]): ReadonlyMap<string, number> {
  const { data, error } = useScreenData(
    async ({ library }) =>
      channels.length > 0 ? library.archiveDays(channels.map(({ id }) => id)) : NO_ARCHIVES,
    [channels],
  );
  return data && !error ? data : NO_ARCHIVES;
}
