/*
 * Moves the hero from slide to slide in two stages: a wait sets a pending move, which shows as a
 * fade-out, and the position changes when that fade ends. Each timer belongs to an effect, so a
 * change in its dependencies cancels it.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { systemTimers } from '@/core/base';
import { nextSlide } from './hero-rules';

const SLIDE_MS = 8000;
/**
 * Also the length of the opacity transition in the view, which must end when the slide is
 * switched.
 */
export const FADE_MS = 400;
const TOUCH_PAUSE_MS = 8000;

export type RotationInput = {
  count: number;
  /** With `onIndex`, lets the parent control the position. */
  index?: number;
  onIndex?: (index: number) => void;
  /** Pauses the rotation for a reason other than a touch. */
  isHeld: boolean;
  isMotionReduced: boolean;
};

export type Rotation = {
  shown: number;
  isFadingOut: boolean;
  /** From the start of a touch until a while after its end. */
  isTouched: boolean;
  goTo(target: number): void;
  onTouchStart(): void;
  onTouchEnd(): void;
};

type Move = { target: number; isAutomatic: boolean };

/** Which slide is shown, and when it gives way to another. */
export function useRotation({ count, index, onIndex, isHeld, isMotionReduced }: RotationInput): Rotation {
  const [ownIndex, setOwnIndex] = useState(0);
  const [move, setMove] = useState<Move | null>(null);
  const [touch, setTouch] = useState<'down' | 'lifted' | null>(null);
  // The remainder keeps an old position valid when slides go away: 2 of two slides becomes 0. The
  // minimum of 1 avoids a remainder by zero.
  const shown = (index ?? ownIndex) % Math.max(1, count);
  const advances = count > 1 && !isHeld && touch === null && !isMotionReduced;
  // Only automatic moves are called off; one picked by a dot runs on.
  if (move?.isAutomatic && !advances) setMove(null);

  function switchTo(target: number): void {
    setMove(null);
    setOwnIndex(target);
    onIndex?.(target);
  }
  // Calls the latest `onIndex` without restarting the fade when the parent passes a new function.
  const onFadedOut = useEffectEvent(switchTo);

  useEffect(() => {
    if (!advances) return;
    const next = { target: nextSlide(shown, count, 1), isAutomatic: true };
    return systemTimers.after(SLIDE_MS, () => setMove((running) => running ?? next));
  }, [advances, shown, count]);

  useEffect(() => {
    if (move) return systemTimers.after(FADE_MS, () => onFadedOut(move.target));
  }, [move]);

  useEffect(() => {
    if (touch === 'lifted') return systemTimers.after(TOUCH_PAUSE_MS, () => setTouch(null));
  }, [touch]);

  return {
    shown,
    isFadingOut: move !== null,
    isTouched: touch !== null,
    goTo(target) {
      if (target === shown) return;
      if (isMotionReduced) switchTo(target);
      else setMove({ target, isAutomatic: false });
    },
    onTouchStart: () => setTouch('down'),
    onTouchEnd: () => setTouch('lifted'),
  };
}
