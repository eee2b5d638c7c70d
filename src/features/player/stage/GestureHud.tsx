/*
 * Shows the gesture readout over the stage, as a pill with one text or as a bubble with a time and
 * its difference. The readout is a store outside React that this component subscribes to. A null
 * snapshot takes the opacity to 0 instead of unmounting the view, and the layer lets touches
 * through, so the gesture below goes on undisturbed.
 */
import { useEffect, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { stageStyles } from '@/features/player/stage-look';
import { curve, radius, stage, Text, tabular, timeTo, useLastKnown } from '@/ui';
import type { GestureReadout } from './gesture-readout';

const HUD_FADE_MS = 160;

type GestureHudProps = { readout: GestureReadout; top: number; reducedMotion: boolean };

export function GestureHud({ readout, top, reducedMotion }: GestureHudProps) {
  // Both functions are passed detached, so they must not rely on being called as methods.
  // getSnapshot must return the same value until the readout changes, or React would keep
  // rendering.
  const hud = useSyncExternalStore(readout.subscribe, readout.getSnapshot);
  // The last text stays while the readout fades out.
  const last = useLastKnown(hud);

  // Taken from hud and not from last, which still holds a value once the readout is gone.
  const isShown = hud !== null;
  const opacity = useSharedValue(0);
  useEffect(() => {
    opacity.set(timeTo(isShown ? 1 : 0, reducedMotion ? 0 : HUD_FADE_MS, curve.standard));
  }, [isShown, reducedMotion, opacity]);
  // Reads the shared value inside the animated style, so the fade needs no React render per frame.
  const fading = useAnimatedStyle(() => ({ opacity: opacity.get() }));

  // Nothing is drawn before the first readout. This return must stay below the hooks, which have
  // to run in the same order at each render.
  if (!last) return null;
  return (
    <View aria-live="polite" aria-hidden={!isShown} style={styles.layer}>
      {last.kind === 'pill' ? (
        <Animated.View style={[stageStyles.card, styles.pill, { top }, fading]}>
          <Text style={styles.pillText}>{last.text}</Text>
        </Animated.View>
      ) : (
        <Animated.View style={[stageStyles.card, styles.bubble, fading]}>
          <Text style={[stageStyles.figure, styles.time]}>{last.time}</Text>
          <Text style={[stageStyles.figure, styles.delta]}>{last.delta}</Text>
        </Animated.View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  layer: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  pill: {
    position: 'absolute',
    justifyContent: 'center',
    height: 36,
    paddingHorizontal: 16,
    borderRadius: radius.pill,
  },
  pillText: { ...tabular, fontSize: 14, fontWeight: '600', color: stage.fg },
  bubble: {
    alignItems: 'center',
    gap: 2,
    paddingVertical: 14,
    paddingHorizontal: 24,
    borderRadius: radius.lg,
  },
  time: { fontSize: 30, fontWeight: '700' },
  delta: { fontSize: 14, opacity: 0.7 },
});
