import { useEffect, useState } from 'react';
import { useScreenReader } from '@/ui';
import type { PlayerView } from './player-view';
import type { PlayerPopover } from './popovers/player-popover';

const CONTROLS_IDLE_MS = 5000;

export type ControlsVisibility = {
  isVisible: boolean;
  /** Shows the controls, and hides them again after a while. */
  showControls(): void;
  hideControls(): void;
  /** Restarts the delay, if one is running. */
  prolong(): void;
  /** Controls that were about to hide wait for the finger to lift, then restart their delay. */
  setTouched(isTouched: boolean): void;
};

/** Each showing is an object of its own, so that it restarts the delay. */
type Showing = { isFleeting: boolean };

export function useControlsVisibility(
  { presentation, status }: PlayerView,
  popover: PlayerPopover | null,
): ControlsVisibility {
  const isFleeting = presentation === 'full' && status === 'playing' && popover === null;
  const [showing, setShowing] = useState<Showing | null>({ isFleeting });
  const [isTouched, setTouched] = useState(false);
  // Who goes from control to control by ear sends neither touches nor keys, which would prolong them.
  const hasScreenReader = useScreenReader();

  const occasion = `${presentation} ${status} ${popover}`;
  const [lastOccasion, setLastOccasion] = useState(occasion);
  if (occasion !== lastOccasion) {
    setLastOccasion(occasion);
    setShowing({ isFleeting });
  }

  useEffect(() => {
    if (!showing?.isFleeting || isTouched || hasScreenReader) return;
    const timer = setTimeout(() => setShowing(null), CONTROLS_IDLE_MS);
    return () => clearTimeout(timer);
  }, [showing, isTouched, hasScreenReader]);

  return {
    isVisible: showing !== null,
    showControls: () => setShowing({ isFleeting: true }),
    hideControls: () => setShowing(null),
    prolong: () => setShowing((current) => current && { ...current }),
    setTouched,
  };
}
