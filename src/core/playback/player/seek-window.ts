/*
 * Reduces a stream's time ranges and duration to one window for seeking, and converts between
 * positions and ratios from 0 to 1 within it. Too little to seek in gives null instead of a tiny
 * window.
 */
import { clamp } from '@/core/base';
import type { SeekWindow } from './engine';

const MIN_TIMESHIFT_MS = 20_000;
const LIVE_EDGE_TOLERANCE_MS = 45_000;
export const SKIP_MS = 10_000;
const MIN_ON_DEMAND_WINDOW_MS = 500;

export type TimeRange = { startMs: number; endMs: number };

/**
 * Gaps are ignored: 5000–9000 and 20 000–25 000 give 5000–25 000. A range with an infinite bound
 * is dropped first, or it would stretch the span without end.
 */
function spanOf(ranges: readonly TimeRange[]): TimeRange | null {
  const valid = ranges.filter(
    ({ startMs, endMs }) => Number.isFinite(startMs) && Number.isFinite(endMs) && endMs > startMs,
  );
  if (valid.length === 0) return null;
  return {
    startMs: Math.min(...valid.map((range) => range.startMs)),
    endMs: Math.max(...valid.map((range) => range.endMs)),
  };
}

export function seekWindowFromRanges(
  live: boolean,
  durationMs: number | null,
  ranges: readonly TimeRange[],
): SeekWindow | null {
  const span = spanOf(ranges);
  if (live) return span && span.endMs - span.startMs >= MIN_TIMESHIFT_MS ? { ...span, live } : null;

  const endMs =
    durationMs !== null && Number.isFinite(durationMs) && durationMs > 0 ? durationMs : span?.endMs;
  if (endMs === undefined) return null;
  // Keeps the start within the duration: ranges that begin past the end leave an empty window,
  // hence null.
  const startMs = span ? clamp(span.startMs, 0, endMs) : 0;
  return endMs - startMs < MIN_ON_DEMAND_WINDOW_MS ? null : { startMs, endMs, live };
}

export function clampSeek(window: SeekWindow, positionMs: number): number {
  // Even Infinity goes to the start, not to the end.
  return Number.isFinite(positionMs) ? clamp(positionMs, window.startMs, window.endMs) : window.startMs;
}

export function seekRatio({ startMs, endMs }: SeekWindow, positionMs: number): number {
  return endMs > startMs ? clamp((positionMs - startMs) / (endMs - startMs), 0, 1) : 0;
}

export function positionFromRatio({ startMs, endMs }: SeekWindow, ratio: number): number {
  return startMs + clamp(ratio, 0, 1) * (endMs - startMs);
}

export function atLiveEdge(window: SeekWindow, positionMs: number): boolean {
  return window.live && window.endMs - positionMs <= LIVE_EDGE_TOLERANCE_MS;
}

export function isSameWindow(a: SeekWindow | null, b: SeekWindow | null): boolean {
  // Two nulls are equal, since both sides read undefined.
  return a?.startMs === b?.startMs && a?.endMs === b?.endMs && a?.live === b?.live;
}
