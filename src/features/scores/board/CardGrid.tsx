/*
 * Lays out its children in wrapping rows of equally wide cells. The width is rounded down, so that
 * a fraction of a pixel can't push the last cell of a row onto the next one.
 */
import { Children, isValidElement, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { rhythm, useContentWidth, useGridColumns, useScreenLayout } from '@/ui';

const MIN_CELL_WIDTH = 320;
const MAX_CELL_WIDTH = 560;

/** Cells of one width, in as many columns as the page has room for. */
export function CardGrid({ children }: { children: ReactNode }) {
  const { pad } = useScreenLayout();
  const columns = useGridColumns(MIN_CELL_WIDTH, rhythm.railGap);
  // With a content width of 1000, a pad of 20, a gap of 16 and two columns, the room is 944 and a
  // cell 472.
  const room = useContentWidth() - 2 * pad - (columns - 1) * rhythm.railGap;
  const width = Math.min(MAX_CELL_WIDTH, Math.floor(room / columns));

  return (
    <View style={[styles.grid, { paddingLeft: pad }]}>
      {Children.toArray(children)
        .filter(isValidElement)
        .map((cell) => (
          <View key={cell.key} style={{ width }}>
            {cell}
          </View>
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: rhythm.railGap },
});
