/*
 * Fades and swells the wave emblem in at the top of the window, and out again. `visible` drives
 * one shared value between 0 and 1, from which opacity and scale both follow.
 */
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { curve, IvroWave, space, timeTo, usePresence, useSafeInsets } from '@/ui';

const FADE_MS = 280;
/**
 * Longer than the fade, so the emblem is not removed before it has faded out.
 */
const PRESENCE_MS = 320;
const EMBLEM_SIZE = 150;
const HIDDEN_SCALE = 0.85;

export function WaveOverlay({ visible }: { visible: boolean }) {
  const { top } = useSafeInsets();
  const isPresent = usePresence(visible, PRESENCE_MS);
  const shown = useSharedValue(0);

  useEffect(() => shown.set(timeTo(visible ? 1 : 0, FADE_MS, curve.standard)), [visible, shown]);

  // Halfway through, the scale is 0.85 + 0.15 × 0.5 = 0.925.
  const swelling = useAnimatedStyle(() => ({
    opacity: shown.get(),
    transform: [{ scale: HIDDEN_SCALE + (1 - HIDDEN_SCALE) * shown.get() }],
  }));

  if (!isPresent) return null;
  return (
    <Animated.View aria-hidden testID="reward-wave" style={[styles.row, { top: top + space.s1 }, swelling]}>
      <IvroWave size={EMBLEM_SIZE} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  row: { position: 'absolute', left: 0, right: 0, alignItems: 'center', pointerEvents: 'none' },
});
