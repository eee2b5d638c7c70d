import { HOUR_MS } from '@/core/base';
import { type GuideRange, guideRange, timeAt } from '@/core/import';
import { GUIDE } from '@/ui';

export const GUIDE_COLUMN_PX = 400;
export const GUIDE_MIN_BLOCK_PX = 6;

const GUIDE_OVERSCAN_PX = 800;
const GUIDE_PREFETCH_ROWS = 12;
const OVERSCAN_ROWS = 5;
const ROWS_PER_READ = 4;
const GUIDE_RERANGE_MARGIN_MS = 4 * HOUR_MS;

/** From `first` up to, but not including, `end`. */
export type RowSpan = { first: number; end: number };
/** The rows to render. Programmes are read further, up to `readEnd`, a few rows at a time. */
export type RowWindow = RowSpan & { readEnd: number };

/**
 * The part of the time axis whose blocks are rendered. It moves by whole columns, so that most scrolling
 * causes no render.
 */
export function visibleWindow(range: GuideRange, column: number, viewportWidth: number): GuideRange {
  const x = column * GUIDE_COLUMN_PX;
  return {
    from: timeAt(x - GUIDE_OVERSCAN_PX, range),
    to: timeAt(x + viewportWidth + GUIDE_OVERSCAN_PX, range),
  };
}

/** The part of the time axis that is on screen at the offset `x`, and no more. */
export function screenWindow(range: GuideRange, x: number, viewportWidth: number): GuideRange {
  return { from: timeAt(x, range), to: timeAt(x + viewportWidth, range) };
}

/** The rows that a list can show while `topRow` is its first. */
export function rowsOnScreen(topRow: number, listHeight: number): RowSpan {
  return { first: topRow, end: topRow + Math.ceil(listHeight / GUIDE.rowHeight) + 1 };
}

export function rowWindow(topRow: number, listHeight: number): RowWindow {
  const { first, end } = rowsOnScreen(topRow, listHeight);
  return {
    first: Math.max(0, first - OVERSCAN_ROWS),
    end: end + OVERSCAN_ROWS,
    readEnd: end - (topRow % ROWS_PER_READ) + GUIDE_PREFETCH_ROWS,
  };
}

/** The same range, as long as it shows `now` and a few hours after it. */
export function rangeAround(now: number, range: GuideRange): GuideRange {
  return now < range.from || now > range.to - GUIDE_RERANGE_MARGIN_MS ? guideRange(now) : range;
}
