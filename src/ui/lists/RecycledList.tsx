import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import type { Ref } from 'react';
import { ListCell } from './ListCell';

// The phone's default. The browser's is twice that, and renders screens that nobody has scrolled to.
export const DRAW_DISTANCE = 250;

type RecycledListProps<Item> = FlashListProps<Item> &
  Required<Pick<FlashListProps<Item>, 'renderItem' | 'keyExtractor'>> & { ref: Ref<FlashListRef<Item>> };

/** The list under every grid and rail, with the settings that they share. */
export function RecycledList<Item>(props: RecycledListProps<Item>) {
  const { renderItem, keyExtractor, getItemType, ...list } = props;
  // React may render a longer version of the list and give it up. The list then still has places for items
  // that it doesn't hold, and asks about them until its next layout.
  return (
    <FlashList
      CellRendererComponent={ListCell}
      scrollEventThrottle={64}
      drawDistance={DRAW_DISTANCE}
      keyboardShouldPersistTaps="handled"
      // Left on, the list would follow its old first item and hide the new ones put before it.
      maintainVisibleContentPosition={{ disabled: true }}
      {...list}
      renderItem={(info) => (info.item === undefined ? null : (renderItem?.(info) ?? null))}
      keyExtractor={(item, index) => (item === undefined ? `${index}` : keyExtractor(item, index))}
      getItemType={
        getItemType && ((item, index) => (item === undefined ? undefined : getItemType(item, index)))
      }
    />
  );
}
