import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { Icon } from '@/ui/icons/Icon';
import { useSafeInsets } from '@/ui/layout/useSafeInsets';
import { curve, springTo, timeTo } from '@/ui/motion/curves';
import { useMotion } from '@/ui/motion/useMotion';
import { Text } from '@/ui/text/Text';
import { colors } from '@/ui/tokens/colors';
import { radius, z } from '@/ui/tokens/metrics';
import { duration, spring } from '@/ui/tokens/motion';

export type ToastTone = 'ok' | 'error';

/** A hidden toast keeps its text, which is still visible during its exit animation. */
export type ShownToast = { message: string; tone: ToastTone; visible: boolean };

export function ToastPill({ message, tone, visible }: ShownToast) {
  const { top } = useSafeInsets();
  const { toastOffset } = useMotion();
  const shown = useSharedValue(0);

  useEffect(() => {
    shown.set(visible ? springTo(1, spring.gentle) : timeTo(0, duration.fast, curve.exit));
  }, [visible, shown]);

  const sliding = useAnimatedStyle(() => ({
    opacity: Math.min(1, shown.get()),
    transform: [{ translateY: -toastOffset * (1 - shown.get()) }],
  }));

  return (
    <View style={[styles.layer, { top: top + 16 }]}>
      <Animated.View
        role="alert"
        aria-live={tone === 'error' ? 'assertive' : 'polite'}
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
