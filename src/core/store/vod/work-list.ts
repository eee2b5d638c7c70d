/*
 * Reads pages of works in a chosen order, or the works nearest to a typed text. Both ways build
 * one condition from the filter and options, then try it on a small set of likely works before
 * they try it on all. The small set's answer counts only when it fills the page; otherwise the
 * full query decides. Keys are picked in the facet table, and whole rows are read from the work
 * table just for those.
 */
import { allOf, anyOf, type Condition, condition, containsAllFolded } from '@/core/store/conditions';
import type { SqlReader } from '@/core/store/sql-driver';
import { FACET_TABLES, WORK_TABLES } from './tables';
import { firstTitles, holdsWords, titleDistance } from './title-match';
import { facetWhere } from './visibility';
import type { FoundWork, VodFilter, VodItem, VodKind, VodListOptions, VodSort } from './work';
import { type StoredWork, toVodItem } from './work-row';

const DEFAULT_LIMIT = 60;
export const LANGUAGE_CODE = /^[a-z]{2}$/;

// The key comes last so that works of one title keep their order from page to page.
const BY_TITLE = 'title_key, canonical_key';
const YEAR_ORDERS = { year: `year DESC, added_at DESC, ${BY_TITLE}`, 'year-asc': `year ASC, ${BY_TITLE}` };
/**
 * `x IS NULL` is 0 for known values and 1 for nulls, so works without the value come last in
 * either direction. SQLite would otherwise put nulls first in an ascending order.
 */
const ORDERS: Record<VodSort, string> = {
  recent: `added_at IS NULL, added_at DESC, ${BY_TITLE}`,
  rating: `rating IS NULL, rating DESC, ${BY_TITLE}`,
  year: `year IS NULL, ${YEAR_ORDERS.year}`,
  'year-asc': `year IS NULL, ${YEAR_ORDERS['year-asc']}`,
  title: BY_TITLE,
};

const HEAD_WORKS_PER_WANTED = 12;
const HEAD_GROWTH = 5;
const MAX_HEAD_SIZE = 5000;
const MAX_TEXT_HEAD_SIZE = 1000;

export async function listWorks(
  reader: SqlReader,
  kind: VodKind,
  filter: VodFilter,
  options: VodListOptions,
): Promise<VodItem[]> {
  // `readPage` gets the raw options and applies the same defaults itself. The two must agree, or a
  // full page wouldn't be recognised below.
  const { sort = 'title', limit = DEFAULT_LIMIT, offset = 0 } = options;
  const head = headQuery(kind, sort, filter);
  const wanted = wantedWorks(kind, filter, options);
  // Most pages are filled by the first works of their order.
  for (const headSize of head ? headSizes(offset + limit, options) : []) {
    const inHead = condition(`f.canonical_key IN (${head} LIMIT ?)`, headSize);
    const page = await readPage(reader, kind, options, allOf(inHead, wanted));
    // The head is the start of the same order, so no work outside it could belong before those
    // found. A shorter page may only mean that the head ran out, so a larger one or the full read
    // follows.
    if (page.length === limit) return page;
  }
  return readPage(reader, kind, options, wanted);
}

/** The works that hold every term, those whose title is or begins with the typed words first. */
export async function findWorks(
  reader: SqlReader,
  kind: VodKind,
  filter: VodFilter,
  terms: readonly string[],
  limit: number,
  asTyped = false,
): Promise<FoundWork[]> {
  const wanted = wantedWorks(kind, filter, { terms, asTyped });
  // Enough titles begin with a short text, and an index finds those.
  const first = filter.includeAdult ? null : firstTitles(kind, terms, limit * HEAD_WORKS_PER_WANTED);
  // A short page isn't enough: works that hold the terms elsewhere in their text may still be
  // missing from it.
  const page = first && (await readNearest(reader, kind, terms, limit, allOf(first, wanted)));
  return page?.length === limit ? page : readNearest(reader, kind, terms, limit, wanted);
}

/**
 * The inner query ranks and cuts on the facet table, and the join then fetches whole rows for at
 * most `limit` keys. CROSS JOIN makes SQLite go through the hits first. The outer ORDER BY is
 * needed because a join promises no order. Parameters follow their places in the text: distance,
 * condition, limit.
 */
async function readNearest(
  reader: SqlReader,
  kind: VodKind,
  terms: readonly string[],
  limit: number,
  wanted: Condition,
): Promise<FoundWork[]> {
  const distance = titleDistance(terms);
  const rows = await reader.all<StoredWork & { distance: number }>(
    `SELECT w.*, hit.distance FROM (
       SELECT canonical_key, ${distance.sql} AS distance FROM ${FACET_TABLES[kind]} f
       WHERE ${wanted.sql} ORDER BY distance, ${BY_TITLE} LIMIT ?
     ) hit CROSS JOIN ${WORK_TABLES[kind]} w ON w.canonical_key = hit.canonical_key
     ORDER BY hit.distance, w.title_key, w.canonical_key`,
    [...distance.params, ...wanted.params, limit],
  );
  return rows.map((row) => ({ item: toVodItem(kind, row), distance: row.distance }));
}

async function readPage(
  reader: SqlReader,
  kind: VodKind,
  { sort = 'title', limit = DEFAULT_LIMIT, offset = 0 }: VodListOptions,
  { sql, params }: Condition,
): Promise<VodItem[]> {
  // Used twice: inside to choose the page, outside because IN loses the order. Its columns must
  // therefore exist in both tables.
  const order = ORDERS[sort];
  const rows = await reader.all<StoredWork>(
    `SELECT * FROM ${WORK_TABLES[kind]} WHERE canonical_key IN (
       SELECT canonical_key FROM ${FACET_TABLES[kind]} f WHERE ${sql} ORDER BY ${order} LIMIT ? OFFSET ?
     ) ORDER BY ${order}`,
    [...params, limit, offset],
  );
  return rows.map((row) => toVodItem(kind, row));
}

/**
 * Skipped works count too, since the head must reach past the offset. For 60 works from offset 0
 * the sizes are 720 and 3600; from offset 60 they are 1440 and 7200, and the second is dropped as
 * over 5000. With terms, 720 is tried alone, and 1440 not at all.
 */
function headSizes(wantedCount: number, { terms = [] }: VodListOptions): number[] {
  const first = wantedCount * HEAD_WORKS_PER_WANTED;
  // A text is either in most works or in very few, so a long head would rarely be enough.
  if (terms.length > 0) return first <= MAX_TEXT_HEAD_SIZE ? [first] : [];
  return [first, first * HEAD_GROWTH].filter((size) => size <= MAX_HEAD_SIZE);
}

/** The keys of the works from the start of an order, where an index can give them. */
function headQuery(kind: VodKind, sort: VodSort, filter: VodFilter): string | null {
  // Undated works come last in these orders, so a head without them is still the start. Adult
  // works may be in it, and the wanted condition is applied to them afterwards.
  if (sort === 'year' || sort === 'year-asc') {
    return `SELECT canonical_key FROM ${FACET_TABLES[kind]} WHERE year IS NOT NULL ORDER BY ${YEAR_ORDERS[sort]}`;
  }
  // The head below holds no adult works, so for a filter that includes them it would leave gaps in
  // the order.
  if (filter.includeAdult) return null;
  return `SELECT canonical_key FROM ${WORK_TABLES[kind]} WHERE adult = 0 ORDER BY ${ORDERS[sort]}`;
}

function wantedWorks(kind: VodKind, filter: VodFilter, options: VodListOptions): Condition {
  const {
    adultOnly = false,
    genre,
    anyGenre,
    hasGenre = false,
    language,
    yearFrom = null,
    yearTo = null,
    knownDuration = false,
    terms = [],
    asTyped = false,
    wholeWords = false,
  } = options;
  const { minDurationMs = null, maxDurationMs = null } = options;
  // The quotes that JSON.stringify adds make the whole member match: `"Crime"` isn't found in
  // `["True Crime"]`.
  const lists = (column: string, member: string) =>
    condition(`instr(${column}, ?) > 0`, JSON.stringify(member));
  // A language that isn't two lowercase letters matches nothing instead of being ignored, whereas
  // `adultOnly` has no effect unless the filter includes adult works. Years and durations are
  // compared with null, so a bound of 0 still applies. An upper bound on duration also demands one
  // above 0, or films stored with 0 would pass as short. Whole words are sought with a space on
  // each side: " war " isn't in " warm ", and the padded text lets its first and last words match.
  return allOf(
    facetWhere(filter),
    adultOnly && filter.includeAdult && condition('f.adult = 1'),
    !!language && (LANGUAGE_CODE.test(language) ? lists('f.audio_langs', language) : condition('0')),
    !!genre && lists('f.genres_json', genre),
    !!anyGenre && anyOf(...anyGenre.map((name) => lists('f.genres_json', name))),
    hasGenre && condition(`f.genres_json <> '[]'`),
    yearFrom !== null && condition('f.year >= ?', yearFrom),
    yearTo !== null && condition('f.year <= ?', yearTo),
    kind === 'movie' && minDurationMs !== null && condition('f.duration_ms >= ?', minDurationMs),
    kind === 'movie' && (knownDuration || maxDurationMs !== null) && condition('f.duration_ms > 0'),
    kind === 'movie' && maxDurationMs !== null && condition('f.duration_ms <= ?', maxDurationMs),
    holdsWords(terms, asTyped),
    wholeWords &&
      containsAllFolded(
        `' ' || f.search_text || ' '`,
        terms.map((term) => ` ${term} `),
      ),
  );
}
