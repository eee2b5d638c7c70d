import { useEffect, useState } from 'react';
import { keepFresh, MINUTE_MS, systemTimers } from '@/core/base';
import type { Feed, FeedService, NewsFeed, VerticalsFeed } from '@/core/cloud';
import { useApp, useForeground, useIsCovered, useReturnCount, useScreenData } from '@/state';

const REFRESH_MS = 5 * MINUTE_MS;

export type FollowedFeed<F> = {
  /** undefined until the first result; null when no feed could be loaded. */
  feed: F | null | undefined;
  refreshing: boolean;
  refresh(): Promise<void>;
};

export function useNews(): FollowedFeed<NewsFeed> {
  return useFeed(useApp().services.news);
}

/** Tech stories and deals. Nothing is asked for while `isShown` is false. */
export function useVerticals(isShown = true): FollowedFeed<VerticalsFeed> {
  return useFeed(useApp().services.verticals, { isShown });
}

/** Whether a cloud service is set; undefined until that is known. */
export function useNewsAvailable(): boolean | undefined {
  return useScreenData(({ news }) => news.available(), [], {
    reloadOn: [useReturnCount()],
    keepWhenLocked: true,
  }).data;
}

/** Keeps a feed fresh while it is visible. The service decides whether a refresh needs a request. */
export function useFeed<F extends Feed>(
  service: FeedService<F>,
  { isShown = true, refreshMs = REFRESH_MS } = {},
): FollowedFeed<F> {
  const [feed, setFeed] = useState<F | null | undefined>(() => service.current() ?? undefined);
  const [refreshing, setRefreshing] = useState(false);
  const isCovered = useIsCovered();
  const isInSight = useForeground() && !isCovered && isShown;

  useEffect(() => {
    if (!isInSight) return;
    let isWanted = true;
    const unsubscribe = service.subscribe(setFeed);
    const stopRefreshing = keepFresh(systemTimers, refreshMs, async () => {
      const answer = await service.refresh();
      if (isWanted) setFeed(answer);
    });
    return () => {
      isWanted = false;
      unsubscribe();
      stopRefreshing();
    };
  }, [service, isInSight, refreshMs]);

  async function refresh(): Promise<void> {
    setRefreshing(true);
    setFeed(await service.refresh({ isByUser: true }));
    setRefreshing(false);
  }

  return { feed, refreshing, refresh };
}
