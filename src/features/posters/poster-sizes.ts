/** Width over height. */
const POSTER_RATIO = 0.705;
/** Of nearly all posters: a little narrower than their frame. */
const SHEET_RATIO = 2 / 3;
export const POSTER_GRID_GAP = 22;

const WIDE_FROM = 120;
const MIN_COLUMNS = 2;

type GridRoom = { contentWidth: number; pad: number; poster: number; gap: number };

export function posterHeight(width: number): number {
  return Math.round(width / POSTER_RATIO);
}

/** The width that a poster leaves free in its frame. */
export function posterSlack(width: number): number {
  return width - posterHeight(width) * SHEET_RATIO;
}

/** Only a wide poster has room for the play disc and for worded tags. */
export function isWidePoster(width: number): boolean {
  return width >= WIDE_FROM;
}

/** As many columns as fit posters of the nominal width, widened to share the room exactly. */
export function posterGrid({ contentWidth, pad, poster, gap }: GridRoom): { cols: number; cell: number } {
  const usable = contentWidth - 2 * pad;
  const cols = Math.max(MIN_COLUMNS, Math.floor((usable + gap) / (poster + gap)));
  return { cols, cell: (usable - gap * (cols - 1)) / cols };
}
