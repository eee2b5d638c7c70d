import { useEffect, useEffectEvent } from 'react';
import { useApp, useLogger } from '@/state';

/** No title holds it, so looking for it reads every one of them. */
const UNKNOWN_TEXT = 'xqzwk';

/**
 * The first search after a start reads the whole catalogue from the disk, which takes longer than the search
 * itself. This one does it while the user types, once the screen has what it shows.
 */
export function useFirstSearch(isScreenLoaded: boolean): void {
  const { library, vod } = useApp().services;
  const logger = useLogger();
  const search = useEffectEvent(async () => {
    try {
      await Promise.all([library.searchAll(UNKNOWN_TEXT), vod.search(UNKNOWN_TEXT)]);
    } catch (error) {
      logger.warn('first_search_failed', { error });
    }
  });
  useEffect(() => {
    if (isScreenLoaded) void search();
  }, [isScreenLoaded]);
}
