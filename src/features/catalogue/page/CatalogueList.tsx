/*
 * Turns the catalogue state into the rows of one list, under a head with the title, filters and
 * hero. A narrowed catalogue gives only the rows of its grid, and otherwise the discovery sections
 * come first, followed by the grid if the page has a title for it. `renderRow` draws each row by
 * its kind, and reaching the end asks the grid for more. Links in the rails write to the same
 * filter state as the filter bar.
 */
import type { ReactElement, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { CatalogueFilters } from '@/features/catalogue/filter/CatalogueFilters';
import { HeadActions } from '@/features/inbox';
import {
  ContinueRail,
  namesInRow,
  POSTER_GRID_GAP,
  PosterRail,
  PosterRow,
  type PosterRowData,
  posterRows,
  usePosterColumns,
} from '@/features/posters';
import { GridScreen, PageHead, rhythm, SectionHeader, SeeMore, T, useLastKnown, useScreenLayout } from '@/ui';
import { CatalogueHero } from './CatalogueHero';
import { subLine } from './catalogue-copy';
import { discoverySections, type Section } from './sections';
import type { Catalogue } from './useCatalogue';

/**
 * Counted in heights of the list: at 800 points high, the next page is asked for 1200 points
 * before the end.
 */
const NEXT_PAGE_WITHIN_SCREENS = 1.5;

type Row = Section | PosterRowData | { kind: 'heading'; key: string; title: string };

type CatalogueListProps = {
  catalogue: Catalogue;
  title: string;
  /** Heads the grid where it follows the sections. */
  gridTitle?: string;
  /** Rendered under the filter bar. */
  lead?: ReactNode;
  footer: ReactElement;
};

/**
 * Sections and grid are rows of one list: only those near the screen are rendered, and the head stays
 * mounted.
 */
export function CatalogueList({ catalogue, title, gridTitle, lead, footer }: CatalogueListProps) {
  const { kind, shown: data, filters, isNarrowed, grid } = catalogue;
  const { pad } = useScreenLayout();
  const { cols } = usePosterColumns();

  const posters = posterRows('grid', grid.items, cols);
  const sections = data && !isNarrowed ? discoverySections(kind, data) : [];
  // Without a `gridTitle` the grid stays out until something narrows it. Without posters the
  // heading is left out too, so it never stands over nothing.
  const titledGrid: Row[] =
    gridTitle && posters.length > 0 ? [{ kind: 'heading', key: 'grid', title: gridTitle }, ...posters] : [];
  const rows: Row[] = isNarrowed ? posters : [...sections, ...titledGrid];
  // The data goes for a moment when the adult lock closes. The filters name no title, and may be in use.
  const last = useLastKnown(data ?? null);
  // A narrowed catalogue keeps its filters even with nothing counted or unconfirmed, as they are
  // the way back out.
  const hasFilters = last && (last.view.count > 0 || last.unconfirmed.length > 0 || isNarrowed);

  function renderRow({ item: row, width }: { item: Row; width: number }) {
    switch (row.kind) {
      case 'posters':
        return <PosterRow items={row.items} columns={cols} width={width} />;
      case 'rail': {
        // `more` holds the filter fields behind "see more". They go through `replace`, so that no
        // earlier genre or language narrows the grid that the rail promises.
        const { more } = row;
        const link = more && <SeeMore onPress={() => filters.replace(more)} />;
        return <PosterRail title={row.title} why={row.why} items={row.items} more={link} />;
      }
      case 'resume':
        return <ContinueRail title="Reprendre" items={row.items} />;
      case 'note':
        return (
          <T variant="meta" muted style={[styles.spaced, { paddingHorizontal: pad }]}>
            {row.text}
          </T>
        );
      case 'heading':
        return (
          <View style={styles.spaced}>
            <SectionHeader title={row.title} />
          </View>
        );
    }
  }

  // The subject comes from the effective filters, so typing changes it only once the search has
  // paused.
  return (
    <GridScreen
      testID={`catalogue-${kind}`}
      flush
      columns={1}
      gap={0}
      subject={JSON.stringify(filters.effective)}
      data={rows}
      keyExtractor={keyOf}
      namesOf={namesInRow}
      getItemType={typeOf}
      renderItem={renderRow}
      onEndReached={grid.loadMore}
      onEndReachedThreshold={NEXT_PAGE_WITHIN_SCREENS}
      footer={footer}
      header={
        <View style={isNarrowed && styles.overGrid}>
          <PageHead title={title} sub={data ? subLine(kind, data.view) : ''} actions={<HeadActions />} />
          {hasFilters && <CatalogueFilters kind={kind} state={filters} summary={last.view} />}
          {data && !isNarrowed && <CatalogueHero heroes={data.heroes} resume={data.resume} />}
          {lead}
        </View>
      }
    />
  );
}

function keyOf({ key }: Row): string {
  return key;
}

/** Each rail is a type of its own, so that none is recycled into another and inherits its scroll. */
function typeOf(row: Row): string {
  // Rows of posters share one type and can be recycled into each other.
  return row.kind === 'posters' ? row.kind : row.key;
}

const styles = StyleSheet.create({
  spaced: { marginTop: rhythm.section - rhythm.cardGap },
  overGrid: { paddingBottom: POSTER_GRID_GAP },
});
