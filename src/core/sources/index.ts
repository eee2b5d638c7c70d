export type { EntryKind, StreamCredentials } from '@/core/base';
export { discardBody, forEachChunk, readFirstBytes } from './http/byte-stream';
export { type CloudAnswer, type CloudCall, callCloud, isKeyRefused } from './http/call-cloud';
export { BODY_SILENCE_MS, createFetchHttpClient, DEFAULT_TIMEOUT_MS } from './http/fetch-http-client';
export type { HttpClient, HttpOptions, HttpResponse } from './http/http-client';
export type { PlatformFetch, PlatformRequest } from './http/keyed-redirects';
export { REDIRECT_STATUSES } from './http/keyed-redirects';
export { requestSource } from './http/request-source';
export { type Connectivity, classifyTransportError, statusToError } from './http/transport-errors';
export { type Container, guessContainer } from './locators/container';
export { xtreamHlsTwin } from './locators/live-stream';
export {
  type Locator,
  locatorNeedsCredentials,
  PASS_TOKEN,
  resolveHeaders,
  resolveLocator,
  USER_TOKEN,
} from './locators/locator';
export { storablePicture } from './locators/pictures';
export { isPlayableAddress, isWebAddress } from './locators/schemes';
export { detectSharedCredentials, linkCredentialsOf } from './locators/shared-credentials';
export { maskAddress, toLocator } from './locators/to-locator';
export { type AccountState, accountOf } from './panel/account';
export { normalizeXtreamBase, xtreamGuideLocator } from './panel/addresses';
export {
  archiveDaysOf,
  MAX_ARCHIVE_DAYS,
  TIMESHIFT_TAIL_MINUTES,
  type TimeshiftWindow,
  timeshiftDurationMinutes,
  timeshiftStart,
  xtreamTimeshiftLocators,
} from './panel/archive';
export { type AudioProbe, audioProbeOf, episodeAudioOf } from './panel/audio-probe';
export { ficheOf, trailerOf, type XtreamFiche, youtubeIdOf } from './panel/fiche';
export {
  xtreamEpisodeKey,
  xtreamLiveKey,
  xtreamMovieIdOf,
  xtreamMovieKey,
  xtreamSeriesIdOf,
  xtreamSeriesKey,
  xtreamStreamIdOf,
} from './panel/keys';
export { languageCodeOf } from './panel/language-code';
export type { XtreamConfig } from './panel/panel-api';
export {
  type PanelListKind,
  type StoredEntries,
  type XtreamDeps,
  XtreamProvider,
} from './panel/xtream-provider';
export {
  M3UProvider,
  type PlaylistContent,
  type PlaylistOrigin,
  type PlaylistReader,
} from './playlist/m3u-provider';
export { playlistToSnapshot } from './playlist/read-playlist';
export type {
  GuideAddress,
  OnProviderProgress,
  ProviderDeps,
  ProviderProgress,
  RawEntry,
  Snapshot,
} from './snapshot';
