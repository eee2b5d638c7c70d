/*
 * Sorts taps on the stage into closing a popover, skipping, and toggling the controls. The first
 * tap acts at once instead of waiting for a second, so a double tap toggles the controls and then
 * skips.
 */
import { useRef } from 'react';
import { systemClock } from '@/core/base';
import { SKIP_MS } from '@/core/playback';
import type { PlayerModel } from '@/features/player/usePlayerHost';
import { useScreenLayout, useToast } from '@/ui';

const DOUBLE_TAP_MS = 320;

/** What a tap on the full player's picture does; `x` is where it landed. */
export function useStageTap({ view, popover, setPopover, controls, actions }: PlayerModel) {
  const toast = useToast();
  const { width } = useScreenLayout();
  const lastTapAt = useRef<number | null>(null);

  return (x: number): void => {
    const at = systemClock();
    const isDoubleTap = lastTapAt.current !== null && at - lastTapAt.current < DOUBLE_TAP_MS;
    lastTapAt.current = at;

    if (popover) {
      setPopover(null);
    } else if (isDoubleTap && !view.isLive && view.status !== 'error') {
      const isForward = x > width / 2;
      // Forgets the tap that completed the pair, so a quick third one starts afresh instead of
      // skipping again.
      lastTapAt.current = null;
      actions.seekBy(isForward ? SKIP_MS : -SKIP_MS);
      toast(isForward ? '+ 10 s' : '− 10 s');
      controls.showControls();
    } else if (!controls.isVisible || view.status !== 'playing') {
      controls.showControls();
    } else {
      controls.hideControls();
    }
  };
}
