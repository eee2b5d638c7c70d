import { StyleSheet, View } from 'react-native';
import { chunk } from '@/core/base';
import type { Poster } from '@/core/vod';
import { useScreenLayout } from '@/ui';
import { PosterCard } from './PosterCard';
import { POSTER_GRID_GAP } from './poster-sizes';

export type PosterRowData = { kind: 'posters'; key: string; items: readonly Poster[] };

/** A grid cut into rows, for a list that also holds headings or rails. `name` tells its grids apart. */
export function posterRows(name: string, items: readonly Poster[], columns: number): PosterRowData[] {
  return chunk(items, columns).map((row, index) => ({
    kind: 'posters',
    key: `${name}:${index}`,
    items: row,
  }));
}

/** What a row of a list holds, which tells where a title went when the grid is cut anew. */
export function namesInRow(row: PosterRowData | { kind: string; key: string }): readonly string[] {
  return 'items' in row && row.kind === 'posters' ? row.items.map(({ id }) => id) : [row.key];
}

type PosterRowProps = { items: readonly Poster[]; columns: number; width: number };

/** `width` is that of the whole list, its margins included. */
export function PosterRow({ items, columns, width }: PosterRowProps) {
  const { pad } = useScreenLayout();
  const cell = (width - 2 * pad - POSTER_GRID_GAP * (columns - 1)) / columns;
  return (
    <View style={[styles.row, { paddingHorizontal: pad }]}>
      {items.map((item, column) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a recycled row reuses its cards for other titles
        <PosterCard key={column} item={item} width={cell} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: POSTER_GRID_GAP, paddingBottom: POSTER_GRID_GAP },
});
