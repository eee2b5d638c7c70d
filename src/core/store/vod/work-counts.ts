import { parseTexts } from '@/core/store/columns';
import { allOf, type Condition, condition } from '@/core/store/conditions';
import type { SqlReader } from '@/core/store/sql-driver';
import { FACET_TABLES } from './tables';
import { holdsWords } from './title-match';
import { facetWhere } from './visibility';
import type { AudioLanguageCount, GenreCount, VodCount, VodFilter, VodKind } from './work';
import { LANGUAGE_CODE } from './work-list';

export function countWorks(
  reader: SqlReader,
  kind: VodKind,
  filter: VodFilter,
  terms: readonly string[],
): Promise<VodCount> {
  return countWhere(reader, kind, allOf(facetWhere(filter), holdsWords(terms)));
}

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
  return row && row.unlisted > 0 ? null : (row?.total ?? 0);
}

export async function countByGenre(
  reader: SqlReader,
  kind: VodKind,
  filter: VodFilter,
): Promise<GenreCount[]> {
  const counts = await countByMember(reader, kind, filter, 'genres_json');
  return counts.map(([genre, count]) => ({ genre, count }));
}

export async function countByLanguage(
  reader: SqlReader,
  kind: VodKind,
  filter: VodFilter,
): Promise<AudioLanguageCount[]> {
  const counts = await countByMember(reader, kind, filter, 'audio_langs');
  return counts.filter(([code]) => LANGUAGE_CODE.test(code)).map(([code, count]) => ({ code, count }));
}

async function countWhere(reader: SqlReader, kind: VodKind, { sql, params }: Condition): Promise<VodCount> {
  const row = await reader.get<{ items: number; versions: number | null }>(
    `SELECT COUNT(*) AS items, SUM(f.variant_count) AS versions FROM ${FACET_TABLES[kind]} f WHERE ${sql}`,
    params,
  );
  return { items: row?.items ?? 0, versions: row?.versions ?? 0 };
}

/** Visible works by member of a JSON list, most first. Many works share a list, so each is parsed once. */
async function countByMember(
  reader: SqlReader,
  kind: VodKind,
  filter: VodFilter,
  column: 'genres_json' | 'audio_langs',
): Promise<[string, number][]> {
  const { sql, params } = facetWhere(filter);
  const lists = await reader.all<{ list: string; works: number }>(
    `SELECT f.${column} AS list, COUNT(*) AS works FROM ${FACET_TABLES[kind]} f
     WHERE ${sql} AND list <> '[]' GROUP BY list`,
    params,
  );
  const counts = new Map<string, number>();
  for (const { list, works } of lists) {
    for (const member of new Set(parseTexts(list))) counts.set(member, (counts.get(member) ?? 0) + works);
  }
  return [...counts].sort(([a, countA], [b, countB]) => countB - countA || (a < b ? -1 : 1));
}
