/*
 * Finds episodes by title in two passes: SQL picks the rows whose title key may hold the terms,
 * then the loop folds each real title and tests it exactly. Candidates come in growing pages,
 * ordered by series, season and episode, until the limit is reached or a page comes back short.
 */
import { episodeId, searchForm, spellOut } from '@/core/base';
import type { SqlReader } from '@/core/store/sql-driver';
import { EPISODE_TITLE_KEY, EPISODE_TITLES, metaField, titleMayHold } from './episode-titles';
import { FACET_TABLES } from './tables';
import { facetWhere } from './visibility';
import type { EpisodeMatch, VodFilter } from './work';
import { type StoredWork, toSeries } from './work-row';

type EpisodeRow = StoredWork & {
  season: number;
  episode: number;
  episodeTitle: string;
  episodeMs: number | null;
};

/**
 * With a limit of 5, the first page asks for 15 rows, the second for 60 from offset 15, the third
 * for 240 from offset 75.
 */
const ROWS_PER_WANTED = 3;
// Each page starts the search over, so fixed-size pages would be very slow when most rows are rejected.
const PAGE_GROWTH = 4;

export async function searchEpisodes(
  reader: SqlReader,
  terms: readonly string[],
  filter: VodFilter,
  limit: number,
): Promise<EpisodeMatch[]> {
  // With a limit of 0 the page size would stay 0 and no page would count as short, so the loop
  // would never end. Without terms, every title would pass the exact test.
  if (terms.length === 0 || limit <= 0) return [];
  const visible = facetWhere(filter);
  const titled = titleMayHold(terms);
  const typed = terms.map(spellOut);
  const matches = new Map<string, EpisodeMatch>();
  for (let offset = 0, pageSize = limit * ROWS_PER_WANTED; ; offset += pageSize, pageSize *= PAGE_GROWTH) {
    // Sorting the series first lets the search stop at the last one it needs.
    const rows = await reader.all<EpisodeRow>(
      `WITH f AS MATERIALIZED (
         SELECT title_key, canonical_key FROM ${FACET_TABLES.series} f WHERE ${visible.sql}
         ORDER BY title_key, canonical_key LIMIT -1
       ), hits AS (
         SELECT e.rowid AS place, ${EPISODE_TITLE_KEY} AS titleKey FROM f
         CROSS JOIN entries e INDEXED BY ${EPISODE_TITLES}
           ON e.canonical_key = f.canonical_key AND e.kind = 'series-episode'
           AND e.season IS NOT NULL AND e.episode IS NOT NULL
         CROSS JOIN sources s ON s.id = e.source_id AND s.enabled = 1
         WHERE ${titled.sql} ORDER BY f.title_key, f.canonical_key, e.season, e.episode, e.rowid LIMIT ? OFFSET ?
       )
       SELECT t.*, e.season, e.episode, ${metaField('episodeTitle')} AS episodeTitle, ${metaField('durationMs')} AS episodeMs
       FROM hits CROSS JOIN entries e ON e.rowid = hits.place
       CROSS JOIN series t ON t.canonical_key = e.canonical_key
       ORDER BY t.title_key, t.canonical_key, e.season, e.episode, e.rowid`,
      [...visible.params, ...titled.params, pageSize, offset],
    );
    for (const row of rows) {
      const { season, episode, episodeTitle: title, episodeMs: durationMs } = row;
      const id = episodeId(row.id, season, episode);
      const folded = searchForm(title);
      // Several entries may be the same episode: the first whose title passes is kept, also across
      // pages.
      if (matches.has(id) || !typed.every((term) => folded.includes(term))) continue;
      matches.set(id, { series: toSeries(row), season, episode, title, durationMs });
      if (matches.size === limit) return [...matches.values()];
    }
    // A short page means that the candidates have run out, even if fewer than `limit` matched.
    if (rows.length < pageSize) return [...matches.values()];
  }
}
