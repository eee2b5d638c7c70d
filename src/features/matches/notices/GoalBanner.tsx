/*
 * Slides the current banner in from above, over the other content, and out again when it ends. The
 * hook supplies the banner and its actions; presence and the last known banner keep the card
 * mounted and filled during the exit, when the current one is already null. The measured height is
 * reported so that toasts can sit below the card.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import {
  curve,
  duration,
  EXIT_PRESENCE_MS,
  haptic,
  space,
  spring,
  springTo,
  timeTo,
  useLastKnown,
  useLiveRegion,
  useMotion,
  usePresence,
  useSafeInsets,
  useToastsUnder,
  z,
} from '@/ui';
import { BannerCard } from './BannerCard';
import { useGoalBanner } from './useGoalBanner';

const DROP = 28;

export function GoalBanner() {
  const { banner, watch, dismiss } = useGoalBanner();
  const top = useSafeInsets().top + 10;
  const { sheet } = useMotion();
  const isVisible = banner !== null;
  const isPresent = usePresence(isVisible, EXIT_PRESENCE_MS);
  const shown = useSharedValue(0);
  const [height, setHeight] = useState(0);
  // `height` is 0 until the first layout, so toasts first clear the top offset and then the whole
  // card. Once the banner leaves, 0 gives the room back at once, without waiting for the exit.
  useToastsUnder(isVisible ? top + height : 0);

  const live = useLiveRegion(banner?.copy.title);

  // A leaving banner keeps its content.
  const last = useLastKnown(banner);

  useEffect(() => {
    if (banner?.event.kind === 'goal') haptic('success');
  }, [banner]);

  useEffect(() => {
    if (!isVisible) shown.set(timeTo(0, duration.fast, curve.exit));
    else
      shown.set(sheet === 'spring' ? springTo(1, spring.gentle) : timeTo(1, duration.fast, curve.standard));
  }, [isVisible, sheet, shown]);

  // From 28 above its place and transparent at 0, the card is 14 above and half opaque at 0.5. A
  // spring can overshoot 1: the position follows it, while the opacity is capped.
  const sliding = useAnimatedStyle(() => ({
    opacity: Math.min(1, shown.get()),
    transform: [{ translateY: -DROP * (1 - shown.get()) }],
  }));

  if (!isPresent || !last) return null;
  return (
    <View style={[styles.layer, { top }]}>
      <Animated.View
        role="alert"
        aria-live={live}
        onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
        style={[styles.frame, sliding]}
      >
        <BannerCard banner={last} onWatch={watch} onDismiss={dismiss} />
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: {
    position: 'absolute',
    left: space.s3,
    right: space.s3,
    alignItems: 'center',
    zIndex: z.toast,
    pointerEvents: 'box-none',
  },
  frame: { width: '100%', maxWidth: 440 },
});
