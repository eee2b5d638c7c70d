/*
 * Draws placeholders for content that is still loading. `Skeleton` is a single block, over which a
 * faint band of light sweeps if `useMotion` allows it; `ChannelCardSkeleton` arranges several
 * blocks in the shape of a card. The blocks are hidden from screen readers, so announcing the wait
 * is up to the caller.
 */
import { type DimensionValue, StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';
import { useScreenLayout } from '@/ui/layout/ScreenLayout';
import { useMotion } from '@/ui/motion/useMotion';
import { gradient } from '@/ui/surfaces/paint';
import { colors } from '@/ui/tokens/colors';
import { railCardWidth } from '@/ui/tokens/layout';
import { radius } from '@/ui/tokens/metrics';
import { duration } from '@/ui/tokens/motion';

type SkeletonProps = { width: DimensionValue; height: number; rounded?: number };

/**
 * The percentages refer to the band's own width, which equals the block's: it starts just outside
 * the left edge and ends just outside the right one. The block clips it there, so the restart
 * isn't seen.
 */
const SWEEP = {
  animationName: css.keyframes({
    from: { transform: [{ translateX: '-100%' }] },
    to: { transform: [{ translateX: '100%' }] },
  }),
  animationDuration: duration.shimmer,
  animationTimingFunction: 'linear',
  animationIterationCount: 'infinite',
} as const;

export function Skeleton({ width, height, rounded = radius.md }: SkeletonProps) {
  const { shimmer } = useMotion();
  return (
    <View testID="skeleton" aria-hidden style={[styles.block, { width, height, borderRadius: rounded }]}>
      {shimmer && (
        <Animated.View style={[StyleSheet.absoluteFill, SWEEP]}>
          <View style={styles.band} />
        </Animated.View>
      )}
    </View>
  );
}

/**
 * A given `width` wins over the card's own in both layouts.
 */
export function ChannelCardSkeleton({ width }: { width?: number }) {
  const layout = useScreenLayout();
  const { compact } = layout;
  // A compact card gets a fixed width worked out from the screen's; otherwise it fills its parent.
  const ownWidth = compact ? railCardWidth('channel', layout.width, true) : '100%';

  // `compactCard` must follow `card` to override its height, gap and padding. The height is fixed
  // and has room to spare: when compact, padding 24, border 2, head 34, bars 15 and 4 and two gaps
  // of 10 take 99 of the 120.
  return (
    <View style={[styles.card, compact && styles.compactCard, { width: width ?? ownWidth }]}>
      <View style={styles.head}>
        <Skeleton width={compact ? 44 : 52} height={compact ? 34 : 40} rounded={radius.logo} />
        <View style={styles.names}>
          <Skeleton width="70%" height={12} rounded={6} />
          <Skeleton width="45%" height={10} rounded={6} />
        </View>
      </View>
      <Skeleton width="90%" height={15} rounded={6} />
      <Skeleton width="100%" height={4} rounded={4} />
    </View>
  );
}

const styles = StyleSheet.create({
  block: { overflow: 'hidden', backgroundColor: colors.raised },
  band: {
    flex: 1,
    ...gradient(
      'linear-gradient(90deg, rgba(241, 244, 246, 0) 0%, rgba(241, 244, 246, 0.07) 50%, rgba(241, 244, 246, 0) 100%)',
    ),
  },
  card: {
    gap: 12,
    height: 166,
    padding: 14,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  compactCard: { gap: 10, height: 120, padding: 12 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  names: { flex: 1, gap: 6 },
});
