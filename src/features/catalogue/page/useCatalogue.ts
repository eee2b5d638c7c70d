import type { VodKind } from '@/core/store';
import type { Poster } from '@/core/vod';
import { isFiltered } from '@/features/catalogue/filter/catalogue-filter';
import {
  type CatalogueLink,
  type FilterState,
  useCatalogueFilter,
} from '@/features/catalogue/filter/useCatalogueFilter';
import { type PagedData, type ScreenData, useScreenData, useVodLanguagesVersion } from '@/state';
import { type CatalogueData, readCatalogue } from './catalogue-data';
import { usePosterPages } from './usePosterPages';

export type Catalogue = {
  kind: VodKind;
  page: ScreenData<CatalogueData>;
  filters: FilterState;
  /** The sections then give way to the grid. */
  isNarrowed: boolean;
  grid: PagedData<Poster>;
};

export function useCatalogue(kind: VodKind, link: CatalogueLink): Catalogue {
  const languagesVersion = useVodLanguagesVersion();
  const page = useScreenData((services) => readCatalogue(services, kind), [kind], [languagesVersion]);
  const filters = useCatalogueFilter(link, page.data?.view);
  const isNarrowed = isFiltered(filters.effective);
  // The series page always ends with its grid; the films page has one only while it is narrowed.
  const grid = usePosterPages(kind, isNarrowed || kind === 'series' ? filters.effective : null);
  return { kind, page, filters, isNarrowed, grid };
}
