import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { chunk } from '@/core/base';
import { radius, Skeleton, space, T, useContentWidth, useScreenLayout } from '@/ui';

/** One row of a `CardList`. Rows of one type share their views, and only those near the screen are rendered. */
export type ListRow = {
  key: string;
  type: string;
  /** The keys of its cards, which tell where one went when the phone is turned. */
  cards?: readonly string[];
  render(): ReactNode;
};

export type CardGrid = { columns: number; maxWidth: number };

export const CARD_GAP = 14;

const PLACEHOLDERS = ['1', '2', '3', '4'];

/** As many cards of width `basis` as fit in a row; they grow to fill it, up to `maxWidth`. */
export function useCardGrid(basis: number, maxWidth: number): CardGrid {
  const width = useContentWidth() - 2 * useScreenLayout().pad;
  return { columns: Math.max(1, Math.floor((width + CARD_GAP) / (basis + CARD_GAP))), maxWidth };
}

type Cards<Item> = {
  type: string;
  items: readonly Item[];
  keyOf(item: Item): string;
  /** The keys of all that a cell shows, where it holds several things. */
  keysOf?(item: Item): string[];
  render(item: Item): ReactNode;
};

export function cardRows<Item>(
  grid: CardGrid,
  { type, items, keyOf, keysOf = (item) => [keyOf(item)], render }: Cards<Item>,
): ListRow[] {
  return chunk(items, grid.columns).map((cells) => ({
    key: `${type}:${cells.map(keyOf).join()}`,
    type,
    cards: cells.flatMap(keysOf),
    render: () => (
      <View style={styles.cards}>
        {Array.from({ length: grid.columns }, (_, column) => {
          const item = cells[column];
          return (
            // An empty cell keeps the last card as wide as those above it.
            // biome-ignore lint/suspicious/noArrayIndexKey: a recycled row keeps its cells for other items
            <View key={column} style={[styles.cell, { maxWidth: grid.maxWidth }]}>
              {item !== undefined && render(item)}
            </View>
          );
        })}
      </View>
    ),
  }));
}

export function placeholderRows(grid: CardGrid, height: number): ListRow[] {
  return cardRows(grid, {
    type: `placeholder-${height}`,
    items: PLACEHOLDERS,
    keyOf: (key) => key,
    render: () => <Skeleton width="100%" height={height} rounded={radius.lg} />,
  });
}

export function blockRow(key: string, block: ReactNode): ListRow {
  return { key, type: key, render: () => block };
}

/** A heading over its rows, or nothing without rows. */
export function groupRows(title: string, rows: readonly ListRow[], line?: string): ListRow[] {
  if (rows.length === 0) return [];
  const render = () => (
    <View style={styles.heading}>
      <T role="heading" variant="sectionTitle">
        {title}
      </T>
      {line ? (
        <T variant="meta" muted>
          {line}
        </T>
      ) : null}
    </View>
  );
  return [{ key: `heading:${title}`, type: 'heading', render }, ...rows];
}

export function noteRow(text: string): ListRow {
  return { key: `note:${text}`, type: 'note', render: () => <Note text={text} /> };
}

/** Small print. */
export function Note({ text }: { text: string }) {
  return (
    <T variant="smallMeta" muted style={styles.note}>
      {text}
    </T>
  );
}

const styles = StyleSheet.create({
  cards: { flexDirection: 'row', gap: CARD_GAP, paddingBottom: CARD_GAP },
  cell: { flex: 1 },
  heading: { gap: 2, paddingTop: space.s2, paddingBottom: space.s3 },
  note: { maxWidth: 720, paddingTop: space.s2, lineHeight: 18 },
});
