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
} from './embeddings/embedding-repository';
export { EmbeddingSource, type PassageItem } from './embeddings/embedding-source';
export { normalized, type Vector } from './embeddings/vectors';

export { LIVE_MARK } from './guide/live-marks';
export type { GuideChannel, NowNext, Program, StreamGuide } from './guide/program';
export { KeyValueRepository } from './key-value-repository';
export type {
  Channel,
  ChannelFilter,
  ChannelListOptions,
  ChannelRow,
  EpgLink,
  Listing,
  ProgramLanguageNote,
  ScheduledProgram,
  StreamGuideLink,
} from './library/channel';
export {
  type ChannelVariant,
  type ClassificationUpdate,
  type EntryCounts,
  type EntryDiff,
  type EntryRename,
  type EntryRow,
  type EpisodeVariant,
  type HeaderProbe,
  type HeaderProbeResult,
  type Variant,
  type VodMeta,
  type VodRawRow,
  variantId,
  type WorkVariant,
} from './library/entry';
export {
  CONFIDENCE_TOLERANCE,
  HEARD_LANGUAGE_CONFIDENCE,
  type LanguageStatus,
  languageStatusForConfidence,
  STRONG_LANGUAGE_CONFIDENCE,
} from './library/language-status';
export { LibraryRepository } from './library/library-repository';
export { migrate } from './migrate';
export { WATCHLIST_KEY } from './moves/hand-over';

export { COUNTED_MATCHES_KEY, HistoryRepository } from './personal/history-repository';
export { InterestsRepository } from './personal/interests-repository';
export {
  type ItemKey,
  type MarkedItem,
  PortableRepository,
} from './personal/portable-repository';
export {
  DONE_RATIO,
  type FavoriteRow,
  type FavoriteType,
  INTEREST_KINDS,
  type Interest,
  type InterestKind,
  type PlaybackProgress,
  type ProgressType,
  type WatchHistoryRow,
  type WatchLogRow,
  type WatchMonthRow,
  type WatchTotal,
} from './personal/records';
export { SeenRepository } from './personal/seen-repository';

export { WATCH_LOG_RETENTION_MS } from './personal/watch-log-repository';
export { WatchMonthsRepository } from './personal/watch-months-repository';

export { DeadChannelsRepository } from './sources/dead-channels-repository';
export type {
  DeadChannel,
  ItemCounts,
  NewSource,
  Source,
  SourceAccount,
  SourceIdentity,
  SourceType,
} from './sources/source';
export { SourcesRepository } from './sources/sources-repository';
export type { SqlDriver, SqlParams } from './sql-driver';
export { DatabaseInUseError, NEW_FILE_PRAGMAS, WAL_WRITER_PRAGMAS } from './sql-driver';
export { insertMany } from './statements';
export { openStore, type Store } from './store';
export { preferencesFrom } from './stored-preferences';
export {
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
  VodFilter,
  VodItem,
  VodKind,
  VodListOptions,
  VodRow,
  VodSort,
  Work,
} from './vod/work';
