import { type ComponentProps, useLayoutEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

export type ListCellProps = ComponentProps<typeof View> & { index: number };

/**
 * The browser reports a layout a moment late, to the handler that the cell had at the time. The cell may
 * have moved since, and the list throws when it hears of an index that it no longer has.
 */
export function ListCell({ onLayout, index: _, ...view }: ListCellProps) {
  const latest = useRef(onLayout);
  useLayoutEffect(() => {
    latest.current = onLayout;
  }, [onLayout]);
  return <View {...view} onLayout={(event) => latest.current?.(event)} />;
}

/** A cell with a row to itself. A list that was a grid would still stretch it to its old neighbours' height. */
export function RowCell({ style, ...cell }: ListCellProps) {
  return <ListCell {...cell} style={[style, styles.ownHeight]} />;
}

const styles = StyleSheet.create({
  ownHeight: { minHeight: 0 },
});
