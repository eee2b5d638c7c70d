/*
 * Draws a still disc with two pairs of arcs around it, which can pulse. Each pair has its own
 * view, laid over the same square, so that it is animated on its own, and `Grid` gives the three
 * drawings the same 32-unit coordinates.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { css, cubicBezier } from 'react-native-reanimated';
import Svg, { Circle, Path } from 'react-native-svg';
import { colors, easing } from '@/ui';

const SIZE = 64;
const HALF_PULSE_MS = 550;
const DIMMED = 0.35;

/**
 * The outer pair starts 275 ms late, a quarter of the 1100 ms pulse, so the light seems to travel
 * outwards.
 */
const ARC_PAIRS = [
  { path: 'M10.2 9.8a8.8 8.8 0 0 0 0 12.4M21.8 9.8a8.8 8.8 0 0 1 0 12.4', delayMs: 0 },
  { path: 'M6 5.6a14.7 14.7 0 0 0 0 20.8M26 5.6a14.7 14.7 0 0 1 0 20.8', delayMs: 275 },
];

// Keyframes keep running while the boot keeps the script thread busy, in the browser too.
const PULSE = {
  opacity: DIMMED,
  animationName: css.keyframes({ from: { opacity: DIMMED }, '50%': { opacity: 1 }, to: { opacity: DIMMED } }),
  animationDuration: 2 * HALF_PULSE_MS,
  animationTimingFunction: cubicBezier(...easing.standard),
  animationIterationCount: 'infinite',
} as const;

/**
 * Without the pulse the arcs also lose its dimmed base opacity, and are drawn at full strength
 * like the disc.
 */
export function SplashMark({ isPulsing }: { isPulsing: boolean }) {
  return (
    <View style={styles.mark}>
      <Grid>
        <Circle cx={16} cy={16} r={3.2} fill={colors.fg} />
      </Grid>
      {ARC_PAIRS.map(({ path, delayMs }) => (
        <Animated.View
          key={path}
          style={[StyleSheet.absoluteFill, isPulsing && { ...PULSE, animationDelay: delayMs }]}
        >
          <Grid>
            <Path d={path} stroke={colors.fg} strokeWidth={2.2} strokeLinecap="round" />
          </Grid>
        </Animated.View>
      ))}
    </View>
  );
}

function Grid({ children }: { children: ReactNode }) {
  return (
    <Svg width={SIZE} height={SIZE} viewBox="0 0 32 32" fill="none">
      {children}
    </Svg>
  );
}

const styles = StyleSheet.create({
  mark: { width: SIZE, height: SIZE },
});
