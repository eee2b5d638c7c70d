/*
 * Holds one set of motion settings for full motion and one for reduced motion, and picks between
 * them by a flag. It also decides which items of a list enter and how long the whole entrance
 * takes, both from the same stagger cap.
 */
import { clamp } from '@/core/base';
import { duration, stagger, travel } from '@/ui/tokens/motion';

export type MotionPlan = {
  reduced: boolean;
  pressScale: number;
  hoverLift: number;
  enterOffset: number;
  enterDuration: number;
  sheet: 'spring' | 'fade';
  toastOffset: number;
  kenBurns: boolean;
  shimmer: boolean;
  tabFade: number;
  stagger: (index: number) => number;
};

const FULL_MOTION: MotionPlan = {
  reduced: false,
  pressScale: travel.pressScale,
  hoverLift: travel.hoverLift,
  enterOffset: travel.enter,
  enterDuration: duration.base,
  sheet: 'spring',
  toastOffset: travel.toast,
  kenBurns: true,
  shimmer: true,
  tabFade: duration.base,
  stagger: (index) => staggerDelay(index),
};

/**
 * An offset of 0 and a scale of 1 leave a transform without effect, so callers can use the same
 * formulas under either plan.
 */
const REDUCED_MOTION: MotionPlan = {
  reduced: true,
  pressScale: 1,
  hoverLift: 0,
  enterOffset: 0,
  enterDuration: duration.fast,
  sheet: 'fade',
  toastOffset: 0,
  kenBurns: false,
  shimmer: false,
  tabFade: 0,
  stagger: () => 0,
};

const ENTRANCE_MARGIN_MS = 60;

/**
 * Returns a shared constant, so the same flag gives the same object, and the same `stagger`
 * function, on each render.
 */
export function motionPlan(reduced: boolean): MotionPlan {
  return reduced ? REDUCED_MOTION : FULL_MOTION;
}

/**
 * Items past the cap wait no longer than the one at the cap: with a step of 45 and a cap of 6,
 * index 9 waits 270 ms.
 */
function staggerDelay(index: number, step: number = stagger.step, cap: number = stagger.cap): number {
  return clamp(index, 0, cap) * step;
}

export function shouldEnter({
  index,
  played,
  reduced,
}: {
  index: number;
  played: boolean;
  reduced: boolean;
}): boolean {
  // The cap is inclusive, so a cap of 6 lets seven items enter. A negative index doesn't enter.
  return !reduced && !played && index >= 0 && index <= stagger.cap;
}

/** The time by which every item of a staggered entrance has arrived. */
export function entranceWindow(): number {
  // The last delay, one full entrance and the margin add up: 270 + 260 + 60 = 590 ms.
  return staggerDelay(stagger.cap) + duration.base + ENTRANCE_MARGIN_MS;
}
