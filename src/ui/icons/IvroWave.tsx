/*
 * Draws the brand mark in a round core, with four rings that spread and fade without end. With
 * reduced motion, the rings stand still at staggered sizes. Both kinds take their scale from
 * `ringScale`, so they cover the same range.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';
import { RIPPLE_CURVE } from '@/ui/motion/curves';
import { useMotion } from '@/ui/motion/useMotion';
import { BrandMark } from './BrandMark';

const RINGS = [0, 1, 2, 3];
const RING_LIFE_MS = 3600;
/**
 * Fixed, while the mark inside follows `size`: 260 gives a mark of 68.
 */
const CORE_SIZE = 104;

/**
 * Built as the module loads, before the lines below have run: `ringScale` must stay a hoisted
 * function declaration, as a `const` would throw here.
 */
const SPREAD = css.keyframes({
  from: { opacity: 0.75, transform: [{ scale: ringScale(0) }] },
  to: { opacity: 0, transform: [{ scale: ringScale(1) }] },
});

export function IvroWave({ size = 260, color = '#9CC6FF' }: { size?: number; color?: string }) {
  const { reduced } = useMotion();
  const ring = [styles.ring, { borderRadius: size / 2, borderColor: color }];
  return (
    <View aria-hidden style={[styles.wave, { width: size, height: size }]}>
      {RINGS.map((index) =>
        reduced ? (
          <View key={index} style={[ring, stillRing(index)]} />
        ) : (
          <Animated.View key={index} style={[ring, spreadingRing(index)]} />
        ),
      )}
      <View style={styles.core}>
        <BrandMark size={Math.round(size * 0.26)} />
      </View>
    </View>
  );
}

/**
 * Runs from 0.25 to 1.2, so a ring ends a fifth larger than the wave's box.
 */
function ringScale(progress: number): number {
  return 0.25 + 0.95 * progress;
}

/**
 * Larger rings are fainter: index 0 has opacity 0.5 at scale 0.58, index 3 has 0.2 at about 1.1.
 */
function stillRing(index: number) {
  return { opacity: 0.5 - 0.1 * index, transform: [{ scale: ringScale(0.35 + 0.18 * index) }] };
}

/**
 * The rings start a quarter of a life apart, at 0, 900, 1800 and 2700 ms. The opacity of 0 hides a
 * ring until its delay is over.
 */
function spreadingRing(index: number) {
  return {
    opacity: 0,
    animationName: SPREAD,
    animationDuration: RING_LIFE_MS,
    animationDelay: (RING_LIFE_MS / RINGS.length) * index,
    animationTimingFunction: RIPPLE_CURVE,
    animationIterationCount: 'infinite',
  } as const;
}

const styles = StyleSheet.create({
  wave: { alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  ring: { ...StyleSheet.absoluteFill, borderWidth: 1.5 },
  core: {
    width: CORE_SIZE,
    height: CORE_SIZE,
    borderRadius: CORE_SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255, 255, 255, 0.06)',
    borderWidth: 1,
    borderColor: 'rgba(255, 255, 255, 0.16)',
    boxShadow: '0px 0px 60px rgba(89, 160, 249, 0.45)',
  },
});
