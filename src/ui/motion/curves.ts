import {
  cubicBezier,
  Easing,
  type EasingFunction,
  type EasingFunctionFactory,
  ReduceMotion,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { easing } from '@/ui/tokens/motion';

export const curve = {
  standard: Easing.bezier(...easing.standard),
  enter: Easing.bezier(...easing.enter),
  exit: Easing.bezier(...easing.exit),
  linear: Easing.linear,
  drift: Easing.inOut(Easing.quad),
};

/** The quadratic ease-out, for keyframe animations. */
export const RIPPLE_CURVE = cubicBezier(1 / 3, 2 / 3, 2 / 3, 1);

// Left to itself the engine skips every animation under reduced motion, fades included, and goes by
// the setting as it was when the app started. The motion plan decides instead.
export const PLANNED = ReduceMotion.Never;

export function timeTo(
  target: number,
  durationMs: number,
  along: EasingFunction | EasingFunctionFactory,
): number {
  'worklet';
  return withTiming(target, { duration: durationMs, easing: along, reduceMotion: PLANNED });
}

export function springTo(
  target: number,
  config: { damping: number; stiffness: number; mass: number },
): number {
  'worklet';
  return withSpring(target, { ...config, reduceMotion: PLANNED });
}
