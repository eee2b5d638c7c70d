/*
 * Covers the screen with a pulsing mark while `visible` holds, then fades it out. `Splash` decides
 * whether the layer is mounted, and `SplashLayer` moves one shared value from 0 to 1, from which
 * both the fade and the slight growth are read.
 */
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { colors, curve, duration, timeTo, useMotion, usePresence } from '@/ui';
import { SplashMark } from './SplashMark';

const ABOVE_EVERYTHING = 100;
const EXIT_GROWTH = 0.06;

export function Splash({ visible }: { visible: boolean }) {
  // Mounting follows `isPresent` rather than `visible`, so that the layer is still there to play
  // its exit.
  const isPresent = usePresence(visible, duration.reveal);
  return isPresent ? <SplashLayer visible={visible} /> : null;
}

function SplashLayer({ visible }: { visible: boolean }) {
  const { reduced } = useMotion();
  const exit = useSharedValue(0);
  // With reduced motion the scale stays at 1 and the fade alone remains.
  const growth = reduced ? 0 : EXIT_GROWTH;

  useEffect(() => {
    exit.set(visible ? 0 : timeTo(1, duration.reveal, curve.exit));
  }, [visible, exit]);

  const faded = useAnimatedStyle(() => ({ opacity: 1 - exit.get() }));
  // Halfway through the exit, the scale is 1 + 0.06 × 0.5 = 1.03.
  const grown = useAnimatedStyle(() => ({ transform: [{ scale: 1 + growth * exit.get() }] }));

  return (
    <Animated.View
      accessible
      role="progressbar"
      aria-label="Chargement d’Ivro"
      style={[styles.layer, !visible && styles.leaving, faded]}
    >
      <Animated.View style={grown}>
        <SplashMark isPulsing={visible && !reduced} />
      </Animated.View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  layer: {
    ...StyleSheet.absoluteFill,
    zIndex: ABOVE_EVERYTHING,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.bg,
  },
  leaving: { pointerEvents: 'none' },
});
