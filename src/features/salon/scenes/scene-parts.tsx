import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { css, cubicBezier } from 'react-native-reanimated';
import { type SalonSizes, ZOOM_SCALE } from '@/features/salon/salon-sizes';
import type { Scene } from '@/features/salon/useSalonScenes';
import {
  gradient,
  type HeroPalette,
  KenBurnsImage,
  space,
  useMotion,
  useSafeInsets,
  useScreenLayout,
} from '@/ui';

export type SceneProps<Kind extends Scene['kind']> = {
  scene: Extract<Scene, { kind: Kind }>;
  now: number;
  sizes: SalonSizes;
};

const BREATH_SCALE = 0.035;
const BREATH = {
  animationName: css.keyframes({
    from: { transform: [{ scale: 1 }] },
    to: { transform: [{ scale: 1 + BREATH_SCALE }] },
  }),
  animationDuration: 6000,
  animationTimingFunction: cubicBezier(0.45, 0, 0.55, 1),
  animationDirection: 'alternate',
  animationIterationCount: 'infinite',
} as const;

const SCRIM =
  'linear-gradient(180deg, rgba(0, 0, 0, 0.15) 0%, rgba(0, 0, 0, 0.25) 40%, rgba(0, 0, 0, 0.86) 100%)';
const CLOCK_ROOM = 64;
const DOTS_ROOM = 28;

export function Backdrop({ palette }: { palette: HeroPalette }) {
  return <View style={[styles.fill, { backgroundColor: palette.surface }, gradient(palette.wash)]} />;
}

/** The palette stays under the picture, for while it loads and in case it never does. */
export function PictureBackdrop({
  palette,
  uri,
  seed,
}: {
  palette: HeroPalette;
  uri?: string;
  seed: string;
}) {
  return (
    <>
      <Backdrop palette={palette} />
      {uri ? <KenBurnsImage uri={uri} seed={seed} /> : null}
      <View style={[styles.fill, gradient(SCRIM)]} />
    </>
  );
}

function Breathe({ children }: { children: ReactNode }) {
  const { kenBurns } = useMotion();
  return <Animated.View style={kenBurns ? BREATH : undefined}>{children}</Animated.View>;
}

/** The part of the window that stays clear of the clock, the dots and a camera, even when fully zoomed in. */
export function SceneRoom({ pad, children }: { pad: number; children: ReactNode }) {
  return <View style={[styles.fill, useSceneMargins(pad)]}>{children}</View>;
}

/** The height that a picture of a `Feature` may have: it breathes. */
export function useFeatureHeight(pad: number): number {
  const { height } = useScreenLayout();
  const { paddingTop, paddingBottom } = useSceneMargins(pad);
  return (height - paddingTop - paddingBottom) / (1 + BREATH_SCALE);
}

function useSceneMargins(pad: number) {
  const safe = useSafeInsets();
  const { height } = useScreenLayout();
  const zoomedOut = (height * (ZOOM_SCALE - 1)) / 2;
  return {
    paddingTop: safe.top + CLOCK_ROOM,
    paddingBottom: safe.bottom + pad + DOTS_ROOM + zoomedOut,
    paddingHorizontal: Math.max(safe.left, safe.right) + pad,
  };
}

/** A picture and its words: side by side in a wide window, stacked in an upright one. */
export function Feature({
  picture,
  sizes,
  children,
}: {
  picture: ReactNode;
  sizes: SalonSizes;
  children: ReactNode;
}) {
  return (
    <View style={[styles.feature, sizes.wide && styles.row, { gap: sizes.pad }]}>
      {picture ? <Breathe>{picture}</Breathe> : null}
      <View style={[styles.words, sizes.wide ? styles.beside : styles.below]}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  feature: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  row: { flexDirection: 'row' },
  words: { gap: space.s2 },
  beside: { flex: 1 },
  below: { alignSelf: 'stretch', marginTop: space.s2 },
});
