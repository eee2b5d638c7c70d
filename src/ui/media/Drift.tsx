/*
 * Moves its children slowly back and forth along a path chosen by the seed. An effect runs one
 * shared progress between 0 and 1, and the animated style turns it into a shift and a scale, with
 * the size measured at layout.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet } from 'react-native';
import Animated, {
  cancelAnimation,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withSequence,
} from 'react-native-reanimated';
import { curve, PLANNED, timeTo } from '@/ui/motion/curves';
import { kenBurnsPath, kenBurnsPose, remainingLeg } from '@/ui/motion/ken-burns';
import { duration } from '@/ui/tokens/motion';
import type { DriftProps } from './Drift.types';

const FOR_EVER = -1;

export function Drift({ seed, isRunning, children }: DriftProps) {
  const progress = useSharedValue(0);
  const width = useSharedValue(0);
  const height = useSharedValue(0);
  const lastSeed = useRef(seed);
  const path = kenBurnsPath(seed);

  // The cleanup cancels the animation but leaves progress where it was, so a drift that runs again
  // goes on from there. A new seed puts it back to 0, even while stopped.
  useEffect(() => {
    const isNewSeed = lastSeed.current !== seed;
    lastSeed.current = seed;
    if (isNewSeed) progress.set(0);
    if (!isRunning) return;
    // Passes 0 itself for a new seed, as a value just set from the script may not be readable yet.
    progress.set(driftFrom(isNewSeed ? 0 : progress.get()));
    return () => cancelAnimation(progress);
  }, [seed, isRunning, progress]);

  const drifting = useAnimatedStyle(() => {
    // The path's shifts are shares of the view: an x of 0.02 on a width of 400 moves it by 8.
    const { x, y, scale } = kenBurnsPose(path, progress.get());
    return { transform: [{ translateX: x * width.get() }, { translateY: y * height.get() }, { scale }] };
  });

  return (
    <Animated.View
      onLayout={({ nativeEvent: { layout } }) => {
        width.set(layout.width);
        height.set(layout.height);
      }}
      style={[StyleSheet.absoluteFill, drifting]}
    >
      {children}
    </Animated.View>
  );
}

function driftFrom(progress: number): number {
  const leg = (target: number, legMs: number = duration.kenBurns) => timeTo(target, legMs, curve.drift);
  // The sequence already goes there and back, so the repeat doesn't reverse it.
  const backAndForth = withRepeat(withSequence(PLANNED, leg(0), leg(1)), FOR_EVER, false, undefined, PLANNED);
  return withSequence(PLANNED, leg(1, remainingLeg(progress, duration.kenBurns)), backAndForth);
}
