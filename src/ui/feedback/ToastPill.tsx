/*
 * Shows a short message in a pill that slides in from above and lets touches through. Two shared
 * values drive it: `shown` goes from 0 (hidden) to 1, and `lowered` follows the resting distance
 * from the top. Effects animate them when `visible` or `top` changes, and `sliding` joins them in
 * one style. The component has to stay mounted while hidden, or the exit would not play.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { Icon } from '@/ui/icons/Icon';
import { useSafeInsets } from '@/ui/layout/useSafeInsets';
import { curve, springTo, timeTo } from '@/ui/motion/curves';
import { useMotion } from '@/ui/motion/useMotion';
import { Text } from '@/ui/text/Text';
import { colors } from '@/ui/tokens/colors';
import { radius, space, z } from '@/ui/tokens/metrics';
import { duration, spring } from '@/ui/tokens/motion';
import { liveRegion } from './useLiveRegion';

export type ToastTone = 'ok' | 'error';

/** A hidden toast keeps its text, which is still visible during its exit animation. */
export type ShownToast = { message: string; tone: ToastTone; visible: boolean };

export function ToastPill({ message, tone, visible, bannerBottom }: ShownToast & { bannerBottom: number }) {
  const ownTop = useSafeInsets().top + 16;
  // The larger distance wins: with a safe inset of 44 the pill rests at 60, or lower if the
  // banner's bottom edge plus the gap reaches further.
  const top = Math.max(ownTop, bannerBottom + space.s2);
  const { toastOffset } = useMotion();
  // Starts hidden even if `visible` is already true, so a toast mounted with its message still
  // slides in.
  const shown = useSharedValue(0);
  // Starts at the resting place, so only a later change, such as a banner appearing, makes the
  // pill glide.
  const lowered = useSharedValue(top);

  useEffect(() => {
    shown.set(visible ? springTo(1, spring.gentle) : timeTo(0, duration.fast, curve.exit));
  }, [visible, shown]);
  useEffect(() => lowered.set(timeTo(top, duration.base, curve.standard)), [top, lowered]);

  // At 0 the pill sits `toastOffset` above its resting place, at 0.5 half of that. Should the
  // spring overshoot to 1.1, the pill goes a tenth of the offset too low for a moment, while the
  // opacity is held at 1.
  const sliding = useAnimatedStyle(() => ({
    opacity: Math.min(1, shown.get()),
    transform: [{ translateY: lowered.get() - toastOffset * (1 - shown.get()) }],
  }));

  // An error asks to interrupt the screen reader, while other messages wait their turn.
  return (
    <View style={styles.layer}>
      <Animated.View
        role="alert"
        aria-live={liveRegion(tone === 'error' ? 'assertive' : 'polite')}
        style={[styles.pill, sliding]}
      >
        <Icon name={tone === 'error' ? 'alert' : 'check'} size={16} color={colors.bg} />
        <Text style={styles.message}>{message}</Text>
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    alignItems: 'center',
    zIndex: z.toast,
    pointerEvents: 'none',
  },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    maxWidth: '92%',
    paddingVertical: 10,
    paddingHorizontal: 16,
    borderRadius: radius.pill,
    backgroundColor: colors.fg,
  },
  message: { flexShrink: 1, fontSize: 13.5, fontWeight: '600', color: colors.bg },
});
