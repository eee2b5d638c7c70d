/*
 * Runs the drift with the browser's own animations: one leg from the present progress to the end,
 * then an endless alternation. Stopping reads the progress reached and keeps it in a ref, from
 * which the next run starts if the seed is the same.
 */
import { useLayoutEffect, useRef } from 'react';
import { kenBurnsPath, kenBurnsPose, remainingLeg } from '@/ui/motion/ken-burns';
import { duration } from '@/ui/tokens/motion';
import type { DriftProps } from './Drift.types';

const DRIFT_CURVE = 'cubic-bezier(0.45, 0, 0.55, 1)';
const FILL = { position: 'absolute', inset: 0 } as const;

// In a browser the animation engine shares the script's thread, and an endless drift would make every
// scroll stutter. The browser's own animations have a thread to themselves.
export function Drift({ seed, isRunning, children }: DriftProps) {
  const box = useRef<HTMLDivElement>(null);
  const stoppedAt = useRef({ seed, progress: 0 });

  // A layout effect sets the pose before the browser paints, so neither a start nor a stop shows a
  // jump.
  useLayoutEffect(() => {
    const element = box.current;
    if (!element) return;
    const from = stoppedAt.current.seed === seed ? stoppedAt.current.progress : 0;
    stoppedAt.current = { seed, progress: from };
    // The inline transform holds the picture while no animation runs, as cancelling one takes its
    // effect away.
    element.style.transform = transformAt(seed, from);
    if (!isRunning) return;
    const stop = drift(element, seed, from);
    return () => {
      stoppedAt.current = { seed, progress: stop() };
    };
  }, [seed, isRunning]);

  return (
    <div ref={box} style={FILL}>
      {children}
    </div>
  );
}

/** Returns the function that stops it, which returns the progress reached. */
function drift(element: HTMLElement, seed: string, from: number): () => number {
  const leg = (start: number, end: number, timing: KeyframeAnimationOptions) =>
    element.animate(
      { transform: [transformAt(seed, start), transformAt(seed, end)] },
      { easing: DRIFT_CURVE, ...timing },
    );

  // The forwards fill holds the last pose until onfinish puts the endless leg in its place.
  let running = leg(from, 1, { duration: remainingLeg(from, duration.kenBurns), fill: 'forwards' });
  // Turns a share of the leg into progress on the path: from 0.4, half the leg is 0.7.
  let progressAt = (share: number) => from + (1 - from) * share;
  running.onfinish = () => {
    running.cancel();
    running = leg(1, 0, {
      duration: duration.kenBurns,
      direction: 'alternate',
      iterations: Number.POSITIVE_INFINITY,
    });
    // This leg starts at the far end, so a share of 0.25 is a progress of 0.75. The browser's
    // share already follows the easing and the alternate direction.
    progressAt = (share) => 1 - share;
  };

  return () => {
    // Has to be read before cancel, after which the animation has no progress to give.
    const reached = progressAt(running.effect?.getComputedTiming().progress ?? 0);
    // Without this, a finish already on its way could start the endless leg after the stop.
    running.onfinish = null;
    running.cancel();
    return reached;
  };
}

function transformAt(seed: string, progress: number): string {
  const { x, y, scale } = kenBurnsPose(kenBurnsPath(seed), progress);
  // Percentages refer to the element's own size, so nothing has to be measured here.
  return `translate(${x * 100}%, ${y * 100}%) scale(${scale})`;
}
