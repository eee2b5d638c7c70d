import { StyleSheet, View } from 'react-native';
import { colors, radius, semantic } from '@/ui';

const HALO_WIDTH = 3;

/** A static live dot. The kit's `LiveDot` is the one that pulses. */
export function LiveDot({ size = 7 }: { size?: number }) {
  return (
    <View aria-hidden style={styles.halo}>
      <View style={[styles.dot, { width: size, height: size }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  halo: { padding: HALO_WIDTH, borderRadius: radius.pill, backgroundColor: colors.liveHalo },
  dot: { borderRadius: radius.pill, backgroundColor: semantic.live },
});
