/*
 * Turns local item ids into references that hold on every device. `refResolver` queries the
 * repository once per table, and the function it returns then answers from those maps without
 * waiting. An item that wasn't in the list given at the start therefore resolves to null, even if
 * the library holds it.
 */
import { parseEpisodeId, seriesIdOfEpisode } from '@/core/base';
import type { ItemKey, MarkedItem, PortableRepository } from '@/core/store';
import type { KeyRef } from './item-ref';

type ResolvedItem = { ref: KeyRef; adult: boolean };

/** Returns null for an item that the library doesn't hold. */
export type RefResolver = (item: MarkedItem) => ResolvedItem | null;

/** The watch list holds films and series alike: its ids are asked for as films, and found as either. */
export function asWork(itemId: string): MarkedItem {
  return { itemType: 'movie', itemId };
}

/** Looks all the items up at once. */
export async function refResolver(
  portable: PortableRepository,
  items: readonly MarkedItem[],
): Promise<RefResolver> {
  const idsOf = (type: MarkedItem['itemType']) =>
    items.filter(({ itemType }) => itemType === type).map(({ itemId }) => itemId);
  const channels = await portable.itemKeys('channels', idsOf('live'));
  const movies = await portable.itemKeys('movies', idsOf('movie'));
  // Must come after the films: an id asked for as a film but not found there is tried as a series,
  // which is what `asWork` relies on. Episodes are looked up through their series, and ids that
  // name none are dropped.
  const series = await portable.itemKeys('series', [
    ...idsOf('series'),
    ...idsOf('movie').filter((id) => !movies.has(id)),
    ...idsOf('series-episode').flatMap((id) => seriesIdOfEpisode(id) ?? []),
  ]);

  return ({ itemType, itemId }) => {
    switch (itemType) {
      case 'live':
        return resolved('live', channels.get(itemId));
      case 'movie':
        // The reference gets the type under which the id was found, so a series asked for as a
        // film comes back as 'series'.
        return resolved('movie', movies.get(itemId)) ?? resolved('series', series.get(itemId));
      case 'series':
        return resolved('series', series.get(itemId));
      case 'series-episode':
        return resolvedEpisode(itemId, series);
    }
  };
}

function resolved(type: 'live' | 'movie' | 'series', row: ItemKey | undefined): ResolvedItem | null {
  return row ? { ref: { type, key: row.canonicalKey }, adult: row.adult } : null;
}

/**
 * An episode has no row of its own here: key and adult flag come from its series, season and
 * number from the id. An id that can't be parsed gives null, as does an unknown series.
 */
function resolvedEpisode(id: string, series: ReadonlyMap<string, ItemKey>): ResolvedItem | null {
  const parts = parseEpisodeId(id);
  const row = parts && series.get(parts.seriesId);
  if (!parts || !row) return null;
  const { season, episode } = parts;
  return { ref: { type: 'series-episode', key: row.canonicalKey, season, episode }, adult: row.adult };
}
