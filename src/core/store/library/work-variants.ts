/*
 * Loads the variants that share given canonical keys, in a compact form made for large reads.
 * SQLite packs the matching entries of enabled sources into one JSON text per query, each entry as
 * an array without field names; workVariantsForKeys parses these texts and unpack gives the
 * positions their names back. The column order in packSql, the tuple type and the indexes in
 * unpack are therefore one contract, to be changed together.
 */
import { type AudioVersion, type EntryKind, isRecord, parseJson } from '@/core/base';
import { selectByIds } from '@/core/store/batches';
import { parseTextsOrNull } from '@/core/store/columns';
import type { SqlReader } from '@/core/store/sql-driver';
import type { VodMeta, WorkVariant } from './entry';

/**
 * The order is that of the json_array arguments in packSql, and nothing checks it at run time,
 * because the parsed text is simply cast to this type. Two swapped columns of the same type, such
 * as season and episode, would go unnoticed. audioLanguages and meta are themselves JSON kept as
 * text, so they arrive as strings inside the outer JSON and need a second parse.
 */
type PackedVariant = [
  kind: EntryKind,
  canonicalKey: string,
  displayName: string,
  logoUrl: string | null,
  language: string,
  languageConfidence: number,
  audioVersion: AudioVersion | null,
  audioLanguages: string | null,
  adult: number,
  year: number | null,
  season: number | null,
  episode: number | null,
  meta: string | null,
  locator: string,
];

// An import reads back every film and episode it wrote. One JSON text comes out of SQLite much faster
// than the thousands of values in it.
const packSql = (marks: string) => `
  SELECT json_group_array(json_array(
    e.kind, e.canonical_key, e.display_name, e.logo_url, e.language, e.language_confidence, e.audio_version,
    tracks.audio_langs, e.adult, e.year, e.season, e.episode, e.meta_json, e.locator
  ) ORDER BY e.id) AS pack
  FROM entries e
  CROSS JOIN sources s ON s.id = e.source_id AND s.enabled = 1
  LEFT JOIN variant_tracks tracks ON tracks.variant_id = e.id
  WHERE e.canonical_key IN (${marks})`;

/**
 * The result is flat and does not tell which key a variant came from, except by its canonicalKey.
 * A key without an entry in an enabled source adds nothing, and a key with several entries adds
 * one variant for each. The order by entry id holds within a pack, not across packs.
 */
export async function workVariantsForKeys(
  reader: SqlReader,
  canonicalKeys: readonly string[],
): Promise<WorkVariant[]> {
  // The aggregate has no GROUP BY, so each query returns exactly one row, even when no entry
  // matches. json_group_array then gives an empty array and not NULL, which is why pack is typed
  // as a plain string.
  const packs = await selectByIds<{ pack: string }>(reader, canonicalKeys, packSql);
  // JSON.parse may throw, but SQLite itself built this text. Only the column values inside it can
  // be malformed, and unpack handles those on its own.
  return packs.flatMap(({ pack }) => (JSON.parse(pack) as PackedVariant[]).map(unpack));
}

/**
 * Reads positions 0 to 13. A column put in the middle shifts all the indexes after it, while one
 * added at the end leaves them alone.
 */
function unpack(packed: PackedVariant): WorkVariant {
  // Position 12 is meta_json, still a text of its own after the outer parse, or null.
  const meta = parseJson(packed[12]);
  // Ends in the same form as toVariant gives for these fields: adult is true only for 1, and meta
  // is null unless it parsed to a record.
  return {
    kind: packed[0],
    canonicalKey: packed[1],
    displayName: packed[2],
    logoUrl: packed[3],
    language: packed[4],
    languageConfidence: packed[5],
    audioVersion: packed[6],
    audioLanguages: parseTextsOrNull(packed[7]),
    adult: packed[8] === 1,
    year: packed[9],
    season: packed[10],
    episode: packed[11],
    meta: isRecord(meta) ? (meta as VodMeta) : null,
    locator: packed[13],
  };
}
