import { type RefObject, useEffect, useRef, useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { systemClock, systemTimers, TimerSlot } from '@/core/base';
import { createValueStore, type FollowedStore, type PagedData } from '@/state';
import { GUIDE } from '@/ui';
import type { Scroller } from './useTimeAxis';

const NEXT_PAGE_WITHIN_SCREENS = 1.5;
// Longer than a batch of rows takes to render, which holds back the scroll events.
const REST_MS = 250;
// A screenful of rows passes in half a second.
const MAX_READABLE_PX_PER_MS = 1;
const SPEED_WINDOW_MS = 100;

/** Stores rather than state: scrolling re-renders the rows that change, and nothing around them. */
export type RowScroll = {
  topRow: FollowedStore<number>;
  /** The top row when the list last moved slowly enough to be read. */
  readableRow: FollowedStore<number>;
  /** The top row when the list last came to rest. */
  restRow: FollowedStore<number>;
  listHeight: number;
};

/** How far `list` has scrolled. It requests the next page in time, and resets when the key changes. */
export function useRowScroll(
  list: RefObject<Scroller | null>,
  listKey: string,
  listHeight: number,
  { items, loadMore }: PagedData<unknown>,
): { scroll: RowScroll; onScroll(event: NativeSyntheticEvent<NativeScrollEvent>): void } {
  const [topRow] = useState(() => createValueStore(0));
  const [readableRow] = useState(() => createValueStore(0));
  const [restRow] = useState(() => createValueStore(0));
  const [rest] = useState(() => new TimerSlot(systemTimers));
  const speed = useRef({ y: 0, at: 0, isReadable: true });

  // biome-ignore lint/correctness/useExhaustiveDependencies: another key is another list
  useEffect(() => {
    topRow.set(0);
    readableRow.set(0);
    restRow.set(0);
    list.current?.scrollTo({ y: 0, animated: false });
    return () => rest.cancel();
  }, [list, listKey, topRow, readableRow, restRow, rest]);

  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { y } = nativeEvent.contentOffset;
    const row = Math.max(0, Math.floor(y / GUIDE.rowHeight));
    const now = systemClock();
    const elapsedMs = now - speed.current.at;
    if (elapsedMs >= SPEED_WINDOW_MS) {
      const isReadable = Math.abs(y - speed.current.y) <= MAX_READABLE_PX_PER_MS * elapsedMs;
      speed.current = { y, at: now, isReadable };
    }
    topRow.set(row);
    if (speed.current.isReadable) readableRow.set(row);
    rest.arm(() => {
      readableRow.set(row);
      restRow.set(row);
    }, REST_MS);
    if (items.length * GUIDE.rowHeight - y - listHeight <= NEXT_PAGE_WITHIN_SCREENS * listHeight) loadMore();
  };

  return { scroll: { topRow, readableRow, restRow, listHeight }, onScroll };
}
