import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useScreenLayout } from '@/ui';

const MAX_WIDTH = 760;

type ColumnProps = {
  /** What it holds reaches its sides, and keeps its own margins. */
  flush?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** Stays narrow enough to read, in the middle of a wide screen. */
export function Column({ flush = false, style, children }: ColumnProps) {
  const { pad } = useScreenLayout();
  return (
    <View
      style={[styles.column, { maxWidth: MAX_WIDTH + 2 * pad, paddingHorizontal: flush ? 0 : pad }, style]}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { width: '100%', alignSelf: 'center' },
});
