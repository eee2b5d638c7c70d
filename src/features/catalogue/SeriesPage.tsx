/*
 * Lays out the series catalogue, sections first and then the grid of all series, which
 * `CatalogueList` renders from one `useCatalogue` state. That state joins two loads, the page with
 * its summary and the grid with its items, and either may finish or fail before the other. How far
 * each has come decides here what stands under the filter bar and in the footer, where `EmptyGrid`
 * answers for a grid without items.
 */
import { StyleSheet, View } from 'react-native';
import { navigate, useApp } from '@/state';
import { Button, LoadFailure, space, T, useScreenLayout } from '@/ui';
import type { CatalogueLink } from './filter/useCatalogueFilter';
import { CatalogueList } from './page/CatalogueList';
import { NoCatalogue, NoMatch, PosterSkeletons } from './page/CatalogueStates';
import { noSeriesCopy, rebuildCopy, TO_LANGUAGES } from './page/catalogue-copy';
import { type Catalogue, useCatalogue } from './page/useCatalogue';

export function SeriesPage(link: CatalogueLink) {
  const catalogue = useCatalogue('series', link);
  const { page, shown, grid, isNarrowed } = catalogue;
  const hasSeries = grid.items.length > 0;
  const view = shown?.view;
  // With 12 series counted and 5 hidden the note appears. With 0 counted it doesn't, because
  // `EmptyGrid` then explains the empty catalogue.
  const hidesSome = !isNarrowed && view !== undefined && view.count > 0 && view.hidden > 0;

  return (
    <CatalogueList
      catalogue={catalogue}
      title="Séries"
      gridTitle="Toutes les séries"
      // Placeholders for the sections, for when the grid loads first.
      lead={hasSeries && !isNarrowed && !shown && page.loading && <PosterSkeletons />}
      footer={
        <>
          {!hasSeries && <EmptyGrid catalogue={catalogue} />}
          {hidesSome && <HiddenLanguages />}
        </>
      }
    />
  );
}

function EmptyGrid({ catalogue }: { catalogue: Catalogue }) {
  const { prefs } = useApp();
  const { page, grid, isNarrowed } = catalogue;
  const { data } = page;
  // Starts both loads again, for when the summary is missing too. Where `data` is there, a failed
  // grid retries alone.
  const retryAll = () => {
    page.reload();
    grid.retry();
  };

  if (grid.loading || (!data && page.loading)) return <PosterSkeletons />;
  if (grid.failed) {
    return <LoadFailure title="Ces séries n’ont pas pu se charger" onRetry={data ? grid.retry : retryAll} />;
  }
  // Stands before the test of `data`, as an unmatched filter can be explained without the summary.
  if (isNarrowed) return <NoMatch catalogue={catalogue} />;
  if (!data) return <LoadFailure title="Le catalogue n’a pas pu se charger" onRetry={retryAll} />;

  // Counted or unconfirmed titles mean that the catalogue isn't empty, so the footer adds nothing.
  if (data.view.count > 0 || data.unconfirmed.length > 0) return null;
  // The language check may still find some among those that the source has.
  if (data.progress.running && data.view.hidden > 0) return <PosterSkeletons />;
  return (
    <NoCatalogue
      icon="series"
      copy={data.view.needsResync ? rebuildCopy('series') : noSeriesCopy(prefs, data.view)}
    />
  );
}

function HiddenLanguages() {
  const { pad } = useScreenLayout();
  return (
    <View style={[styles.hidden, { paddingHorizontal: pad }]}>
      <T variant="meta" muted>
        Les séries en d’autres langues sont masquées.
      </T>
      <Button label={TO_LANGUAGES.action} variant="text" onPress={() => navigate(TO_LANGUAGES.route)} />
    </View>
  );
}

const styles = StyleSheet.create({
  hidden: { alignItems: 'center', gap: space.s1, paddingTop: space.s2 },
});
