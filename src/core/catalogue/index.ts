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
export { aliasesOf, type KnownChannel, lookupKnownChannel } from './names/known-channels';
export { type ParsedName, parseName } from './names/parse-name';
export { type NormalizeOptions, normalizeAll, normalizeEntry } from './normalize';
export type { NormalizedEntry } from './normalized-entry';
export { CATEGORIES, CATEGORY_SYNONYMS, type Category } from './tables/categories';
export { ADULT_GENRE } from './tables/genres';
export { QUALITY_RANK } from './tables/name-tokens';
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
