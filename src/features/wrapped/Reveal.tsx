/*
 * Drives the opacity and the vertical offset of its children from one shared value, 0 when hidden
 * and 1 when shown.
 */
import { type ReactNode, useEffect } from 'react';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { curve, duration, timeTo } from '@/ui';

const TRAVEL = 28;

type RevealProps = { active: boolean; reduced: boolean; children: ReactNode };

/** Fades and rises into place when its card comes into view. */
export function Reveal({ active, reduced, children }: RevealProps) {
  const shown = useSharedValue(active ? 1 : 0);

  useEffect(() => {
    // Leaving resets to 0 without animation, so the entrance plays afresh when the card comes
    // back.
    shown.set(active ? timeTo(1, reduced ? duration.fast : duration.reveal, curve.enter) : 0);
  }, [active, reduced, shown]);

  // At 0.25 the content sits 21 points low (0.75 × 28). Reduced motion keeps the fade but drops
  // the travel.
  const rising = useAnimatedStyle(() => ({
    opacity: shown.get(),
    transform: [{ translateY: reduced ? 0 : (1 - shown.get()) * TRAVEL }],
  }));

  return (
    <Animated.View aria-hidden={!active} style={rising}>
      {children}
    </Animated.View>
  );
}
