/*
 * Answers the catalogue's requests for posters: filtered lists, works to confirm, recent arrivals,
 * popular works and a single spotlight. Each picks a filter from the context, reads items from the
 * store with it, and turns them into posters at the end. Lists keep the store's order, while
 * popular and spotlight rank a shortlist, and recentlyAdded sorts by arrival.
 */
import { DAY_MS } from '@/core/base';
import type { VodItem, VodKind, VodListOptions, Work } from '@/core/store';
import { browseFilter, curatedFilter, toConfirmFilter, viewerFilter } from '@/core/vod/filters';
import { DEFAULT_BADGE_ORDER, type Poster, posterOf, postersOf } from '@/core/vod/poster';
import type { VodContext } from '@/core/vod/vod-deps';
import { VOD_KINDS, workOf } from '@/core/vod/work';
import { candidateOf, hasRatings, readShortlist } from './candidate';
import { rankedPosters, searchTerms } from './search';

export type PageOptions = Pick<VodListOptions, 'limit' | 'offset'>;

export type CatalogueQuery = PageOptions &
  Pick<VodListOptions, 'genre' | 'language' | 'sort' | 'asTyped'> & {
    query?: string;
    /** Only adult works, and none while the lock is closed. */
    adult?: boolean;
    /** Keep to the preferred languages even while others are shown. */
    curated?: boolean;
  };

const TO_CONFIRM_LIMIT = 18;
const NEW_FOR_MS = 3 * DAY_MS;
// Any time since 1970 that a source tells is above it.
const MAX_STREAM_NUMBER = 9_999_999_999;
/**
 * These limits apply to each kind, not to the whole shortlist.
 */
const POPULAR_SHORTLIST = { bestRated: 40, newest: 24 };
const SPOTLIGHT_SHORTLIST = 24;

export async function listPosters(
  context: VodContext,
  kind: VodKind,
  { query = '', adult = false, curated = false, ...narrowing }: CatalogueQuery,
): Promise<Poster[]> {
  const { vod } = context.store;
  // A new object, so changing the sort below doesn't touch the caller's query.
  const options = { ...narrowing, terms: await searchTerms(context, kind, query, narrowing.asTyped) };
  const isByRating = options.sort === 'rating' && !adult;
  // Without ratings the order falls back to the newest. The adult list skips this, because the
  // check looks at the ordinary films and says nothing about its own.
  if (isByRating && !(await hasRatings(context.store, kind, await browseFilter(context))))
    options.sort = 'recent';
  // A work in several languages then shows the requested one first.
  const badgeOrder = options.language ? [options.language, ...DEFAULT_BADGE_ORDER] : DEFAULT_BADGE_ORDER;
  if (!adult) {
    const items = curated
      ? await vod.rememberedList(kind, await curatedFilter(context), options)
      : await vod.list(kind, await browseFilter(context), options);
    return postersOf(items, badgeOrder);
  }

  const filter = await viewerFilter(context);
  // With adult works excluded by the filter, the answer is empty before anything is read.
  if (!filter.includeAdult) return [];
  const items = await vod.list(kind, filter, { ...options, adultOnly: true });
  // Artwork is removed from these posters even when the work has some.
  return postersOf(items, badgeOrder).map((poster) => ({ ...poster, posterUrl: null, backdropUrl: null }));
}

export async function postersToConfirm(
  context: VodContext,
  kind: VodKind,
  { limit = TO_CONFIRM_LIMIT, offset }: PageOptions,
): Promise<Poster[]> {
  const filter = toConfirmFilter(await browseFilter(context));
  // No filter means there is nothing to confirm, so the store isn't asked.
  return filter
    ? postersOf(await context.store.vod.list(kind, filter, { sort: 'recent', limit, offset }))
    : [];
}

export async function recentlyAdded(context: VodContext, limit: number): Promise<Poster[]> {
  // The limit applies to each kind, as the newest works may all be of one kind; the merged list is
  // cut after sorting.
  const items = await newestOfEachKind(context, VOD_KINDS, limit);
  const addedAt = (item: VodItem) => arrivalOf(workOf(item));
  const now = context.now();
  // Sorting in place is fine here: flat() made a new array, so the remembered lists keep their
  // order.
  return items
    .sort((a, b) => addedAt(b) - addedAt(a))
    .slice(0, limit)
    .map((item) => {
      const poster = posterOf(item);
      // An unknown arrival is 0 and never new; one in the future is.
      const isNew = addedAt(item) > 0 && now - addedAt(item) <= NEW_FOR_MS;
      return isNew && poster.badge === null ? { ...poster, badge: 'Nouveau' } : poster;
    });
}

/** A playlist's series only has the number of its last stream. Beside films, which have a date, its year counts too. */
function arrivalOf({ addedAt, year }: Work): number {
  // Number 5000 with the year 2020 becomes five seconds into 2020, so numbers still order the
  // works of one year. Without a year the bare number stays, which sorts below any dated film.
  const isNumber = addedAt !== null && addedAt <= MAX_STREAM_NUMBER;
  return (addedAt ?? 0) + (isNumber && year !== null ? Date.UTC(year, 0) : 0);
}

export async function popular(
  context: VodContext,
  kinds: readonly VodKind[],
  limit: number,
): Promise<Poster[]> {
  const shortlist = await readShortlist(
    context.store,
    kinds,
    await curatedFilter(context),
    POPULAR_SHORTLIST,
  );
  // Cut only after ranking, since the shortlist isn't in order of score.
  return rankedPosters(shortlist, context.now()).slice(0, limit);
}

export async function spotlight(context: VodContext, kinds: readonly VodKind[]): Promise<Poster | null> {
  const items = await newestOfEachKind(context, kinds, SPOTLIGHT_SHORTLIST);
  // Null when no kind has a work to show.
  return rankedPosters(items.map(candidateOf), context.now())[0] ?? null;
}

async function newestOfEachKind(
  context: VodContext,
  kinds: readonly VodKind[],
  limit: number,
): Promise<VodItem[]> {
  const filter = await curatedFilter(context);
  const lists = kinds.map((kind) =>
    context.store.vod.rememberedList(kind, filter, { sort: 'recent', limit }),
  );
  // The result is grouped by kind, not by date, so callers must sort or rank it.
  return (await Promise.all(lists)).flat();
}
