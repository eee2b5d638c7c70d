/*
 * Derives a picture's zoom and drift from a seed, gives the pose at a point along that path, and
 * works out how long an interrupted leg still needs.
 */
import { clamp, hashString } from '@/core/base';
import { kenBurns } from '@/ui/tokens/motion';

/** Offsets are shares of the picture box's width and height. */
export type KenBurnsPath = {
  fromScale: number;
  toScale: number;
  fromX: number;
  toX: number;
  fromY: number;
  toY: number;
};

const VERTICAL_DRIFT_SHARE = 0.6;

export function kenBurnsPath(seed: string): KenBurnsPath {
  const hash = hashString(seed);
  const { minScale, maxScale, drift } = kenBurns;
  // The three lowest bits choose one of eight paths: 1 the zoom's direction, 2 the sign of x, 4
  // the sign of y. A hash ending in binary 100 zooms in with a positive x and a negative y.
  const x = hash & 0b010 ? -drift : drift;
  const y = (hash & 0b100 ? -drift : drift) * VERTICAL_DRIFT_SHARE;
  // The drift is zero at the smaller scale and full at the larger one, where the picture overhangs
  // its box most. Swapping the ends could bare an edge.
  return hash & 0b001
    ? { fromScale: maxScale, toScale: minScale, fromX: x, toX: 0, fromY: y, toY: 0 }
    : { fromScale: minScale, toScale: maxScale, fromX: 0, toX: x, fromY: 0, toY: y };
}

/**
 * Interpolates linearly, so any easing must already be in `progress`.
 */
export function kenBurnsPose(path: KenBurnsPath, progress: number): { x: number; y: number; scale: number } {
  'worklet';
  return {
    x: path.fromX + (path.toX - path.fromX) * progress,
    y: path.fromY + (path.toY - path.fromY) * progress,
    scale: path.fromScale + (path.toScale - path.fromScale) * progress,
  };
}

/**
 * The clamp keeps the result between 0 and `legMs`, even for a progress outside 0 to 1.
 */
export function remainingLeg(progress: number, legMs: number): number {
  return Math.round(legMs * (1 - clamp(progress, 0, 1)));
}
