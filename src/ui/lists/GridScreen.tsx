import type { FlashListProps, FlashListRef, ListRenderItem } from '@shopify/flash-list';
import {
  type ReactElement,
  type ReactNode,
  useCallback,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { StyleSheet, View } from 'react-native';
import { useContentInsets } from '@/ui/layout/ContentInsets';
import { useContentWidth, useScreenLayout } from '@/ui/layout/ScreenLayout';
import { useKeyboardInset } from '@/ui/layout/useKeyboardInset';
import { useViewportSource, ViewportProvider } from '@/ui/layout/ViewportProvider';
import { ListCell, RowCell } from './ListCell';
import { DRAW_DISTANCE, RecycledList } from './RecycledList';
import { useKeptPlace } from './useKeptPlace';

export type GridScreenProps<Item> = Pick<
  FlashListProps<Item>,
  'getItemType' | 'onEndReached' | 'onEndReachedThreshold' | 'refreshControl' | 'testID'
> & {
  data: readonly Item[];
  keyExtractor: (item: Item, index: number) => string;
  /** Cells are recycled: whatever state one holds must follow its item. */
  renderItem: (info: { item: Item; index: number; width: number }) => ReactNode;
  columns: number;
  gap: number;
  rowGap?: number;
  /** The cells reach the sides of the page, as rails do. */
  flush?: boolean;
  /** As wide as the page, like everything on a `Screen`. */
  header?: ReactElement;
  footer?: ReactElement;
  empty?: ReactElement;
  /** Names what is listed. When it changes, the page returns to its top. */
  subject?: string;
  /** For items that are rows of a grid, cut anew at another width: what each holds. */
  namesOf?: (item: Item) => readonly string[];
  /** For low rows: how many are rendered in one pass, where the list would add two at a time. */
  initialNumToRender?: number;
  /** False while more items are about to come: only those on screen are rendered then. */
  drawsAhead?: boolean;
};

/** The camera and the buttons of a phone held sideways take less than the rest. */
const MIN_WIDTH_SHARE = 0.75;

/** A `Screen` that is one long grid. Only the rows near the screen are rendered. */
export function GridScreen<Item>(props: GridScreenProps<Item>) {
  const {
    renderItem,
    columns,
    gap,
    rowGap = gap,
    flush = false,
    header,
    footer,
    empty,
    subject,
    namesOf,
    initialNumToRender,
    drawsAhead = true,
    ...list
  } = props;
  const layout = useScreenLayout();
  const pad = flush ? 0 : layout.pad;
  const expectedWidth = useContentWidth();
  // Held sideways, a phone gives its pages less than the window: its camera and buttons take the sides.
  const [measuredWidth, setMeasuredWidth] = useState(0);
  // Once the phone is turned, the width it had before would give the rows wrong heights, which the list remembers.
  const isMeasured = measuredWidth <= expectedWidth && measuredWidth > expectedWidth * MIN_WIDTH_SHARE;
  const contentWidth = isMeasured ? measuredWidth : expectedWidth;
  const keyboardInset = useKeyboardInset();
  const { top, bottom } = useContentInsets();
  const { viewport, notify } = useViewportSource();
  const width = (contentWidth - 2 * pad - gap * (columns - 1)) / columns;

  const scroller = useRef<FlashListRef<Item>>(null);
  useLayoutEffect(() => {
    if (subject !== undefined) scroller.current?.scrollToOffset({ offset: 0, animated: false });
  }, [subject]);

  const keptPlace = useKeptPlace(scroller, {
    data: list.data,
    columns,
    namesOf: namesOf ?? ((item, index) => [list.keyExtractor(item, index)]),
    subject,
    widthKey: `${layout.width} ${contentWidth}`,
    coveredHeight: top,
  });
  const onScroll = () => {
    keptPlace.note();
    notify();
  };

  const renderCell = useCallback<ListRenderItem<Item>>(
    ({ item, index }) => {
      // The list shares the whole width equally; each cell is nudged from its share to its place between the margins.
      const marginLeft = pad + (index % columns) * (width + gap - contentWidth / columns);
      return (
        <View style={{ flexGrow: 1, width, marginLeft, paddingBottom: rowGap }}>
          {renderItem({ item, index, width })}
        </View>
      );
    },
    [renderItem, columns, gap, rowGap, pad, width, contentWidth],
  );
  const padding = useMemo(() => ({ paddingTop: top, paddingBottom: bottom }), [top, bottom]);

  return (
    <View
      onLayout={({ nativeEvent }) => {
        notify();
        setMeasuredWidth((last) => nativeEvent.layout.width || last);
      }}
      style={[styles.screen, { marginBottom: keyboardInset }]}
    >
      <ViewportProvider viewport={viewport}>
        <RecycledList
          {...list}
          drawDistance={drawsAhead ? DRAW_DISTANCE : 0}
          CellRendererComponent={columns === 1 ? RowCell : ListCell}
          ref={scroller}
          // Otherwise a cell that only changed place is not re-rendered, and keeps the nudge of its old
          // column.
          extraData={list.data}
          renderItem={renderCell}
          maintainVisibleContentPosition={{ disabled: !keptPlace.hasOldHeights }}
          numColumns={columns}
          overrideProps={initialNumToRender ? { initialDrawBatchSize: initialNumToRender } : undefined}
          ListHeaderComponent={header}
          ListFooterComponent={footer}
          ListEmptyComponent={empty}
          contentContainerStyle={padding}
          onScroll={onScroll}
          onMomentumScrollEnd={notify}
        />
      </ViewportProvider>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
});
