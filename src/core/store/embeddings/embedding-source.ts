/*
 * Supplies the items whose descriptions are to be embedded, and tells which films or series a
 * filter lets through. `page` walks one kind in id order, the caller passing the last id it got to
 * fetch the next page. `visibleVodIds` reduces a list of ids, such as search hits, to those that
 * pass the filter.
 */
import { selectByIds } from '@/core/store/batches';
import { parseTexts, type Stored } from '@/core/store/columns';
import type { SqlReader } from '@/core/store/sql-driver';
import { WORK_TABLES } from '@/core/store/vod/tables';
import { vodWhere } from '@/core/store/vod/visibility';
import type { VodFilter, VodKind } from '@/core/store/vod/work';
import type { EmbeddingKind } from './embedding-repository';

/** What is known of an item to describe it to the model. */
export type PassageItem = {
  kind: EmbeddingKind;
  id: string;
  title: string;
  year: number | null;
  genres: string[];
  plot: string | null;
  category: string | null;
};

/**
 * Films, series and channels are selected with the same column names, NULL standing in for what a
 * table does not have, so `page` can treat them alike.
 */
const WORK_COLUMNS = 'id, title, year, genres_json AS genres, plot, NULL AS category';
const SELECTS: Record<EmbeddingKind, string> = {
  movie: `SELECT ${WORK_COLUMNS} FROM movies`,
  series: `SELECT ${WORK_COLUMNS} FROM series`,
  channel: 'SELECT id, name AS title, NULL AS year, NULL AS genres, NULL AS plot, category FROM channels',
};

/** The items that the semantic index is built from. */
export class EmbeddingSource {
  constructor(private readonly reader: SqlReader) {}

  /** The next items in id order. Adult ones are never returned. */
  async page(kind: EmbeddingKind, after: string | null, limit: number): Promise<PassageItem[]> {
    // The plus before `adult` keeps SQLite from choosing an index on that column, so that it can
    // walk the ids in order and stop at the limit.
    const rows = await this.reader.all<Stored<Omit<PassageItem, 'kind'>, never, 'genres'>>(
      `${SELECTS[kind]} WHERE +adult = 0 AND id > ? ORDER BY id LIMIT ?`,
      [after ?? '', limit],
    );
    // Channels have NULL genres, which become an empty list.
    return rows.map((row) => ({ kind, ...row, genres: parseTexts(row.genres) }));
  }

  async visibleVodIds(kind: VodKind, ids: readonly string[], filter: VodFilter): Promise<Set<string>> {
    // The prefix has to match the alias `t` in the query below.
    const { sql, params } = vodWhere(filter, 't.');
    const sqlFor = (marks: string) =>
      `SELECT t.id FROM ${WORK_TABLES[kind]} t WHERE t.id IN (${marks}) AND ${sql}`;
    // Ids that are unknown or filtered out are simply missing from the set, which keeps no order.
    return new Set((await selectByIds<{ id: string }>(this.reader, ids, sqlFor, params)).map(({ id }) => id));
  }
}
