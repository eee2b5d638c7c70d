export { roughlyInKeyOrder } from './batches';
export { Database } from './database';
export type { DownloadFailReason, DownloadPatch, DownloadRow, DownloadStatus } from './downloads/download';
export { DownloadsRepository } from './downloads/downloads-repository';
export {
  EMBEDDING_KINDS,
  EMBEDDING_PAGE_SIZE,
  type EmbeddingHit,
  type EmbeddingKind,
  EmbeddingRepository,
  type EmbeddingRow,
} from './embeddings/embedding-repository';
export { EmbeddingSource, type PassageItem } from './embeddings/embedding-source';
export { dot, normalized, type Vector } from './embeddings/vectors';
export { EpgRepository } from './guide/epg-repository';
export type { GuideDraft } from './guide/guide-draft';
export type { GuideChannel, NewGuideChannel, NowNext, Program, StreamGuide } from './guide/program';
export { KeyValueRepository } from './key-value-repository';
export type {
  CategoryCount,
  Channel,
  ChannelFilter,
  ChannelForEpg,
  ChannelListOptions,
  ChannelRow,
  EpgLink,
  EpgMatchMethod,
  LanguageCount,
  Listing,
  ProgramLanguageNote,
  ScheduledProgram,
  SearchedChannel,
  StreamGuideLink,
} from './library/channel';
export {
  type ClassificationUpdate,
  type EntryCounts,
  type EntryDiff,
  type EntryRow,
  type EntryScope,
  type EpisodeVariant,
  type HeaderProbe,
  type HeaderProbeCandidate,
  type HeaderProbeResult,
  type TrackOrigin,
  type Variant,
  type VodMeta,
  type VodRawRow,
  variantId,
  type WorkVariant,
} from './library/entry';
export {
  CONFIDENCE_TOLERANCE,
  type LanguageStatus,
  languageStatusForConfidence,
  languageStatusOf,
  STRONG_LANGUAGE_CONFIDENCE,
} from './library/language-status';
export { LibraryRepository } from './library/library-repository';
export { migrate } from './migrate';
export { FavoritesRepository } from './personal/favorites-repository';
export { HistoryRepository } from './personal/history-repository';
export { InterestsRepository } from './personal/interests-repository';
export {
  type ItemKey,
  type KeyedTable,
  type MarkedItem,
  PortableRepository,
} from './personal/portable-repository';
export type {
  AttemptOutcome,
  FavoriteRow,
  FavoriteType,
  HistoryType,
  Interest,
  InterestKind,
  PlaybackProgress,
  ProgressType,
  WatchHistoryRow,
  WatchLogRow,
  WatchMonthRow,
  WatchTotal,
} from './personal/records';
export { SeenRepository } from './personal/seen-repository';
export { VariantRepository } from './personal/variant-repository';
export { WATCH_LOG_RETENTION_MS, WatchLogRepository } from './personal/watch-log-repository';
export { WatchMonthsRepository } from './personal/watch-months-repository';
export { DEAD_MIN_DAYS, DEAD_MIN_FAILURES, DeadChannelsRepository } from './sources/dead-channels-repository';
export type {
  AccountStatus,
  DeadChannel,
  ItemCounts,
  NewSource,
  Source,
  SourceAccount,
  SourceIdentity,
  SourceStatus,
  SourceType,
} from './sources/source';
export { SourcesRepository } from './sources/sources-repository';
export type { SqlDriver, SqlParams, SqlReader, SqlRow, SqlValue } from './sql-driver';
export { DatabaseInUseError, WAL_WRITER_PRAGMAS } from './sql-driver';
export { insertMany } from './statements';
export { openStore, type Store } from './store';
export { preferencesFrom } from './stored-preferences';
export {
  PROGRAMME_TRANSLATION_TTL_MS,
  type Translation,
  type TranslationKind,
  TranslationsRepository,
} from './translations-repository';
export { VodRepository } from './vod/vod-repository';
export type {
  AudioLanguageCount,
  EpisodeMatch,
  GenreCount,
  Movie,
  Series,
  VodCount,
  VodFilter,
  VodItem,
  VodKind,
  VodListOptions,
  VodRow,
  VodSort,
  Work,
} from './vod/work';
