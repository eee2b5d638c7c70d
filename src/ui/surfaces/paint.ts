/*
 * Turns material tokens and plain numbers into style fragments for surfaces, and decides which
 * kind of blur a piece of glass gets. The functions keep no state, so the same input gives the
 * same style or mode, and they can be tested without rendering.
 */
import type { ViewStyle } from 'react-native';
import { clamp } from '@/core/base';
import type { ElevationLevel, GlassMaterial } from '@/ui/tokens/materials';

export type ScrimEdge = 'bottom' | 'top' | 'left' | 'right';
export type GlassBlurMode = 'css' | 'native' | 'none';

/**
 * A gradient starts at its first stop, the darkest one, so its direction points away from the edge
 * to be darkened.
 */
const AWAY_FROM: Record<ScrimEdge, string> = {
  bottom: 'to top',
  top: 'to bottom',
  left: 'to right',
  right: 'to left',
};

/** Android 12, the first that can blur what lies behind a view. */
const FIRST_BLURRING_API_LEVEL = 31;

export function gradient(css: string): Pick<ViewStyle, 'backgroundImage'> {
  return { backgroundImage: css };
}

/**
 * Undefined is skipped in a style list, so a null level leaves an earlier shadow alone.
 */
export function shadowStyle(level: ElevationLevel | null): Pick<ViewStyle, 'boxShadow'> | undefined {
  return level === null ? undefined : { boxShadow: level };
}

/** The material's tint, with a filter that only a browser paints. */
export function frosted({ tint, backdropFilter }: GlassMaterial) {
  return { backgroundColor: tint, backdropFilter };
}

/** A border that catches the light along its top. */
export function litBorder({ border, highlight }: GlassMaterial) {
  // The colour for the top side overrides `borderColor` there.
  return { borderWidth: 1, borderColor: border, borderTopColor: highlight };
}

/**
 * Strength is held to 0 to 1 and reach to 10 to 100, so 2 and 5 act like 1 and 10. The lower limit
 * on reach keeps the three stops apart and in order.
 */
export function scrimGradient(edge: ScrimEdge, strength: number, reach: number): string {
  const alpha = clamp(strength, 0, 1);
  const end = clamp(reach, 10, 100);
  const stop = (opacity: number, position: number) => `rgba(5, 8, 12, ${opacity}) ${position}%`;
  // Multiplying by 55 and dividing by 100 after the rounding gives 55% of the strength in two
  // decimals.
  const middle = stop(Math.round(alpha * 55) / 100, Math.round(end * 0.45));
  return `linear-gradient(${AWAY_FROM[edge]}, ${stop(alpha, 0)}, ${middle}, ${stop(0, end)})`;
}

type GlassPlace = { os: string; hasTarget: boolean; insideTarget: boolean; apiLevel?: number };

/**
 * A missing API level counts as the first that blurs, so a caller that passes 'android' without a
 * level gets an answer that depends on the target alone.
 */
export function glassBlurMode({
  os,
  hasTarget,
  insideTarget,
  apiLevel = FIRST_BLURRING_API_LEVEL,
}: GlassPlace): GlassBlurMode {
  if (os === 'web') return 'css';
  if (os === 'ios') return 'native';
  const canBlur = os === 'android' && apiLevel >= FIRST_BLURRING_API_LEVEL;
  // Glass inside the target is itself part of what would be blurred, so it gets none.
  return canBlur && hasTarget && !insideTarget ? 'native' : 'none';
}
