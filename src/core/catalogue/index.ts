export {
  categoryLabel,
  categoryNote,
} from './classification/category';

export { MIN_LANGUAGE_CONFIDENCE } from './classification/language';

export { type EntryExplanation, explain } from './explain';

export { lookupCountry, primaryLanguage } from './names/countries';
export { feedCountry, withoutVariantSuffix } from './names/guide-id';
export { isHeading } from './names/heading';
export { aliasesOf, resolveAlias } from './names/known-channels';
export { type ParsedName, parseName } from './names/parse-name';
export { normalizeAll, normalizeEntry, normalizeInto } from './normalize';
export type { NormalizedEntry } from './normalized-entry';
export { rawEntryOf } from './raw-entry';
export { archiveDaysOfExtra, isReplayable, replayPrograms } from './replay/replay-archive';
export { groupReplayDays, type ReplayDay, replayKicker } from './replay/replay-days';
export { isReplayItem, replayItemId } from './replay/replay-id';
export { deviceClockOffset, replayPlayRequest, type UtcOffset } from './replay/replay-request';
export { CATEGORIES } from './tables/categories';
export { ADULT_GENRE } from './tables/genres';
export {
  curatedFilter,
  isForeignLanguage,
  programmeIsForeign,
  withoutForeignProgrammes,
} from './text/curated-filter';
export { isDescriptiveTitle } from './text/descriptive-title';
export { HIDDEN_SCORES_KEY, isScoreHidden, withScoreHidden } from './text/hidden-scores';
export {
  type LexicalReason,
  parseQuery,
  rankResults,
} from './text/lexical-search';
export { parsePeople, personKey } from './text/people';
export { usableText } from './text/placeholder-text';
export { frenchMainCategory, mainCategory } from './text/programme-category';
export { programmeLanguage } from './text/programme-language';
export { sagaOf } from './text/saga';
export { sagaTerms } from './text/saga-title';
export { buildSearchText } from './text/search-text';
export { detectTextLanguage } from './text/text-language';
export { type SeriesName, seasonOf, seriesNameReader } from './titles/series-name';
export { releaseYear } from './titles/vod-meta';
export { audioLabel } from './titles/vod-title';
export { electChannel } from './variants/elect-channel';
export { mostCommon } from './variants/most-common';
export {
  rankVariants,
  type VariantHistory,
  type VariantScore,
} from './variants/rank-variants';
export { isKnownForeign, type RankedVersion, rankVersions } from './variants/rank-versions';
