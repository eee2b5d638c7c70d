/*
 * Paints the ambient colours as a wash over the whole backdrop and fades a new wash in when they
 * change. A changed key moves the top wash underneath and lays the new one over it, so the old
 * colours show through until the fade ends. At most two washes are kept, with a darkening gradient
 * above them.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { AMBIENT_FADE_MS, ambientKey, ambientLayers } from '@/ui/color/ambient';
import { curve, timeTo } from '@/ui/motion/curves';
import { useMotion } from '@/ui/motion/useMotion';
import { colors } from '@/ui/tokens/colors';
import { useAmbientColours } from './AmbientProvider';
import { gradient } from './paint';

/** `turn` keeps a colour that comes back from reusing the layer it had, whose fade is over. */
type Wash = { turn: number; key: string; css: string; fades: boolean };

export function AmbientBackdrop() {
  const colours = useAmbientColours();
  const { reduced } = useMotion();
  const key = ambientKey(colours);
  // The first wash has nothing to fade from, so it starts opaque.
  const [{ under, top }, setWashes] = useState<{ under?: Wash; top: Wash }>(() => ({
    top: { turn: 0, key, css: ambientLayers(colours), fades: false },
  }));
  // Setting state during the render makes React render again before it commits. The new top
  // carries the current key, so the condition is false the next time and the loop ends.
  if (top.key !== key) {
    // The old top keeps its `turn`, and with it its mounted layer and any fade in progress.
    // Colours A, B, A get turns 0, 1, 2, so the second A fades in on a fresh layer.
    setWashes({ under: top, top: { turn: top.turn + 1, key, css: ambientLayers(colours), fades: !reduced } });
  }

  return (
    <View style={styles.backdrop}>
      {(under ? [under, top] : [top]).map(({ turn, css, fades }) => (
        <WashLayer key={turn} css={css} fades={fades} />
      ))}
      <View style={styles.dusk} />
    </View>
  );
}

function WashLayer({ css, fades }: { css: string; fades: boolean }) {
  // Only the value at mount counts here; after that the effect moves the opacity.
  const opacity = useSharedValue(fades ? 0 : 1);
  useEffect(() => {
    if (fades) opacity.set(timeTo(1, AMBIENT_FADE_MS, curve.standard));
  }, [fades, opacity]);
  const faded = useAnimatedStyle(() => ({ opacity: opacity.get() }));
  return <Animated.View style={[StyleSheet.absoluteFill, gradient(css), faded]} />;
}

const styles = StyleSheet.create({
  backdrop: { ...StyleSheet.absoluteFill, backgroundColor: colors.bg, pointerEvents: 'none' },
  dusk: {
    ...StyleSheet.absoluteFill,
    ...gradient(
      'linear-gradient(to bottom, rgba(7, 11, 15, 0) 0%, rgba(7, 11, 15, 0.35) 55%, rgba(7, 11, 15, 0.7) 100%)',
    ),
  },
});
