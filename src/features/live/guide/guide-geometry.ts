import { HOUR_MS } from '@/core/base';
import { type GuideRange, guideRange, timeAt } from '@/core/time-axis';
import { GUIDE } from '@/ui';

export const GUIDE_COLUMN_PX = 400;
export const GUIDE_MIN_BLOCK_PX = 6;

const GUIDE_OVERSCAN_PX = 800;
const GUIDE_PREFETCH_ROWS = 12;
const OVERSCAN_ROWS = 5;
// Every change costs a commit, a layout and a paint, whether it brings one row or several.
const ROWS_PER_BATCH = 12;
const GUIDE_RERANGE_MARGIN_MS = 4 * HOUR_MS;

/** From `first` up to, but not including, `end`. */
export type RowSpan = { first: number; end: number };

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

/** Rows are recycled: a fixed number of slots show those on screen, and a few on either side. */
export function rowSlots(listHeight: number): number[] {
  return Array.from({ length: slotCount(listHeight) }, (_, slot) => slot);
}

/** A row keeps its slot for as long as it is near the screen, so that scrolling leaves the others alone. */
export function rowInSlot(slot: number, topRow: number, listHeight: number): number {
  const count = slotCount(listHeight);
  return slot + Math.ceil((firstRendered(topRow) - slot) / count) * count;
}

/** Programmes are read further than rows are rendered, so that a row arrives with them. */
export function rowsToRead(topRow: number, listHeight: number): RowSpan {
  const first = firstRendered(topRow);
  return { first: Math.max(0, first), end: first + slotCount(listHeight) + GUIDE_PREFETCH_ROWS };
}

/** The same range, as long as it shows `now` and a few hours after it. */
export function rangeAround(now: number, range: GuideRange): GuideRange {
  return now < range.from || now > range.to - GUIDE_RERANGE_MARGIN_MS ? guideRange(now) : range;
}

/** Negative near the top, where those slots stay empty: the guide opens with no more rows than it needs. */
function firstRendered(topRow: number): number {
  const lastOfBatch = Math.ceil(topRow / ROWS_PER_BATCH) * ROWS_PER_BATCH;
  return lastOfBatch - (ROWS_PER_BATCH - 1) - OVERSCAN_ROWS;
}

function slotCount(listHeight: number): number {
  return rowsOnScreen(0, listHeight).end + 2 * OVERSCAN_ROWS + ROWS_PER_BATCH - 1;
}
