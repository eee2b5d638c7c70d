import { useEffect, useEffectEvent, useState } from 'react';
import { systemTimers } from '@/core/base';

// A slow tap is over by then, and counts one goal.
const HOLD_MS = 800;
const STEP_MS = 60;

/** For a button that takes one step: a basketball score takes a hundred, which follow while it is held. */
export function useHeldSteps(step: () => void, isDisabled: boolean) {
  const [isHeld, setHeld] = useState(false);
  // A disabled button doesn't report its release.
  if (isHeld && isDisabled) setHeld(false);
  const stepAgain = useEffectEvent(step);
  useEffect(() => (isHeld ? systemTimers.every(STEP_MS, () => stepAgain()) : undefined), [isHeld]);

  return {
    delayLongPress: HOLD_MS,
    // A long press isn't reported as a press too, so a slow tap takes its step here.
    onLongPress() {
      step();
      setHeld(true);
    },
    onPressOut: () => setHeld(false),
  };
}
