import type { VodKind } from '@/core/store';
import type { Poster, VodService } from '@/core/vod';
import type { CatalogueFilter } from '@/features/catalogue/filter/catalogue-filter';
import { type PagedData, type PageWindow, usePagedList, useVodLanguagesVersion } from '@/state';
import { useLastKnown } from '@/ui';

const PAGE_SIZE = 40;
const NO_POSTERS: readonly Poster[] = [];

/** The titles that match a filter, a page at a time. Without a filter, nothing is read. */
export function usePosterPages(kind: VodKind, filter: CatalogueFilter | null): PagedData<Poster> {
  const languagesVersion = useVodLanguagesVersion();
  const pages = usePagedList(
    // `all` changes what the page shows, not what it reads.
    JSON.stringify(filter && { ...filter, all: undefined }),
    PAGE_SIZE,
    async ({ vod }, window) => ({ items: filter ? await readPage(vod, kind, filter, window) : [] }),
    [languagesVersion],
  );
  // The previous titles stay until those of the new filter have loaded, so that typing doesn't flash
  // placeholders. Adult ones never stay: the filter may have changed because the lock closed.
  const toHold = filter?.adult ? NO_POSTERS : pages.items;
  const held = useLastKnown(pages.loading ? null : toHold) ?? NO_POSTERS;
  return pages.loading && pages.items.length === 0 ? { ...pages, items: held } : pages;
}

function readPage(vod: VodService, kind: VodKind, filter: CatalogueFilter, window: PageWindow) {
  const { toConfirm, genre, language, query, sort, adult } = filter;
  return toConfirm
    ? vod.toConfirm(kind, window)
    : vod.list(kind, { genre, language, query, sort, adult, ...window });
}
