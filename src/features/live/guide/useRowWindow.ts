import { type RefObject, useEffect, useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import type { PagedData } from '@/state';
import { GUIDE } from '@/ui';
import { GUIDE_ROW_STEP, type RowWindow, rowWindow } from './guide-geometry';
import type { Scroller } from './useTimeAxis';

const NEXT_PAGE_WITHIN_SCREENS = 1.5;

type ScrolledRows = RowWindow & { onScroll(event: NativeSyntheticEvent<NativeScrollEvent>): void };

/** Which rows of `list` are near the screen. It asks for the next page in time, and starts over under a new key. */
export function useRowWindow(
  list: RefObject<Scroller | null>,
  listKey: string,
  listHeight: number,
  { items, loadMore }: PagedData<unknown>,
): ScrolledRows {
  const [scrolled, setScrolled] = useState({ listKey, topRow: 0 });
  const topRow = scrolled.listKey === listKey ? scrolled.topRow : 0;

  useEffect(() => {
    setScrolled({ listKey, topRow: 0 });
    list.current?.scrollTo({ y: 0, animated: false });
  }, [list, listKey]);

  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { y } = nativeEvent.contentOffset;
    const row = Math.max(0, Math.floor(y / GUIDE.rowHeight / GUIDE_ROW_STEP) * GUIDE_ROW_STEP);
    // Not a transition: each answer of the cache would start its render over, and leave the screen bare.
    if (row !== topRow) setScrolled({ listKey, topRow: row });
    if (items.length * GUIDE.rowHeight - y - listHeight <= NEXT_PAGE_WITHIN_SCREENS * listHeight) loadMore();
  };

  return { ...rowWindow(topRow, listHeight), onScroll };
}
