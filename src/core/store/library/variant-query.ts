/*
 * Reads variants from SQLite and turns each row into the object the program uses. A caller appends
 * its own WHERE to the SELECT, runs it, and passes each row to toVariant; the AS names in the SQL,
 * the keys of the row type and the fields read there must agree, since the compiler cannot see
 * into the SQL text. In SQLite, CROSS JOIN also fixes the join order, so entries are read before
 * their sources. Statistics and tracks come through LEFT JOINs, so an entry that was never played
 * or probed still gives a row.
 */
import { isRecord, parseJson } from '@/core/base';
import { parseHeaders, parseTextsOrNull, type Stored } from '@/core/store/columns';
import type { Variant, VodMeta } from './entry';
import { languageStatusOf } from './language-status';

/** Callers add their condition. Entries of a disabled source are never variants. */
export const VARIANT_SELECT = `
  SELECT e.id, e.source_id AS sourceId, e.entry_key AS entryKey, e.kind, e.canonical_key AS canonicalKey,
    e.raw_name AS rawName, e.raw_group AS rawGroup, e.display_name AS displayName, e.known, e.locator,
    e.logo_url AS logoUrl, e.tvg_id AS tvgId, e.channel_number AS channelNumber, e.language,
    e.language_confidence AS languageConfidence, e.language_status AS languageStatus, e.country, e.category,
    e.category_confidence AS categoryConfidence, e.quality, e.codec, e.audio_version AS audioVersion,
    e.backup, e.adult, e.popularity, e.year, e.season, e.episode, e.headers_json AS headers,
    e.meta_json AS meta, e.content_hash AS contentHash, e.archive_days AS archiveDays,
    s.priority AS sourcePriority, COALESCE(stats.attempts, 0) AS attempts,
    COALESCE(stats.successes, 0) AS successes, stats.last_startup_ms AS lastStartupMs,
    tracks.audio_langs AS audioLanguages, tracks.subtitle_langs AS subtitleLanguages,
    tracks.origin AS trackOrigin
  FROM entries e
  CROSS JOIN sources s ON s.id = e.source_id AND s.enabled = 1
  LEFT JOIN variant_stats stats ON stats.variant_id = e.id
  LEFT JOIN variant_tracks tracks ON tracks.variant_id = e.id`;

/**
 * The first list names the flags, stored as numbers, and the second the columns stored as text
 * that has to be parsed. toVariant has to convert each of these seven; a new column of either sort
 * belongs in its list here, in the SELECT and in toVariant.
 */
export type VariantRow = Stored<
  Variant,
  'known' | 'backup' | 'adult',
  'headers' | 'meta' | 'audioLanguages' | 'subtitleLanguages'
>;

/**
 * Copies field by field, so a column that is added to the SELECT alone does not reach the result.
 * Without a row in variant_stats, attempts and successes are 0 through COALESCE while
 * lastStartupMs stays null: 0 attempts means never tried, not failed.
 */
export function toVariant(row: VariantRow): Variant {
  // Parsed ahead of the object because the result is used twice below, once for the check and once
  // as the value. Only its being a record is checked; the cast to VodMeta does not verify the
  // fields inside.
  const meta = parseJson(row.meta);
  // A flag is true for exactly 1, so 0 gives false. trackOrigin lets through just the two values
  // it knows: a variant without a row in variant_tracks has null there, and so does one with any
  // other text.
  return {
    id: row.id,
    sourceId: row.sourceId,
    entryKey: row.entryKey,
    kind: row.kind,
    canonicalKey: row.canonicalKey,
    rawName: row.rawName,
    rawGroup: row.rawGroup,
    displayName: row.displayName,
    known: row.known === 1,
    locator: row.locator,
    logoUrl: row.logoUrl,
    tvgId: row.tvgId,
    channelNumber: row.channelNumber,
    language: row.language,
    languageConfidence: row.languageConfidence,
    languageStatus: languageStatusOf(row.languageStatus),
    country: row.country,
    category: row.category,
    categoryConfidence: row.categoryConfidence,
    quality: row.quality,
    codec: row.codec,
    audioVersion: row.audioVersion,
    backup: row.backup === 1,
    adult: row.adult === 1,
    popularity: row.popularity,
    year: row.year,
    season: row.season,
    episode: row.episode,
    headers: parseHeaders(row.headers),
    meta: isRecord(meta) ? (meta as VodMeta) : null,
    contentHash: row.contentHash,
    archiveDays: row.archiveDays,
    sourcePriority: row.sourcePriority,
    attempts: row.attempts,
    successes: row.successes,
    lastStartupMs: row.lastStartupMs,
    audioLanguages: parseTextsOrNull(row.audioLanguages),
    subtitleLanguages: parseTextsOrNull(row.subtitleLanguages),
    trackOrigin: row.trackOrigin === 'header' || row.trackOrigin === 'playback' ? row.trackOrigin : null,
  };
}
