/*
 * Reads the entries of enabled sources that carry the given canonical keys and returns them as
 * variants. Each batch of keys comes back as one JSON text of arrays without field names, so
 * position is the only link between the SQL, the tuple type and the unpacking by index: a new
 * column has to go into all three at the same place.
 */
import type { CategoryId } from '@/core/base';
import { selectByIds } from '@/core/store/batches';
import type { SqlReader } from '@/core/store/sql-driver';
import type { ChannelVariant } from './entry';

type PackedVariant = [
  id: string,
  canonicalKey: string,
  displayName: string,
  known: number,
  logoUrl: string | null,
  tvgId: string | null,
  channelNumber: number | null,
  language: string,
  languageConfidence: number,
  country: string | null,
  category: CategoryId,
  categoryConfidence: number,
  popularity: number,
  adult: number,
];

// Packed for the same reason as the variants of films and series.
const packSql = (marks: string) => `
  SELECT json_group_array(json_array(
    e.id, e.canonical_key, e.display_name, e.known, e.logo_url, e.tvg_id, e.channel_number, e.language,
    e.language_confidence, e.country, e.category, e.category_confidence, e.popularity, e.adult
  ) ORDER BY e.id) AS pack
  FROM entries e
  CROSS JOIN sources s ON s.id = e.source_id AND s.enabled = 1
  WHERE e.canonical_key IN (${marks})`;

export async function channelVariantsForKeys(
  reader: SqlReader,
  canonicalKeys: readonly string[],
): Promise<ChannelVariant[]> {
  // An aggregate without GROUP BY gives a row even when nothing matches; its pack is then '[]' and
  // adds no variant. The order by id holds within one pack.
  const packs = await selectByIds<{ pack: string }>(reader, canonicalKeys, packSql);
  return packs.flatMap(({ pack }) => (JSON.parse(pack) as PackedVariant[]).map(unpack));
}

function unpack(packed: PackedVariant): ChannelVariant {
  return {
    id: packed[0],
    canonicalKey: packed[1],
    displayName: packed[2],
    known: packed[3] === 1,
    logoUrl: packed[4],
    tvgId: packed[5],
    channelNumber: packed[6],
    language: packed[7],
    languageConfidence: packed[8],
    country: packed[9],
    category: packed[10],
    categoryConfidence: packed[11],
    popularity: packed[12],
    adult: packed[13] === 1,
  };
}
