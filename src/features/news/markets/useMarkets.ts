import { MINUTE_MS } from '@/core/base';
import { type WatchedQuotes, watchedQuotes } from '@/core/cloud';
import { useFeed } from '@/features/news/useFeed';
import { type ScreenData, useApp, useReturnCount, useScreenData } from '@/state';

const REFRESH_MS = MINUTE_MS;

/**
 * The watched markets, kept fresh while visible. `view` is undefined until the first result. `refresh` follows an edit
 * of the list: the quotes are in memory, so it doesn't wait for the network.
 */
export function useMarkets(): { view: WatchedQuotes | undefined; refresh(): void } {
  const { feed } = useFeed(useApp().services.markets, { refreshMs: REFRESH_MS });
  const { data: symbols, reload } = useScreenData(({ markets }) => markets.watchlist.symbols(), [], {
    reloadOn: [useReturnCount()],
    keepWhenLocked: true,
  });
  const view = feed === undefined || !symbols ? undefined : watchedQuotes(feed, symbols);
  return { view, refresh: reload };
}

/** Whether the home screen shows the markets; read again each time the screen returns to the front. */
export function useHomeTicker(): ScreenData<boolean> {
  return useScreenData(({ markets }) => markets.watchlist.homeTicker(), [], {
    reloadOn: [useReturnCount()],
    keepWhenLocked: true,
  });
}
