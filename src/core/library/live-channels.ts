/*
 * Reads the live channels in pages, along with the counts behind the category chips and the
 * language list. Each read first turns the category, languages or view into a store filter, which
 * carries the visibility rules, and then queries the store with it. Channels are decorated before
 * they are returned, while counts come straight from the store. Nothing is kept between calls, so
 * a changed setting takes effect at the next one.
 */
import { type CategoryId, sumBy } from '@/core/base';
import { CATEGORIES, categoryLabel } from '@/core/catalogue';
import { type DecoratedChannel, decorate } from './decorated-channel';
import type { LibraryContext } from './library-deps';
import { categoryFilter, viewFilter, withoutForeign, withoutLockedAdult } from './visibility';

const PAGE_SIZE = 200;

export type LiveCategory = CategoryId | 'all';

/** A chip of the live screen. `locked` is present on "adultes" only. */
export type ChannelCategory = { id: LiveCategory; label: string; count: number; locked?: boolean };

export type LiveLanguage = { code: string; count: number };

export type LiveChannelsQuery = {
  category?: LiveCategory | null;
  languages?: readonly string[];
  curated?: boolean;
  limit?: number;
  offset?: number;
};

export async function liveChannels(
  context: LibraryContext,
  query: LiveChannelsQuery,
): Promise<DecoratedChannel[]> {
  const { category, languages, curated, limit = PAGE_SIZE, offset = 0 } = query;
  // A null filter means that nothing may be shown: the list is then empty and countLive gives 0,
  // without a query.
  const filter = await categoryFilter(context, { category: categoryIdOf(category), languages, curated });
  if (!filter) return [];
  const channels = await decorate(
    context,
    await context.store.library.listChannels({ ...filter, limit, offset }),
  );
  // This step works on the page already read, so `limit` and `offset` count channels as they stand
  // before it.
  return curated ? withoutForeign(context, channels) : channels;
}

export async function countLive(
  context: LibraryContext,
  category: LiveCategory,
  languages: readonly string[],
) {
  const filter = await categoryFilter(context, { category: categoryIdOf(category), languages });
  return filter ? context.store.library.countChannels(filter) : 0;
}

export async function channelById(context: LibraryContext, id: string): Promise<DecoratedChannel | null> {
  const channel = await context.store.library.getChannel(id);
  if (!channel) return null;
  // A locked adult channel leaves an empty list here, so the caller gets null, just as for an
  // unknown id.
  const [decorated] = await decorate(context, await withoutLockedAdult(context, [channel]));
  return decorated ?? null;
}

export async function liveLanguages(context: LibraryContext): Promise<LiveLanguage[]> {
  const counts = await context.store.library.languageCounts({
    ...(await viewFilter(context)),
    includeAdult: false,
  });
  return counts.map(({ language, count }) => ({ code: language, count }));
}

export async function categories(
  context: LibraryContext,
  languages: readonly string[],
): Promise<ChannelCategory[]> {
  const { library } = context.store;
  const filter = await viewFilter(context, { languages });
  const [counts, adultCount] = await Promise.all([
    library.categoryCounts({ ...filter, includeAdult: false }),
    library.countChannels({ ...filter, includeAdult: true, adultOnly: true }),
  ]);
  // Adult channels are not in this sum, even when they are unlocked.
  const total = sumBy(counts, ({ count }) => count);
  const chips: ChannelCategory[] = [{ id: 'all', label: 'Tout', count: total }];
  for (const { id, label } of CATEGORIES) {
    const count = counts.find(({ category }) => category === id)?.count ?? 0;
    if (id !== 'adultes' && count > 0) chips.push({ id, label, count });
  }
  if (adultCount > 0) {
    // The filter's own `includeAdult` tells whether adults are unlocked; the queries above
    // override it. With 12 adult channels the chip shows 12 when unlocked, and 0 with `locked`
    // true otherwise.
    const locked = !filter.includeAdult;
    chips.push({ id: 'adultes', label: categoryLabel('adultes'), count: locked ? 0 : adultCount, locked });
  }
  return chips;
}

export function categoryIdOf(category: LiveCategory | null = null): CategoryId | null {
  return category === 'all' ? null : category;
}
