import { type DependencyList, useEffect, useState, useSyncExternalStore } from 'react';
import type { IvroServices } from '@/core/services';
import { useApp } from '@/state/app-context';
import { useLogger } from '@/state/useLogger';
import { type Page, PagedList, type PagedState, type PageWindow } from './paged-list';

export type PagedData<Item> = PagedState<Item> & { loadMore: () => void; retry: () => void };

/**
 * A list read by pages. `key` names all that `readPage` depends on: under another key the list
 * starts empty, whereas a `refresh` or a change among `reloadKeys` reads it again in place.
 */
export function usePagedList<Item extends { id: string }>(
  key: string,
  pageSize: number,
  readPage: (services: IvroServices, window: PageWindow) => Promise<Page<Item>>,
  reloadKeys: DependencyList = [],
): PagedData<Item> {
  const { services, version } = useApp();
  const logger = useLogger();
  const start = () => ({
    key,
    list: new PagedList({
      pageSize,
      readPage: (window) => readPage(services, window),
      onFailure: (error) => logger.warn('page_not_read', { error }),
    }),
  });
  const [held, setHeld] = useState(start);
  const current = held.key === key ? held : start();
  if (current !== held) setHeld(current);
  const { subscribe, getSnapshot, reload, loadMore } = current.list;

  // biome-ignore lint/correctness/useExhaustiveDependencies: these keys are there to start a read, not to be read
  useEffect(() => void reload(), [reload, version, ...reloadKeys]);

  return { ...useSyncExternalStore(subscribe, getSnapshot), loadMore, retry: reload };
}
