/*
 * Shows ten thousand sample posters in one grid, with the column count worked out from the screen
 * width.
 */
import {
  fluid,
  GridScreen,
  type GridScreenProps,
  PageHead,
  plural,
  rhythm,
  useGridColumns,
  useScreenLayout,
} from '@/ui';
import { PosterCard } from './cards';
import { type Sample, samples } from './samples';

const FILMS = samples(10_000);

/**
 * Kept outside the component so that its identity stays the same from one render to the next.
 */
const renderPoster: GridScreenProps<Sample>['renderItem'] = ({ item, width }) => (
  <PosterCard sample={item} width={width} />
);

export function GridBoard() {
  const { width } = useScreenLayout();
  // The same railGap goes to the grid below, so the columns are counted with the gap that is
  // drawn.
  const columns = useGridColumns(fluid.posterWidth(width), rhythm.railGap, 3);
  return (
    <GridScreen
      testID="grid"
      header={<PageHead title="Films" sub={plural(FILMS.length, 'titre', 'titres')} />}
      data={FILMS}
      keyExtractor={({ id }) => id}
      columns={columns}
      gap={rhythm.railGap}
      rowGap={18}
      renderItem={renderPoster}
    />
  );
}
