import type { FlashListRef } from '@shopify/flash-list';
import { type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react';

/** `y` is how far the named item's row stands below the top of the list. */
type Place = { name: string; y: number };

type KeptPlaceOptions<Item> = {
  data: readonly Item[];
  columns: number;
  namesOf: (item: Item, index: number) => readonly string[];
  subject?: string;
  /** Changes with the width of the page. */
  widthKey: string;
  /** The height at the top that the status bar covers. */
  coveredHeight: number;
};

type KeptPlace = {
  /** Notes the place. To be called after each scroll. */
  note(): void;
  /**
   * The list still takes the rows above the screen for as high as they were at the old width, and has to
   * make up for the difference as they come into sight.
   */
  hasOldHeights: boolean;
};

/**
 * Keeps the first item on screen in sight when the page changes its width: the list stays at its offset then,
 * where other rows have come.
 */
export function useKeptPlace<Item>(
  scroller: RefObject<FlashListRef<Item> | null>,
  { data, columns, namesOf, subject, widthKey, coveredHeight }: KeptPlaceOptions<Item>,
): KeptPlace {
  const place = useRef<Place | null>(null);
  const moves = useRef(0);
  const [turned, setTurned] = useState<{ subject?: string } | null>(null);

  const goBack = useEffectEvent(async () => {
    const list = scroller.current;
    const kept = place.current;
    if (!list || !kept) return;
    const index = data.findIndex((item, at) => namesOf(item, at).includes(kept.name));
    if (index < 0) return;
    moves.current++;
    setTurned({ subject });
    // Of a row that was partly above the screen, lower rows might show nothing but the last line.
    const y = Math.max(kept.y, coveredHeight);
    await list.scrollToIndex({ index, animated: false, viewOffset: -y });
    moves.current--;
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another width is what moves the rows
  useEffect(() => void goBack(), [widthKey]);

  const note = () => {
    const list = scroller.current;
    if (!list || moves.current > 0) return;
    const listTop = list.getAbsoluteLastScrollOffset() - list.getFirstItemOffset();
    // A row that is half gone isn't the one being looked at.
    let index = Math.max(0, list.getFirstVisibleIndex());
    let row = list.getLayout(index);
    while (row && row.y + row.height / 2 < listTop + coveredHeight) {
      index += columns;
      row = list.getLayout(index);
    }
    const names = data.slice(index, index + columns).flatMap((item, at) => namesOf(item, index + at));
    const last = place.current?.name;
    // The same item for as long as its row is the first, so that turning the phone back changes nothing.
    const name = last !== undefined && names.includes(last) ? last : names[0];
    const isAtTop = listTop + list.getFirstItemOffset() <= 0;
    place.current = row && name !== undefined && !isAtTop ? { name, y: row.y - listTop } : null;
    if (isAtTop) setTurned(null);
  };
  return { note, hasOldHeights: turned !== null && turned.subject === subject };
}
