import { HOUR_MS } from '@/core/base';
import { type GuideRange, guideRange, timeAt } from '@/core/import';
import { GUIDE } from '@/ui';

export const GUIDE_COLUMN_PX = 400;
export const GUIDE_MIN_BLOCK_PX = 6;
export const GUIDE_ROW_STEP = 3;

const GUIDE_OVERSCAN_PX = 800;
const GUIDE_PREFETCH_ROWS = 12;
const OVERSCAN_ROWS = 4;
const GUIDE_RERANGE_MARGIN_MS = 4 * HOUR_MS;

/** Rows are drawn from `first` up to, but not including, `end`. Their programmes are read up to `readEnd`. */
export type RowWindow = { first: number; end: number; readEnd: number };

/** The part of the time axis whose blocks are drawn. It moves by whole columns, so that most scrolling draws nothing. */
export function visibleWindow(range: GuideRange, column: number, viewportWidth: number): GuideRange {
  const x = column * GUIDE_COLUMN_PX;
  return {
    from: timeAt(x - GUIDE_OVERSCAN_PX, range),
    to: timeAt(x + viewportWidth + GUIDE_OVERSCAN_PX, range),
  };
}

/** `topRow` moves by steps of a few rows, for the same reason. */
export function rowWindow(topRow: number, listHeight: number): RowWindow {
  const visibleEnd = topRow + GUIDE_ROW_STEP + Math.ceil(listHeight / GUIDE.rowHeight);
  return {
    first: Math.max(0, topRow - OVERSCAN_ROWS),
    end: visibleEnd + OVERSCAN_ROWS,
    readEnd: visibleEnd + GUIDE_PREFETCH_ROWS,
  };
}

/** The same range, as long as it shows `now` and a few hours after it. */
export function rangeAround(now: number, range: GuideRange): GuideRange {
  return now < range.from || now > range.to - GUIDE_RERANGE_MARGIN_MS ? guideRange(now) : range;
}
