/*
 * Shows the film catalogue and picks what stands below the list. A narrowed catalogue depends on
 * the state of its grid, an unfiltered one on the state of the page, and both return null when
 * there is content to leave alone.
 */
import { useApp } from '@/state';
import { LoadFailure } from '@/ui';
import type { CatalogueLink } from './filter/useCatalogueFilter';
import { CatalogueList } from './page/CatalogueList';
import { NoCatalogue, NoMatch, PosterSkeletons } from './page/CatalogueStates';
import { noFilmsCopy, rebuildCopy } from './page/catalogue-copy';
import { type Catalogue, useCatalogue } from './page/useCatalogue';

export function Movies(link: CatalogueLink) {
  const catalogue = useCatalogue('movie', link);
  return (
    <CatalogueList
      catalogue={catalogue}
      title="Films"
      footer={
        catalogue.isNarrowed ? <GridState catalogue={catalogue} /> : <PageState page={catalogue.page} />
      }
    />
  );
}

/**
 * Items are tested first, so loading or failing with films already shown adds no skeleton or
 * error. NoMatch is left for a finished, empty result.
 */
function GridState({ catalogue }: { catalogue: Catalogue }) {
  const { items, loading, failed, retry } = catalogue.grid;
  if (items.length > 0) return null;
  if (loading) return <PosterSkeletons />;
  if (failed) return <LoadFailure title="Ces films n’ont pas pu se charger" onRetry={retry} />;
  return <NoMatch catalogue={catalogue} />;
}

function PageState({ page: { data, loading, reload } }: Pick<Catalogue, 'page'>) {
  const { prefs } = useApp();
  if (!data && loading) return <PosterSkeletons />;
  if (!data) return <LoadFailure title="Le catalogue n’a pas pu se charger" onRetry={reload} />;

  // A needed resync comes before the counts and hides them. Titles awaiting confirmation count as
  // content: with count 0 and toConfirm 2, the empty notice stays away.
  const { needsResync, count, toConfirm } = data.view;
  if (needsResync) return <NoCatalogue icon="refresh" copy={rebuildCopy('movie')} />;
  if (count > 0 || toConfirm > 0) return null;
  return <NoCatalogue icon="film" copy={noFilmsCopy(prefs, data.progress, data.view)} />;
}
