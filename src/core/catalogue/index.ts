export type { VodMeta } from '@/core/store';
export {
  type CategoryGuess,
  type CategorySignal,
  categoryLabel,
  categoryNote,
} from './classification/category';
export { type CatalogueClass, classifyCatalogue, vodGenres } from './classification/genres';
export { type GroupMajority, type LanguageGuess, MIN_LANGUAGE_CONFIDENCE } from './classification/language';
export type { LanguageSignal } from './classification/language-signal';
export { type EntryExplanation, explain } from './explain';
export { type CountryToken, countryOf } from './names/countries';
export { withoutVariantSuffix } from './names/guide-id';
export { aliasesOf, type KnownChannel, lookupKnownChannel } from './names/known-channels';
export { type ParsedName, parseName } from './names/parse-name';
export { type NormalizeOptions, normalizeAll, normalizeEntry, normalizeInto } from './normalize';
export type { NormalizedEntry } from './normalized-entry';
export { CATEGORIES, CATEGORY_SYNONYMS, type Category } from './tables/categories';
export { ADULT_GENRE } from './tables/genres';
export { QUALITY_RANK } from './tables/name-tokens';
export {
  curatedFilter,
  isForeignLanguage,
  programmeIsForeign,
  withoutForeignProgrammes,
} from './text/curated-filter';
export { isDescriptiveTitle } from './text/descriptive-title';
export { HIDDEN_SCORES_KEY, HIDDEN_SCORES_LIMIT, isScoreHidden, withScoreHidden } from './text/hidden-scores';
export {
  type LexicalCandidate,
  type LexicalHit,
  type LexicalQuery,
  type LexicalReason,
  parseQuery,
  rankResults,
} from './text/lexical-search';
export { parsePeople, personKey } from './text/people';
export { isPlaceholderText, usableText } from './text/placeholder-text';
export { frenchProgrammeCategory } from './text/programme-category';
export { programmeLanguage } from './text/programme-language';
export { archiveDaysOfExtra, isReplayable, replayPrograms } from './text/replay-archive';
export { groupReplayDays, type ReplayDay, replayKicker } from './text/replay-days';
export { isReplayId, isReplayItem, REPLAY_ID_PREFIX, replayItemId } from './text/replay-id';
export {
  type ArchivedVariant,
  deviceClockOffset,
  replayPlayRequest,
  replayVariants,
} from './text/replay-request';
export { type SagaWork, sagaOf } from './text/saga';
export { type SagaTitle, sagaParts, sagaTerms } from './text/saga-title';
export { buildSearchText } from './text/search-text';
export { detectTextLanguage, type TextLanguageGuess } from './text/text-language';
export {
  audioLabel,
  type EpisodeTitle,
  parseEpisodeTitle,
  parseVodTitle,
  type VodTitle,
} from './titles/vod-title';
export { type ElectedChannel, type ElectionCandidate, electChannel } from './variants/elect-channel';
export { mostCommon } from './variants/most-common';
export {
  type RankableVariant,
  type RankingContext,
  rankVariants,
  type ScoredVariant,
  scoreVariant,
  type VariantHistory,
  type VariantScore,
} from './variants/rank-variants';
export { type RankedVersion, rankVersions } from './variants/rank-versions';
