/*
 * Holds what the channel queries share: the column list, the conversion of a row into a `Channel`,
 * and the filter as an SQL condition. A query selects `CHANNEL_COLUMNS`, restricts with
 * `channelWhere` and passes each row through `toChannel`. The column aliases must match the fields
 * that `toChannel` reads.
 */
import { parseTexts, type Stored } from '@/core/store/columns';
import { allOf, type Condition, condition, isAmong } from '@/core/store/conditions';
import { isNotHidden } from '@/core/store/sources/hidden-lists';
import type { Channel, ChannelFilter } from './channel';

/** Every channel query names the table `c`. */
export const CHANNEL_COLUMNS = `
  c.id, c.canonical_key AS canonicalKey, c.name, c.logo_url AS logoUrl, c.category, c.language, c.country,
  c.number, c.tvg_ids AS tvgIds, c.epg_channel_id AS epgChannelId, c.variant_count AS variantCount,
  c.popularity, c.adult, c.epg_match AS epgMatch, c.first_seen_at AS firstSeenAt`;

export type StoredChannel = Stored<Channel, 'adult', 'tvgIds'>;

/**
 * The table keeps `adult` as a number and `tvgIds` as text; the other fields pass through
 * unchanged.
 */
export function toChannel(row: StoredChannel): Channel {
  return {
    id: row.id,
    canonicalKey: row.canonicalKey,
    name: row.name,
    logoUrl: row.logoUrl,
    category: row.category,
    language: row.language,
    country: row.country,
    number: row.number,
    epgChannelId: row.epgChannelId,
    variantCount: row.variantCount,
    popularity: row.popularity,
    adult: row.adult === 1,
    tvgIds: parseTexts(row.tvgIds),
    epgMatch: row.epgMatch,
    firstSeenAt: row.firstSeenAt,
  };
}

export function channelWhere(filter: ChannelFilter): Condition {
  const { languages, pickLanguages = [], includeAdult, adultOnly = false, category } = filter;
  // Without a language the browse index narrows nothing, and walking it is ten times slower than the table.
  const adult = languages === null ? '+c.adult' : 'c.adult';
  // Both language lists apply together: `languages` of fr and en with `pickLanguages` of en leaves
  // en. A null `languages` restricts nothing. `adultOnly` counts only when `includeAdult` is set;
  // otherwise adult channels are left out.
  return allOf(
    languages !== null && isAmong('c.language', languages),
    pickLanguages.length > 0 && isAmong('c.language', pickLanguages),
    includeAdult ? adultOnly && condition(`${adult} = 1`) : condition(`${adult} = 0`),
    !!category && condition('c.category = ?', category),
    isNotHidden('c.id'),
  );
}
