/*
 * Turns times into pixels along a guide and lays out the programmes of one row. Width, scroll
 * position and cells are all measured by xOf from the start of the range, so they line up only
 * when given the same range and scale. timeAt is the way back from a pixel to a time.
 */
import { HOUR_MS, MINUTE_MS } from '@/core/base';
import type { Program } from '@/core/store';

const GUIDE_PX_PER_MIN = 4.6;

const RANGE_STEP_MS = 30 * MINUTE_MS;

export type GuideRange = { from: number; to: number };

export type ProgramState = 'past' | 'now' | 'next';

export type GuideCell = {
  program: Program;
  left: number;
  width: number;
  state: ProgramState;
  /** The share already elapsed, from 0 to 1; 0 unless the programme is on air. */
  progress: number;
};

export function guideRange(now: number, hoursBefore = 2, hoursAfter = 22): GuideRange {
  // Rounding down keeps the range unchanged for half an hour at a time. The length is fixed, so up
  // to half an hour less than hoursAfter lies ahead.
  const from = Math.floor((now - hoursBefore * HOUR_MS) / RANGE_STEP_MS) * RANGE_STEP_MS;
  return { from, to: from + (hoursBefore + hoursAfter) * HOUR_MS };
}

export function timelineWidth(range: GuideRange, pxPerMin = GUIDE_PX_PER_MIN): number {
  return xOf(range.to, range, pxPerMin);
}

/**
 * Not clamped: a time before the range gives a negative position, which timeAt turns back into the
 * same time.
 */
export function xOf(time: number, range: GuideRange, pxPerMin = GUIDE_PX_PER_MIN): number {
  return ((time - range.from) / MINUTE_MS) * pxPerMin;
}

export function timeAt(x: number, range: GuideRange, pxPerMin = GUIDE_PX_PER_MIN): number {
  return range.from + (x / pxPerMin) * MINUTE_MS;
}

export function timeTicks(range: GuideRange, stepMinutes = 30): number[] {
  const stepMs = stepMinutes * MINUTE_MS;
  const ticks: number[] = [];
  // Ticks fall on multiples of the step, not on the range's start: 8:15 to 9:30 gives 8:30 and
  // 9:00. The end is excluded.
  for (let tick = Math.ceil(range.from / stepMs) * stepMs; tick < range.to; tick += stepMs) ticks.push(tick);
  return ticks;
}

export function scrollToNow(
  now: number,
  range: GuideRange,
  pxPerMin = GUIDE_PX_PER_MIN,
  leadPx = 120,
): number {
  return Math.max(0, xOf(now, range, pxPerMin) - leadPx);
}

export function programState(program: Pick<Program, 'start' | 'end'>, at: number): ProgramState {
  // The end is tested first and is exclusive, so back-to-back programmes are never both on air.
  if (program.end <= at) return 'past';
  return program.start <= at ? 'now' : 'next';
}

/** Guides overlap: a programme is shown only from where the one before it ended. */
export function layoutRow(
  programs: readonly Program[],
  range: GuideRange,
  now: number,
  visible: GuideRange = range,
  pxPerMin = GUIDE_PX_PER_MIN,
  gapPx = 4,
): GuideCell[] {
  const cells: GuideCell[] = [];
  let cursor = range.from;
  for (const program of [...programs].sort((a, b) => a.start - b.start)) {
    const from = Math.max(program.start, cursor);
    const to = Math.min(program.end, range.to);
    // Drops what is outside the range, empty, or wholly covered by earlier programmes.
    if (to <= from) continue;
    // Moves on before the visibility test, so a programme out of view still clips the one after
    // it.
    cursor = to;
    if (to <= visible.from || from >= visible.to) continue;

    const x = xOf(from, range, pxPerMin);
    const state = programState(program, now);
    // The gap is split between both sides. Progress uses the programme's own times, so clipping a
    // cell doesn't change it.
    cells.push({
      program,
      left: x + gapPx / 2,
      width: Math.max(0, xOf(to, range, pxPerMin) - x - gapPx),
      state,
      progress: state === 'now' ? (now - program.start) / (program.end - program.start) : 0,
    });
  }
  return cells;
}
