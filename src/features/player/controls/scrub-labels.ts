import { atLiveEdge, formatMediaTime, type SeekWindow } from '@/core/playback';

/** The times at the two ends of the scrub bar. */
export function scrubLabels(seekWindow: SeekWindow, positionMs: number): { left: string; right: string } {
  const { live, startMs, endMs } = seekWindow;
  if (!live)
    return { left: formatMediaTime(Math.max(0, positionMs - startMs)), right: formatMediaTime(endMs) };
  const left = atLiveEdge(seekWindow, positionMs) ? '00:00' : `−${formatMediaTime(endMs - positionMs)}`;
  return { left, right: 'Direct' };
}
