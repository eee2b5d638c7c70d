import { episodeId, fold, searchForm, spellOut } from '@/core/base';
import { allOf, anyOf, anySpelling, type Condition, condition } from '@/core/store/conditions';
import type { SqlReader } from '@/core/store/sql-driver';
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

const ROWS_PER_WANTED = 3;
// Each page starts the search over, so fixed-size pages would be very slow when most rows are rejected.
const PAGE_GROWTH = 4;
const MAX_PATTERN_LETTERS = 24;
const LATIN_BLOCKS = [
  [0x2b, 0x24f],
  [0x1e00, 0x1eff],
] as const;
const HAS_LOOSE_ACCENT = '*[\u0300-\u036f]*';
const HAS_OTHER_SCRIPT = '*[^\u0001-\u024f\u2000-\u206f]*';

const metaField = (name: string) =>
  `CASE WHEN json_valid(e.meta_json) THEN json_extract(e.meta_json, '$.${name}') END`;

export async function searchEpisodes(
  reader: SqlReader,
  terms: readonly string[],
  filter: VodFilter,
  limit: number,
): Promise<EpisodeMatch[]> {
  if (terms.length === 0 || limit <= 0) return [];
  const visible = facetWhere(filter);
  const titled = allOf(...terms.map((term) => anySpelling(term, titleMayHold)));
  const typed = terms.map(spellOut);
  const matches = new Map<string, EpisodeMatch>();
  for (let offset = 0, pageSize = limit * ROWS_PER_WANTED; ; offset += pageSize, pageSize *= PAGE_GROWTH) {
    // Sorting the series first lets the search stop at the last one it needs.
    const rows = await reader.all<EpisodeRow>(
      `WITH f AS MATERIALIZED (
         SELECT title_key, canonical_key FROM ${FACET_TABLES.series} f WHERE ${visible.sql}
         ORDER BY title_key, canonical_key LIMIT -1)
       SELECT t.*, e.season, e.episode, ${metaField('episodeTitle')} AS episodeTitle, ${metaField('durationMs')} AS episodeMs
       FROM f
       CROSS JOIN entries e INDEXED BY entries_episodes
         ON e.canonical_key = f.canonical_key AND e.kind = 'series-episode'
         AND e.season IS NOT NULL AND e.episode IS NOT NULL
       CROSS JOIN sources s ON s.id = e.source_id AND s.enabled = 1
       CROSS JOIN series t ON t.canonical_key = f.canonical_key
       WHERE ${titled.sql} ORDER BY f.title_key, f.canonical_key, e.season, e.episode, e.id LIMIT ? OFFSET ?`,
      [...visible.params, ...titled.params, pageSize, offset],
    );
    for (const row of rows) {
      const { season, episode, episodeTitle: title, episodeMs: durationMs } = row;
      const id = episodeId(row.id, season, episode);
      const folded = searchForm(title);
      if (matches.has(id) || !typed.every((term) => folded.includes(term))) continue;
      matches.set(id, { series: toSeries(row), season, episode, title, durationMs });
      if (matches.size === limit) return [...matches.values()];
    }
    if (rows.length < pageSize) return [...matches.values()];
  }
}

/**
 * SQLite cannot fold a text, so each letter of the term becomes the set of those that fold to it. What that
 * can't decide (other scripts, combining accents) is passed on to the exact test.
 */
function titleMayHold(term: string): Condition {
  const letters = [...term].slice(0, MAX_PATTERN_LETTERS).map(latinSpellingsOf);
  const pattern = `*${letters.map((spellings) => (spellings ? `[${spellings}]` : '*')).join('')}*`;
  const titleIs = (glob: string) => condition('episodeTitle GLOB ?', glob);
  return allOf(
    anyOf(titleIs(pattern.replace(/\*+/g, '*')), titleIs(HAS_LOOSE_ACCENT)),
    letters.includes(null) && titleIs(HAS_OTHER_SCRIPT),
  );
}

let latinSpellings: Map<string, string> | undefined;

function latinSpellingsOf(letter: string): string | null {
  latinSpellings ??= listLatinSpellings();
  const spellings = latinSpellings.get(letter);
  return spellings ? letter + spellings : null;
}

function listLatinSpellings(): Map<string, string> {
  const spellings = new Map<string, string>();
  for (const [first, last] of LATIN_BLOCKS) {
    for (let code = first; code <= last; code++) {
      const spelling = String.fromCharCode(code);
      const letter = fold(spelling);
      spellings.set(letter, (spellings.get(letter) ?? '') + spelling);
    }
  }
  return spellings;
}
