/*
 * Wraps content in an animated view driven by one progress value from 0 to 1, which sets both the
 * opacity and the upward slide.
 */
import { type ReactNode, useEffect } from 'react';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { curve, timeTo, useReducedMotion } from '@/ui';

type FadeInProps = { durationMs: number; rise?: number; children: ReactNode };

/** Fades in once, when first shown. With reduced motion it appears at once. */
export function FadeIn({ durationMs, rise = 0, children }: FadeInProps) {
  const isReduced = useReducedMotion();
  // With reduced motion it starts at 1, so the content is not hidden before the effect runs.
  const progress = useSharedValue(isReduced ? 1 : 0);
  useEffect(
    () => progress.set(isReduced ? 1 : timeTo(1, durationMs, curve.enter)),
    [isReduced, durationMs, progress],
  );

  // With a rise of 10, the content sits 10 lower at progress 0, 5 lower at 0.5 and in place at 1.
  const style = useAnimatedStyle(() => ({
    opacity: progress.get(),
    transform: [{ translateY: rise * (1 - progress.get()) }],
  }));
  return <Animated.View style={style}>{children}</Animated.View>;
}
