/*
 * Draws a small dot and, unless motion is reduced, a copy beneath it that grows and fades in a
 * loop. Both are hidden from screen readers.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';
import { RIPPLE_CURVE } from '@/ui/motion/curves';

/**
 * The copy grows from 8 to 8 × 2.6 = 20.8 wide, beyond its box. It ends fully transparent, so the
 * jump back to the start isn't seen.
 */
const PULSE = {
  animationName: css.keyframes({
    from: { opacity: 0.55, transform: [{ scale: 1 }] },
    to: { opacity: 0, transform: [{ scale: 2.6 }] },
  }),
  animationDuration: 1100,
  animationTimingFunction: RIPPLE_CURVE,
  animationIterationCount: 'infinite',
} as const;

export function LiveDot({ color, reducedMotion }: { color: string; reducedMotion: boolean }) {
  const dot = [styles.dot, { backgroundColor: color }];
  return (
    <View aria-hidden style={styles.box}>
      {!reducedMotion && <Animated.View style={[dot, PULSE]} />}
      <View style={dot} />
    </View>
  );
}

const styles = StyleSheet.create({
  box: { width: 8, height: 8 },
  dot: { ...StyleSheet.absoluteFill, borderRadius: 4 },
});
