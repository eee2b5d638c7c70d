/*
 * Shows live television as rails by category, a grid of one category, or the guide, in a single
 * list under one header. `useLive` holds the mode, the category and the languages, from which
 * `content` picks the cells and layout. `renderCell` then tells rails from channels. The time slot
 * derived from `now` is shared by the rails, the grid and the section on air, so they all ask
 * about the same moment.
 */
import { ActivityIndicator, StyleSheet } from 'react-native';
import { categoryNote } from '@/core/catalogue';
import type { DecoratedChannel } from '@/core/library';
import { ChannelCard, ChannelRail, onAirSlot, openChannelSheet } from '@/features/channels';
import { useApp, useNow } from '@/state';
import { colors, GridScreen, type GridScreenProps, SeeMore, space, useGridColumns } from '@/ui';
import { Guide } from './guide/Guide';
import { LiveHead } from './LiveHead';
import { CardSkeletons, EmptyGrid, EmptyRails } from './LiveStates';
import { OnAirSection } from './OnAirSection';
import {
  type CategoryRail,
  LIVE_RAIL_LIMIT,
  useCategoryRails,
  useChannelGrid,
  useTopRailsFirst,
} from './useDiscover';
import { useLive } from './useLive';

const LIVE_COMPACT_COLUMNS = 2;
const MIN_CARD_WIDTH = 250;
const CARD_GAP = 12;
/**
 * The next page is asked for when the end is less than 0.6 of the visible height away.
 */
const NEXT_PAGE_WITHIN_SCREENS = 0.6;

type Cell = CategoryRail | DecoratedChannel;
type Content = Pick<GridScreenProps<Cell>, 'data' | 'columns' | 'gap' | 'flush' | 'empty' | 'footer'>;

/**
 * One full-width column without cells, the base for the guide, the skeletons and the rails.
 */
const NO_CELLS: Content = { data: [], columns: 1, gap: 0, flush: true };

/** Rails, grid and guide share one list, so that its head stays as it is when a chip is tapped. */
export function Live() {
  const { playChannel } = useApp();
  const live = useLive();
  const { category, languages, mode, header, showsRails } = live;
  const now = useNow();
  const slot = onAirSlot(now);
  const columns = useGridColumns(MIN_CARD_WIDTH, CARD_GAP, LIVE_COMPACT_COLUMNS);
  // 'all' has no grid of its own.
  const showsGrid = mode === 'discover' && category !== 'all';
  // This hook and the one for the grid run in each mode, as React needs the same hooks on every
  // render. They get null for content that isn't to be shown.
  const rails = useCategoryRails((showsRails && header.data) || null, slot);
  const drawnRails = useTopRailsFirst(rails.data ?? []);
  const grid = useChannelGrid(showsGrid ? category : null, languages, slot);

  const content = (): Content => {
    // The guide is drawn as the list's empty state: with no cells, it takes the place of the
    // content under the same header.
    if (mode === 'guide')
      return { ...NO_CELLS, empty: <Guide filter={category} languages={languages} now={now} /> };
    if (showsGrid) {
      // The spinner is only for further pages. While the first one loads there are no items yet,
      // and `EmptyGrid` has the space.
      const isExtending = grid.loading && grid.items.length > 0;
      return {
        data: grid.items,
        columns,
        gap: CARD_GAP,
        empty: <EmptyGrid grid={grid} category={category} hasLanguages={languages.length > 0} />,
        footer: isExtending ? <ActivityIndicator color={colors.muted} style={styles.spinner} /> : undefined,
      };
    }
    // Neither the guide, the grid nor the rails can be shown yet, so placeholders fill the space.
    if (!showsRails) return { ...NO_CELLS, empty: <CardSkeletons /> };
    return { ...NO_CELLS, data: drawnRails, empty: <EmptyRails header={header} rails={rails} /> };
  };

  // A rail offers to see more only once it holds `LIVE_RAIL_LIMIT` channels, and that link chooses
  // its category. A card in the grid plays with the channels loaded so far as its list.
  const renderCell = ({ item }: { item: Cell }) =>
    isRail(item) ? (
      // The key keeps a recycled row from inheriting how far another rail was scrolled.
      <ChannelRail
        key={item.id}
        title={item.title}
        why={categoryNote(item.id) ?? undefined}
        channels={item.channels}
        more={
          item.channels.length >= LIVE_RAIL_LIMIT && <SeeMore onPress={() => live.chooseCategory(item.id)} />
        }
      />
    ) : (
      <ChannelCard
        channel={item}
        now={now}
        onPress={() => playChannel(item, grid.items)}
        onLongPress={() => openChannelSheet(item.id)}
      />
    );

  return (
    <GridScreen
      testID="live"
      {...content()}
      keyExtractor={({ id }) => id}
      getItemType={(cell) => (isRail(cell) ? 'rail' : 'card')}
      renderItem={renderCell}
      onEndReached={grid.loadMore}
      onEndReachedThreshold={NEXT_PAGE_WITHIN_SCREENS}
      header={
        <>
          <LiveHead live={live} />
          {showsRails && <OnAirSection languages={languages} slot={slot} onSettled={live.releaseHeader} />}
        </>
      }
    />
  );
}

/**
 * Tells the two kinds of cell apart by a field that only rails have. A channel that gained a
 * `channels` field would be drawn as a rail.
 */
function isRail(cell: Cell): cell is CategoryRail {
  return 'channels' in cell;
}

const styles = StyleSheet.create({
  spinner: { padding: space.s4 },
});
