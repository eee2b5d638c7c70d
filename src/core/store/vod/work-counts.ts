/*
 * Counts the works and episodes that a filter shows, with aggregate queries over the facet table
 * of a kind. Each query gives that table the alias `f`, which the conditions written here rely on.
 * Plain and adult counts differ only in their condition and share one query for works and
 * versions, while episodes and the tally run their own. Nothing is kept between calls, so each one
 * reads the database again.
 */
import { parseTexts } from '@/core/store/columns';
import { allOf, type Condition, condition } from '@/core/store/conditions';
import type { SqlReader } from '@/core/store/sql-driver';
import { FACET_TABLES } from './tables';
import { holdsWords } from './title-match';
import { facetWhere } from './visibility';
import type { VodCount, VodFilter, VodKind, VodTally } from './work';
import { LANGUAGE_CODE } from './work-list';

export function countWorks(
  reader: SqlReader,
  kind: VodKind,
  filter: VodFilter,
  terms: readonly string[],
  asTyped = false,
): Promise<VodCount> {
  return countWhere(reader, kind, allOf(facetWhere(filter), holdsWords(terms, asTyped)));
}

/**
 * The copy of the filter has `includeAdult` switched on, so that its other restrictions still hold
 * while `f.adult = 1` picks the works to count.
 */
export async function countAdultWorks(reader: SqlReader, kind: VodKind, filter: VodFilter): Promise<number> {
  const adult = allOf(condition('f.adult = 1'), facetWhere({ ...filter, includeAdult: true }));
  return (await countWhere(reader, kind, adult)).items;
}

/** Null while those of some series are unknown: a panel lists them only when asked. */
export async function countEpisodes(reader: SqlReader, filter: VodFilter): Promise<number | null> {
  const { sql, params } = facetWhere(filter);
  const row = await reader.get<{ total: number | null; unlisted: number }>(
    `SELECT SUM(f.episode_count) AS total, COUNT(*) - COUNT(f.episode_count) AS unlisted
     FROM ${FACET_TABLES.series} f WHERE ${sql}`,
    params,
  );
  // SUM skips nulls, so a partial sum would pass for a complete one: counts of 10, 8 and null give
  // a total of 18 with `unlisted` at 1, and the answer is null. Without a matching series the sum
  // itself is null but `unlisted` is 0, which gives 0.
  return row && row.unlisted > 0 ? null : (row?.total ?? 0);
}

/** One look at the works gives all their counts. */
export async function tallyWorks(reader: SqlReader, kind: VodKind, filter: VodFilter): Promise<VodTally> {
  const { sql, params } = facetWhere(filter);
  // A work falls into exactly one pair of genre list and language list, so adding up the groups
  // counts it once.
  const groups = await reader.all<{ genres: string; languages: string; works: number; versions: number }>(
    `SELECT f.genres_json AS genres, f.audio_langs AS languages, COUNT(*) AS works, SUM(f.variant_count) AS versions
     FROM ${FACET_TABLES[kind]} f WHERE ${sql} GROUP BY 1, 2`,
    params,
  );
  const genres = countMembers(groups.map(({ genres, works }) => [genres, works]));
  const languages = countMembers(groups.map(({ languages, works }) => [languages, works]));
  return {
    items: groups.reduce((total, { works }) => total + works, 0),
    versions: groups.reduce((total, { versions }) => total + versions, 0),
    genres: genres.map(([genre, count]) => ({ genre, count })),
    languages: languages
      .filter(([code]) => LANGUAGE_CODE.test(code))
      .map(([code, count]) => ({ code, count })),
  };
}

async function countWhere(reader: SqlReader, kind: VodKind, { sql, params }: Condition): Promise<VodCount> {
  const row = await reader.get<{ items: number; versions: number | null }>(
    `SELECT COUNT(*) AS items, SUM(f.variant_count) AS versions FROM ${FACET_TABLES[kind]} f WHERE ${sql}`,
    params,
  );
  // SUM over no rows is null, hence the 0 for versions.
  return { items: row?.items ?? 0, versions: row?.versions ?? 0 };
}

/** Works by member of their JSON list, most first. Many works share a list, so each is parsed once. */
function countMembers(groups: readonly (readonly [list: string, works: number])[]): [string, number][] {
  const lists = new Map<string, number>();
  for (const [list, works] of groups) lists.set(list, (lists.get(list) ?? 0) + works);
  const counts = new Map<string, number>();
  for (const [list, works] of lists) {
    // The set keeps a list that repeats a member from counting its works twice.
    for (const member of new Set(parseTexts(list))) counts.set(member, (counts.get(member) ?? 0) + works);
  }
  // Equal counts are ordered by name, so the result doesn't depend on the order of the groups. Two
  // names are never equal here, as they are the keys of a map.
  return [...counts].sort(([a, countA], [b, countB]) => countB - countA || (a < b ? -1 : 1));
}
