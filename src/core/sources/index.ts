export type { StreamCredentials } from '@/core/base';
export { liftAccount } from './http/basic-account';
export { bodyLengthOf, concatBytes, discardBody, forEachChunk, readFirstBytes } from './http/byte-stream';
export { type CloudAnswer, callCloud, isKeyRefused } from './http/call-cloud';
export { decodeText } from './http/decode-text';
export { createFetchHttpClient } from './http/fetch-http-client';
export type { HttpClient, HttpResponse } from './http/http-client';
export { REDIRECT_STATUSES } from './http/keyed-redirects';
export { requestSource } from './http/request-source';
export { type Connectivity, classifyTransportError } from './http/transport-errors';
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
export { linkCredentialsOf } from './locators/shared-credentials';
export { maskAddress } from './locators/to-locator';
export { leavesOneConnection, usesAllConnections } from './panel/account';
export { normalizeXtreamBase } from './panel/addresses';
export {
  MAX_ARCHIVE_DAYS,
  xtreamTimeshiftLocators,
} from './panel/archive';
export type { AudioProbe } from './panel/audio-probe';
export { type XtreamFiche, youtubeIdOf } from './panel/fiche';
export {
  isXtreamEntry,
  isXtreamEpisode,
  xtreamEpisodeKey,
  xtreamMovieIdOf,
  xtreamMovieKey,
  xtreamSeriesIdOf,
  xtreamSeriesKey,
  xtreamStreamIdOf,
} from './panel/keys';
export { languageCodeOf } from './panel/language-code';
export {
  type StoredEntries,
  XtreamProvider,
} from './panel/xtream-provider';
export {
  M3UProvider,
  type PlaylistOrigin,
  type PlaylistReader,
} from './playlist/m3u-provider';
export { playlistToSnapshot } from './playlist/read-playlist';
export type {
  RawEntry,
  Snapshot,
} from './snapshot';
