import type { AudioVersion, CategoryId, Codec, EntryKind, Quality } from '@/core/base';
import type { LanguageStatus } from './language-status';

/** The details of a film, a series or an episode. A field is present only when it has a value. */
export type VodMeta = {
  plot?: string;
  genres?: string[];
  /** Out of 10. */
  rating?: number;
  addedAt?: number;
  durationMs?: number;
  backdropUrl?: string;
  credits?: string;
  directors?: string[];
  cast?: string[];
  releaseDate?: string;
  trailerId?: string;
  episodeTitle?: string;
  seriesRef?: string;
};

/** One entry of one source, as the import provides it. */
export type EntryRow = {
  sourceId: string;
  entryKey: string;
  kind: EntryKind;
  canonicalKey: string;
  rawName: string;
  rawGroup: string | null;
  displayName: string;
  known: boolean;
  /** The stream address, with placeholders where the credentials go. */
  locator: string;
  logoUrl: string | null;
  tvgId: string | null;
  channelNumber: number | null;
  language: string;
  languageConfidence: number;
  languageStatus: LanguageStatus;
  country: string | null;
  category: CategoryId;
  categoryConfidence: number;
  quality: Quality | null;
  codec: Codec | null;
  audioVersion: AudioVersion | null;
  backup: boolean;
  adult: boolean;
  popularity: number;
  year: number | null;
  season: number | null;
  episode: number | null;
  headers: Record<string, string> | null;
  meta: VodMeta | null;
  contentHash: string;
  archiveDays?: number;
};

/** Which of a source's stored entries a synchronisation may compare and remove; null means all. */
export type EntryScope = {
  kinds: readonly EntryKind[] | null;
  canonicalKey: string | null;
  /** A known film whose new row has lost its details stays as it is. */
  keepsFilmDetails?: boolean;
};

export type EntryDiff = {
  added: number;
  updated: number;
  removed: number;
  unchanged: number;
  touchedKeys: string[];
};

export type EntryCounts = { live: number; movies: number; series: number; episodes: number };

export type TrackOrigin = 'header' | 'playback';

/** One playable stream of an item from an enabled source, with what was learnt from playing it. */
export type Variant = EntryRow & {
  id: string;
  archiveDays: number;
  sourcePriority: number;
  attempts: number;
  successes: number;
  lastStartupMs: number | null;
  audioLanguages: string[] | null;
  subtitleLanguages: string[] | null;
  trackOrigin: TrackOrigin | null;
};

export type EpisodeVariant = Variant & { season: number; episode: number };

/** The fields of a variant that its film's or series' row is built from. */
export type WorkVariant = Pick<
  Variant,
  | 'kind'
  | 'canonicalKey'
  | 'displayName'
  | 'locator'
  | 'logoUrl'
  | 'language'
  | 'languageConfidence'
  | 'audioVersion'
  | 'audioLanguages'
  | 'adult'
  | 'year'
  | 'season'
  | 'episode'
  | 'meta'
>;

/** The fields of a variant that its channel's row is built from. */
export type ChannelVariant = Pick<
  Variant,
  | 'id'
  | 'canonicalKey'
  | 'displayName'
  | 'known'
  | 'logoUrl'
  | 'tvgId'
  | 'channelNumber'
  | 'language'
  | 'languageConfidence'
  | 'country'
  | 'category'
  | 'categoryConfidence'
  | 'popularity'
  | 'adult'
>;

export type VodRawRow = Pick<
  Variant,
  | 'id'
  | 'sourceId'
  | 'entryKey'
  | 'kind'
  | 'canonicalKey'
  | 'rawName'
  | 'rawGroup'
  | 'displayName'
  | 'language'
  | 'languageConfidence'
  | 'languageStatus'
  | 'audioVersion'
>;

export type ClassificationUpdate = Pick<
  Variant,
  'id' | 'language' | 'languageConfidence' | 'audioVersion' | 'languageStatus'
>;

/** An entry as newer rules read its name. */
export type EntryRename = Pick<Variant, 'id' | 'rawName' | 'displayName' | 'canonicalKey'> & {
  formerKey: string;
};

export type HeaderProbeResult = 'tracks' | 'no-tracks' | 'unsupported' | 'error';

export type HeaderProbe = { result: HeaderProbeResult; at: number };

export type HeaderProbeCandidate = Omit<VodRawRow, 'kind' | 'rawName' | 'displayName'> & {
  locator: string;
  lastProbe: HeaderProbe | null;
};

/** Source ids never hold ":", so the id and the colon select exactly one source's variants. */
export function variantId(sourceId: string, entryKey: string): string {
  return `${sourceId}:${entryKey}`;
}
