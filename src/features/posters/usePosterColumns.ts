import { fluid, useContentWidth, useScreenLayout } from '@/ui';
import { POSTER_GRID_GAP, posterGrid } from './poster-sizes';

/** The columns of a poster grid in this window, and the width of their cells. */
export function usePosterColumns(): { cols: number; cell: number } {
  const { width, pad } = useScreenLayout();
  const contentWidth = useContentWidth();
  return posterGrid({ contentWidth, pad, poster: fluid.posterWidth(width), gap: POSTER_GRID_GAP });
}
