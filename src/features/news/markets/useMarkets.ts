import { useEffect } from 'react';
import { MINUTE_MS, systemTimers } from '@/core/base';
import type { WatchedQuotes } from '@/core/cloud';
import { foreground, type ScreenData, useIsCovered, useReturnCount, useScreenData } from '@/state';

const REFRESH_MS = MINUTE_MS;

/** The watched markets, kept fresh while visible. `view` is undefined until the first result. */
export function useMarkets(): { view: WatchedQuotes | undefined; refresh(): void } {
  const { data, reload } = useScreenData(({ markets }) => markets.watchedQuotes(), [], {
    reloadOn: [useReturnCount()],
    keepWhenLocked: true,
  });
  const isCovered = useIsCovered();

  useEffect(() => {
    if (!isCovered) return systemTimers.every(REFRESH_MS, () => foreground.get() && reload());
  }, [isCovered, reload]);

  return { view: data, refresh: reload };
}

/** Whether the home screen shows the markets; read again each time the screen returns to the front. */
export function useHomeTicker(): ScreenData<boolean> {
  return useScreenData(({ markets }) => markets.watchlist.homeTicker(), [], {
    reloadOn: [useReturnCount()],
    keepWhenLocked: true,
  });
}
