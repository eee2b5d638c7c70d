import type { Poster } from '@/core/vod';
import { fluid, type GridScreenProps, useContentWidth, useScreenLayout } from '@/ui';
import { PosterCard } from './PosterCard';
import { POSTER_GRID_GAP, posterGrid } from './poster-sizes';
import { taglineKey } from './taglines';

type PosterGridProps = Pick<GridScreenProps<Poster>, 'columns' | 'gap' | 'keyExtractor' | 'renderItem'>;

/** What makes a `GridScreen` a grid of posters: `<GridScreen {...grid} data={posters} />`. */
export function usePosterGrid(): PosterGridProps {
  const { cols } = usePosterColumns();
  return { columns: cols, gap: POSTER_GRID_GAP, keyExtractor: taglineKey, renderItem: renderCell };
}

/** The columns of a poster grid in this window, and the width of their cells. */
export function usePosterColumns(): { cols: number; cell: number } {
  const { width, pad } = useScreenLayout();
  const contentWidth = useContentWidth();
  return posterGrid({ contentWidth, pad, poster: fluid.posterWidth(width), gap: POSTER_GRID_GAP });
}

function renderCell({ item, width }: { item: Poster; width: number }) {
  return <PosterCard item={item} width={width} />;
}
