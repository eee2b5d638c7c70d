/*
 * Turns a normalized entry into the row that the store keeps. `contentOf` gathers the fields,
 * `toEntryRow` hashes them as JSON, and only then are the language status and the hash itself
 * added. Equal content therefore gives an equal hash, by which a changed entry can be told.
 */
import { hash53, toBase36 } from '@/core/base';
import { archiveDaysOfExtra, type NormalizedEntry } from '@/core/catalogue';
import type { RawEntry } from '@/core/sources';
import { type EntryRow, languageStatusForConfidence } from '@/core/store';

/**
 * What the hash covers. The status is left out because it follows from the confidence, which is
 * covered already.
 */
type EntryContent = Omit<EntryRow, 'languageStatus' | 'contentHash'>;

export function toEntryRow(sourceId: string, entry: NormalizedEntry): EntryRow {
  const content = contentOf(sourceId, entry);
  const contentHash = toBase36(hash53(JSON.stringify(content)));
  return { ...content, languageStatus: languageStatusForConfidence(content.languageConfidence), contentHash };
}

/**
 * Keeps tiny differences in a confidence out of the hash: 0.70004 and 0.7 both give 0.7. The
 * language status is read from the rounded value too.
 */
export function toThousandth(confidence: number): number {
  return Math.round(confidence * 1000) / 1000;
}

// The order of the fields is part of the stored hash: another order makes every entry look changed.
function contentOf(sourceId: string, entry: NormalizedEntry): EntryContent {
  const { raw } = entry;
  const content: EntryContent = {
    sourceId,
    entryKey: entry.entryKey,
    kind: entry.kind,
    canonicalKey: entry.canonicalKey,
    rawName: raw.name,
    rawGroup: raw.group,
    displayName: entry.displayName,
    known: entry.name.known,
    locator: raw.locator,
    logoUrl: raw.logoUrl,
    tvgId: raw.tvgId,
    channelNumber: raw.channelNumber,
    language: entry.language.language,
    languageConfidence: toThousandth(entry.language.confidence),
    country: entry.country,
    category: entry.category.category,
    categoryConfidence: toThousandth(entry.category.confidence),
    quality: entry.quality,
    codec: entry.codec,
    audioVersion: entry.audioVersion,
    backup: entry.backup,
    adult: entry.adult,
    popularity: entry.popularity,
    year: entry.year,
    season: entry.episode?.season ?? null,
    episode: entry.episode?.episode ?? null,
    headers: headersOf(raw.extra),
    meta: entry.meta,
  };
  const archiveDays = entry.kind === 'live' ? archiveDaysOfExtra(raw.extra) : 0;
  // The field is left out rather than set to 0, so an entry without catch-up hashes the same
  // whether its list says 0 or nothing.
  if (archiveDays > 0) content.archiveDays = archiveDays;
  return content;
}

/**
 * The keys that start with "http-" win over the short ones. Only headers with a value are set, and
 * null stands for none at all.
 */
export function headersOf(extra: RawEntry['extra']): EntryRow['headers'] {
  const userAgent = extra['http-user-agent'] ?? extra['user-agent'];
  const referrer = extra['http-referrer'] ?? extra.referrer;
  if (!userAgent && !referrer) return null;
  return { ...(userAgent && { 'User-Agent': userAgent }), ...(referrer && { Referer: referrer }) };
}
