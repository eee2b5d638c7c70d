import { useState } from 'react';
import type { VodKind } from '@/core/store';
import type { Poster } from '@/core/vod';
import { isFiltered } from '@/features/catalogue/filter/catalogue-filter';
import {
  type CatalogueLink,
  type FilterState,
  useCatalogueFilter,
} from '@/features/catalogue/filter/useCatalogueFilter';
import {
  type PagedData,
  type ScreenData,
  useAdultUnlocked,
  useScreenData,
  useVodLanguagesVersion,
} from '@/state';
import { useLastKnown } from '@/ui';
import { type CatalogueData, readCatalogue } from './catalogue-data';
import { usePosterPages } from './usePosterPages';

export type Catalogue = {
  kind: VodKind;
  page: ScreenData<CatalogueData>;
  /** The page's data or, until it has first loaded, its top. */
  shown: CatalogueData | undefined;
  filters: FilterState;
  /** The sections then give way to the grid. */
  isNarrowed: boolean;
  grid: PagedData<Poster>;
};

export function useCatalogue(kind: VodKind, link: CatalogueLink): Catalogue {
  const languagesVersion = useVodLanguagesVersion();
  const [firstTop, setFirstTop] = useState<CatalogueData>();
  const page = useScreenData(
    (services) => readCatalogue(services, kind, (top) => setFirstTop((first) => first ?? top)),
    [kind],
    { reloadOn: [languagesVersion] },
  );
  const hasLoaded = useLastKnown(page.data ?? null) !== null;
  const isUnlocked = useAdultUnlocked();
  // When the lock closes, the page's data is dropped. The first top is old by then, and may hold adult titles.
  const mayShowTop = !hasLoaded && (isUnlocked || firstTop?.view.adult.locked);
  const shown = page.data ?? (mayShowTop ? firstTop : undefined);
  const filters = useCatalogueFilter(link);
  const isNarrowed = isFiltered(filters.effective);
  // The series page always ends with its grid; the films page has one only while it is narrowed.
  const grid = usePosterPages(kind, isNarrowed || kind === 'series' ? filters.effective : null);
  return { kind, page, shown, filters, isNarrowed, grid };
}
