import { Image, type ImageProps } from 'expo-image';
import { type ReactNode, useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  cancelAnimation,
  interpolate,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withSequence,
} from 'react-native-reanimated';
import { useInViewport, type ViewHandle } from '@/ui/layout/ViewportProvider';
import { curve, PLANNED, timeTo } from '@/ui/motion/curves';
import { kenBurnsPath, remainingLeg } from '@/ui/motion/ken-burns';
import { useMotion } from '@/ui/motion/useMotion';
import { duration } from '@/ui/tokens/motion';

type KenBurnsImageProps = { uri: string; seed: string; paused?: boolean; style?: ImageProps['style'] };

const FOR_EVER = -1;

/** A cover picture that slowly zooms and drifts while it is on screen. */
export function KenBurnsImage({ uri, seed, paused = false, style }: KenBurnsImageProps) {
  const box = useRef<ViewHandle>(null);
  const { inView, onLayout } = useInViewport(box);
  const { kenBurns } = useMotion();
  const picture = (
    <Image
      source={uri}
      contentFit="cover"
      accessibilityIgnoresInvertColors
      style={[StyleSheet.absoluteFill, style]}
    />
  );

  return (
    <View ref={box} aria-hidden onLayout={onLayout} style={styles.box}>
      {kenBurns ? (
        <Drift seed={seed} isRunning={inView && !paused}>
          {picture}
        </Drift>
      ) : (
        picture
      )}
    </View>
  );
}

function Drift({ seed, isRunning, children }: { seed: string; isRunning: boolean; children: ReactNode }) {
  const progress = useSharedValue(0);
  const lastSeed = useRef(seed);
  const { fromScale, toScale, fromX, toX, fromY, toY } = kenBurnsPath(seed);

  useEffect(() => {
    const isNewSeed = lastSeed.current !== seed;
    lastSeed.current = seed;
    if (isNewSeed) progress.set(0);
    if (!isRunning) return;
    progress.set(driftFrom(isNewSeed ? 0 : progress.get()));
    return () => cancelAnimation(progress);
  }, [seed, isRunning, progress]);

  const drifting = useAnimatedStyle(() => {
    const between = (from: number, to: number) => interpolate(progress.get(), [0, 1], [from, to]);
    return {
      transform: [
        { translateX: `${between(fromX, toX) * 100}%` as const },
        { translateY: `${between(fromY, toY) * 100}%` as const },
        { scale: between(fromScale, toScale) },
      ],
    };
  });

  return <Animated.View style={[StyleSheet.absoluteFill, drifting]}>{children}</Animated.View>;
}

function driftFrom(progress: number): number {
  const leg = (target: number, legMs: number = duration.kenBurns) => timeTo(target, legMs, curve.drift);
  const backAndForth = withRepeat(withSequence(PLANNED, leg(0), leg(1)), FOR_EVER, false, undefined, PLANNED);
  return withSequence(PLANNED, leg(1, remainingLeg(progress, duration.kenBurns)), backAndForth);
}

const styles = StyleSheet.create({
  box: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
});
