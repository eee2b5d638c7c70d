import { type RefObject, startTransition, useEffect, useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { systemTimers, TimerSlot } from '@/core/base';
import type { PagedData } from '@/state';
import { GUIDE } from '@/ui';
import { type RowSpan, type RowWindow, rowsOnScreen, rowWindow } from './guide-geometry';
import type { Scroller } from './useTimeAxis';

const NEXT_PAGE_WITHIN_SCREENS = 1.5;
const REST_MS = 150;

type ScrolledRows = RowWindow & {
  /** The rows that were on screen when the list last came to rest. */
  atRest: RowSpan;
  onScroll(event: NativeSyntheticEvent<NativeScrollEvent>): void;
};

/**
 * Which rows of `list` are near the screen. It requests the next page in time, and resets when the key
 * changes.
 */
export function useRowWindow(
  list: RefObject<Scroller | null>,
  listKey: string,
  listHeight: number,
  { items, loadMore }: PagedData<unknown>,
): ScrolledRows {
  const [topRow, setTopRow] = useState(0);
  const [restRow, setRestRow] = useState(0);
  const [rest] = useState(() => new TimerSlot(systemTimers));

  // biome-ignore lint/correctness/useExhaustiveDependencies: another key is another list
  useEffect(() => {
    setTopRow(0);
    setRestRow(0);
    list.current?.scrollTo({ y: 0, animated: false });
    return () => rest.cancel();
  }, [list, listKey, rest]);

  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { y } = nativeEvent.contentOffset;
    const row = Math.max(0, Math.floor(y / GUIDE.rowHeight));
    // Not a transition: each result from the cache would restart its render, and leave the screen blank.
    setTopRow(row);
    rest.arm(() => startTransition(() => setRestRow(row)), REST_MS);
    if (items.length * GUIDE.rowHeight - y - listHeight <= NEXT_PAGE_WITHIN_SCREENS * listHeight) loadMore();
  };

  return { ...rowWindow(topRow, listHeight), atRest: rowsOnScreen(restRow, listHeight), onScroll };
}
