/*
 * Reads channels for lists, counts, lookups by id and search, and sums up the live entries behind
 * them. Lists, counts and search all restrict through `channelWhere`, so a count agrees with the
 * list of the same filter. Conditions carry their SQL together with their parameters, which must
 * be bound in the order their placeholders appear in the final text.
 */
import { selectByIds } from '@/core/store/batches';
import {
  allOf,
  anyOf,
  anySpelling,
  type Condition,
  condition,
  containsAll,
  isAmong,
} from '@/core/store/conditions';
import type { SqlReader } from '@/core/store/sql-driver';
import type {
  CategoryCount,
  Channel,
  ChannelFilter,
  ChannelListOptions,
  LanguageCount,
  SearchedChannel,
} from './channel';
import { CHANNEL_COLUMNS, channelWhere, type StoredChannel, toChannel } from './channel-columns';

const DEFAULT_LIST_LIMIT = 10_000;

// The row id comes last so that channels of one name keep their order from page to page.
const USUAL_ORDER = 'c.popularity, c.name, c.rowid';
/**
 * SQLite sorts a false test before a true one: numbered channels come before those without a
 * number, and of two with one number the favourite comes first.
 */
const NUMBER_ORDER = `
  c.number IS NULL, c.number, c.id NOT IN (SELECT item_id FROM favorites WHERE item_type = 'live'), ${USUAL_ORDER}`;
/**
 * Takes one parameter, a moment: the channel needs a programme that ends after it.
 */
const HAS_GUIDE = `(c.epg_channel_id IS NOT NULL
  AND EXISTS (SELECT 1 FROM programs p WHERE p.epg_channel_id = c.epg_channel_id AND p.stop > ?))`;
const NO_ORDER = condition('');
const HEAD_CHANNELS_PER_WANTED = 4;

/**
 * SQLite keeps the written order of a CROSS JOIN, so the lookup starts from the few channels asked
 * for. Entries of disabled sources do not count.
 */
const LIVE_VARIANTS = `
  FROM channels c
  CROSS JOIN entries e ON e.kind = 'live' AND e.canonical_key = c.canonical_key
  CROSS JOIN sources s ON s.id = e.source_id AND s.enabled = 1`;

/**
 * Without `guideFrom` the order is by popularity. With it, channels that have a guide from that
 * moment come first, each part in number order.
 */
export async function listChannels(reader: SqlReader, options: ChannelListOptions): Promise<Channel[]> {
  const { guideFrom, limit = DEFAULT_LIST_LIMIT, offset = 0 } = options;
  const where = channelWhere(options);
  const pageOf = async (wanted: Condition, order: Condition) => {
    const rows = await reader.all<StoredChannel>(
      `SELECT ${CHANNEL_COLUMNS} FROM channels c WHERE ${wanted.sql} ORDER BY ${order.sql} LIMIT ? OFFSET ?`,
      [...wanted.params, ...order.params, limit, offset],
    );
    return rows.map(toChannel);
  };
  if (guideFrom === undefined) return pageOf(where, condition(USUAL_ORDER));

  // The first linked channels usually fill the page, which avoids looking up the guide of all the others.
  const head = condition(
    `c.rowid IN (SELECT c.rowid FROM channels c WHERE +c.epg_channel_id IS NOT NULL AND ${where.sql}
       ORDER BY ${NUMBER_ORDER} LIMIT ?)`,
    ...where.params,
    (offset + limit) * HEAD_CHANNELS_PER_WANTED,
  );
  // A page of 50 at offset 0 looks at the first 200 linked channels. When that fills the page, the
  // result equals the full query's, since both orders agree among channels with a guide. A short
  // page is dropped and the full query runs, which also brings the channels without a guide.
  const page = await pageOf(allOf(head, condition(HAS_GUIDE, guideFrom)), condition(NUMBER_ORDER));
  return page.length === limit
    ? page
    : pageOf(where, condition(`NOT ${HAS_GUIDE}, ${NUMBER_ORDER}`, guideFrom));
}

export async function countChannels(reader: SqlReader, filter: ChannelFilter): Promise<number> {
  const { sql, params } = channelWhere(filter);
  const row = await reader.get<{ count: number }>(
    `SELECT COUNT(*) AS count FROM channels c WHERE ${sql}`,
    params,
  );
  return row?.count ?? 0;
}

export function categoryCounts(reader: SqlReader, filter: ChannelFilter): Promise<CategoryCount[]> {
  // The chosen category is lifted, or the counts would cover that one alone.
  const { sql, params } = channelWhere({ ...filter, category: null });
  return reader.all(
    `SELECT c.category, COUNT(*) AS count FROM channels c WHERE ${sql} GROUP BY +c.category`,
    params,
  );
}

export function languageCounts(reader: SqlReader, filter: ChannelFilter): Promise<LanguageCount[]> {
  // `languages` still applies; only the picked ones are lifted, so that the others keep their
  // counts.
  const { sql, params } = channelWhere({ ...filter, category: null, pickLanguages: [] });
  return reader.all(
    `SELECT c.language, COUNT(*) AS count FROM channels c WHERE ${sql}
     GROUP BY +c.language ORDER BY count DESC, c.language`,
    params,
  );
}

export async function getChannels(reader: SqlReader, ids: readonly string[]): Promise<Channel[]> {
  const rows = await selectByIds<StoredChannel>(
    reader,
    ids,
    (marks) => `SELECT ${CHANNEL_COLUMNS} FROM channels c WHERE c.id IN (${marks})`,
  );
  // SQL returns rows in no promised order, so the caller's order is restored here. An id given
  // twice sorts at its last position, and one without a channel has no row.
  const positions = new Map(ids.map((id, position) => [id, position]));
  return rows.map(toChannel).sort((a, b) => (positions.get(a.id) ?? 0) - (positions.get(b.id) ?? 0));
}

export type ChannelSearch = {
  terms: readonly string[];
  filter: ChannelFilter;
  categories: readonly string[];
  limit: number;
};

export async function searchChannels(
  reader: SqlReader,
  { terms, filter, categories, limit }: ChannelSearch,
): Promise<SearchedChannel[]> {
  // With neither words nor categories, the filter alone would match and return unrelated channels.
  if (terms.length === 0 && categories.length === 0) return [];
  const byWords = terms.length > 0 && anyOf(containsAll('c.search_text', terms), hasJoinedName(terms));
  const byCategory = categories.length > 0 && isAmong('c.category', categories);
  const { sql, params } = allOf(anyOf(byWords, byCategory), channelWhere(filter));
  // A category alone may fill the limit, and leave out the very channel that was typed.
  const wordsFirst = byWords && byCategory ? condition(`${byWords.sql} DESC,`, ...byWords.params) : NO_ORDER;
  // The word condition may stand in the text twice, in WHERE and in ORDER BY, so its parameters
  // are bound twice, the second time just before the limit.
  const rows = await reader.all<StoredChannel & { searchText: string }>(
    `SELECT ${CHANNEL_COLUMNS}, c.search_text AS searchText FROM channels c
     WHERE ${sql} ORDER BY ${wordsFirst.sql} c.popularity LIMIT ?`,
    [...params, ...wordsFirst.params, limit],
  );
  return rows.map((row) => ({ ...toChannel(row), searchText: row.searchText }));
}

/** Whether one of its names begins with the terms once neither has spaces, as "france2" and "France 2" do. */
function hasJoinedName(terms: readonly string[]): Condition {
  // The bar put before the text lets the first name match like one that follows a bar: "france"
  // and "2" look for "|france2".
  return anySpelling(terms.join(''), (typed) =>
    condition(`instr('|' || replace(c.search_text, ' ', ''), ?) > 0`, `|${typed}`),
  );
}

/**
 * Takes the best success ratio among a channel's variants: 3 of 4 and 1 of 2 give 0.75. The cast
 * avoids integer division, which would give 0. Null means that no variant has attempts; a channel
 * without live entries in enabled sources is absent from the map.
 */
export async function channelReliability(
  reader: SqlReader,
  ids: readonly string[],
): Promise<Map<string, number | null>> {
  const rows = await selectByIds<{ id: string; best: number | null }>(
    reader,
    ids,
    (marks) => `
      SELECT c.id, MAX(CAST(stats.successes AS REAL) / NULLIF(stats.attempts, 0)) AS best ${LIVE_VARIANTS}
      LEFT JOIN variant_stats stats ON stats.variant_id = e.id
      WHERE c.id IN (${marks}) GROUP BY c.id`,
  );
  return new Map(rows.map(({ id, best }) => [id, best]));
}

/**
 * The longest archive among the variants wins. A channel without any is absent from the map, not
 * 0.
 */
export async function archiveDaysOfChannels(
  reader: SqlReader,
  ids: readonly string[],
): Promise<Map<string, number>> {
  const rows = await selectByIds<{ id: string; days: number }>(
    reader,
    ids,
    (marks) => `
      SELECT c.id, MAX(e.archive_days) AS days ${LIVE_VARIANTS}
      WHERE c.id IN (${marks}) AND e.archive_days > 0 GROUP BY c.id`,
  );
  return new Map(rows.map(({ id, days }) => [id, days]));
}
