export {
  dayAndMonth,
  dayAndShortMonth,
  dayFromYmd,
  dayKey,
  dayOf,
  dayOfMonth,
  fromDay,
  hhmm,
  localHour,
  MONTH_NAMES,
  monthKey,
  weekdayAndDate,
  weekdayName,
} from './calendar';
export {
  compareFrench,
  compareFrenchNumbered,
  compareSortables,
  type FrenchSortable,
  frenchSortable,
} from './compare-french';
export { Emitter } from './emitter';
export { decodeEntities } from './entities';
export { describeError, type FailureKind, IvroError, parseFailureKind, toFailureKind } from './errors';
export {
  autoRetryCopy,
  type FailureCopy,
  failureCopy,
  LIVE_RETRY_BODY,
  miniPlayerErrorText,
  playbackFailureCopy,
  RETRY_NOW,
} from './failure-copy';
export { compactKey, fold, searchForm, spellOut, wholeWords, withoutDiacritics } from './fold';
export { hashString } from './hash-string';
export {
  type EpisodeRef,
  episodeId,
  hash53,
  itemIdOf,
  parseEpisodeId,
  seriesIdOfEpisode,
  stableId,
  toBase36,
} from './ids';
export { keepFresh } from './keep-fresh';
export { type AudioExamProgress, trackLanguagesCopy, vodAudioExamCopy } from './language-copy';
export type {
  BySide,
  FormResult,
  LiveMatch,
  MatchSide,
  MatchStatus,
  Odds,
  PeriodScore,
  Side,
  Sport,
} from './live-match';
export {
  createLogger,
  createMemorySink,
  type Logger,
  type LogLevel,
  type LogRecord,
  silentLogger,
} from './logger';
export {
  type AudioVersion,
  type CategoryId,
  type Codec,
  type DeviceCapabilities,
  ENTRY_KINDS,
  type EntryKind,
  type ItemKind,
  type Quality,
  type StreamCredentials,
} from './media';
export { oncePerRecord } from './once-per-record';
export { orNull } from './or-null';
export {
  LOCAL_SOURCE_ID,
  LOCAL_VARIANT_PREFIX,
  type PlayItem,
  type PlayRequest,
  type PlayVariant,
} from './play-request';
export { DEFAULT_PREFERENCES, type Preferences } from './preferences';
export { displayHost, isCredentialKey, MASK, parseUrl, redactText, redactUrl } from './redaction';

export { languageOfLocale } from './region/locales';

export {
  type DeviceSettings,
  type Region,
  type RegionInputs,
  type RegionPlace,
  type Territory,
  WORLD_COUNTRY,
} from './region/region';
export {
  hemisphereOf,
  resolveRegion,
  travelSuggestion,
  UI_LANGUAGES,
  type UiLanguage,
  uiLanguageOf,
} from './region/resolve-region';
export { countryOfTimeZone } from './region/time-zones';
export { seededRandom } from './seeded-random';
export { SingleFlight } from './single-flight';
export { TaskQueue } from './task-queue';
export {
  type Clock,
  DAY_MS,
  HOUR_MS,
  isOnAir,
  isYoungerThan,
  localMidnight,
  MINUTE_MS,
  type Sleep,
  systemClock,
  systemSleep,
  systemTimers,
  type Timers,
  WEEK_MS,
} from './time';
export {
  createTimeSlicer,
  forEachSliced,
  noYield,
  sortSliced,
  type TimeSlicer,
  yieldToEventLoop,
} from './time-slicer';
export { TimerSlot } from './timer-slot';
export { trimCharacters } from './trim-characters';
export {
  chunk,
  clamp,
  detached,
  finiteOf,
  groupBy,
  interleave,
  isFiniteNumber,
  isRecord,
  isSameJson,
  isTextList,
  oneOf,
  parseJson,
  readEntries,
  sumBy,
  textsOf,
  twoDigits,
  uniqueBy,
} from './values';
export { withBudget } from './with-budget';
export {
  capitalise,
  cleanText,
  collapseSpaces,
  counted,
  dottedLine,
  ellipsize,
  groupDigits,
  joinPresent,
  joinWith,
  joinWithEt,
  NARROW_NO_BREAK_SPACE,
  NO_BREAK_SPACE,
  ordinal,
  plural,
  quoted,
  withDe,
} from './words';
