/*
 * Draws a horizontal rail of recycled cards at one shared height, with page buttons for a hovering
 * pointer. The cells report their measured heights through CardHeightContext, and the tallest
 * comes back to them as a minimum. RailFrame passes its visibility through a context of its own to
 * the RailEntrance around each card. Where the layout isn't coarse, hover and scroll offset are
 * kept in state and feed RailPager, which answers with a target that the list ref scrolls to.
 */
import type { FlashListRef, ListRenderItem } from '@shopify/flash-list';
import { type ReactNode, useCallback, useMemo, useRef, useState } from 'react';
import { View } from 'react-native';
import { useScreenLayout } from '@/ui/layout/ScreenLayout';
import { CardHeightContext, RailCell, useCardHeight } from './RailCell';
import { RailEntrance, RailFrame } from './RailEntrance';
import { RailPager } from './RailPager';
import { RailWait } from './RailWait';
import { DRAW_DISTANCE, RecycledList } from './RecycledList';

export type PagedRailProps<Item> = {
  data: readonly Item[];
  keyExtractor: (item: Item, index: number) => string;
  /** Cards are recycled: whatever state one holds must follow its item. */
  renderItem: (info: { item: Item; index: number }) => ReactNode;
  /**
   * Another width starts the shared card height over from 0.
   */
  itemWidth: number;
  gap: number;
  padTop?: number;
  /**
   * This space lies inside the cell, so it counts in the measured height. It also lifts the lower
   * edge of the pager.
   */
  padBottom?: number;
  snap?: boolean;
  /** The most items rendered at first; the list never starts with more than it can show. */
  initialNumToRender?: number;
  /** How many window widths of items stay rendered, the visible one among them. */
  windowSize?: number;
  label: string;
};

export function PagedRail<Item>(props: PagedRailProps<Item>) {
  const {
    data,
    keyExtractor,
    renderItem,
    itemWidth,
    gap,
    padTop = 0,
    padBottom = 8,
    snap = false,
    initialNumToRender,
    windowSize,
    label,
  } = props;
  const { pad, width, coarse } = useScreenLayout();
  // Cell width, snapping and paging all rest on this one distance from card to card. Cards of 250
  // with a gap of 12 give 262.
  const step = itemWidth + gap;
  const cardHeight = useCardHeight(itemWidth);
  const list = useRef<FlashListRef<Item>>(null);
  // Only a pointer's page buttons need these: on a touch screen, scrolling re-renders nothing here.
  const [isHovered, setHovered] = useState(false);
  const [offset, setOffset] = useState(0);

  // Keeps its identity while hover and offset change, so those renders don't hand the list a new
  // renderer. That holds only if the caller's renderItem is stable too.
  const renderCell = useCallback<ListRenderItem<Item>>(
    ({ item, index }) => (
      // Were it to grow, Android would give each card the width of the whole list.
      <View style={{ width: step, paddingRight: gap, paddingTop: padTop, paddingBottom: padBottom }}>
        <RailEntrance index={index}>{renderItem({ item, index })}</RailEntrance>
      </View>
    ),
    [renderItem, step, gap, padTop, padBottom],
  );
  // The last cell already ends with a gap, so the right padding leaves that much out: a pad of 40
  // and a gap of 12 give 28, and 40 again after the last card.
  const padding = useMemo(() => ({ paddingLeft: pad, paddingRight: Math.max(0, pad - gap) }), [pad, gap]);

  // The draw distance is counted for one side, without the visible window: a windowSize of 5 on a
  // width of 400 gives 800 before and 800 after.
  return (
    <RailFrame
      role="group"
      aria-label={label}
      onPointerEnter={coarse ? undefined : () => setHovered(true)}
      onPointerLeave={coarse ? undefined : () => setHovered(false)}
    >
      <CardHeightContext value={cardHeight}>
        <RailWait>
          <RecycledList
            ref={list}
            horizontal
            CellRendererComponent={RailCell}
            style={{ minHeight: cardHeight.tallest }}
            data={data}
            extraData={data}
            keyExtractor={keyExtractor}
            renderItem={renderCell}
            overrideProps={initialNumToRender ? { initialDrawBatchSize: initialNumToRender } : undefined}
            drawDistance={windowSize === undefined ? DRAW_DISTANCE : (width * (windowSize - 1)) / 2}
            contentContainerStyle={padding}
            showsHorizontalScrollIndicator={false}
            snapToInterval={snap ? step : undefined}
            decelerationRate={snap ? 'fast' : 'normal'}
            onScroll={coarse ? undefined : ({ nativeEvent }) => setOffset(nativeEvent.contentOffset.x)}
          />
        </RailWait>
      </CardHeightContext>
      {isHovered && (
        <RailPager
          label={label}
          bottom={padBottom}
          metrics={{
            offset,
            step,
            padding: pad,
            viewport: list.current?.getWindowSize().width ?? 0,
            content: data.length * step - gap + 2 * pad,
          }}
          onPage={(target) => list.current?.scrollToOffset({ offset: target, animated: true })}
        />
      )}
    </RailFrame>
  );
}
