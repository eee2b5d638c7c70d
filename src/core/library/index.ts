export type { ChannelHit, ProgramPick, SearchGroup } from './channel-search';
export type { DecoratedChannel } from './decorated-channel';
export type { GuideFilter } from './guide';

export { hasExpired } from './health/describe-account';
export type { HealthLine, HealthSeverity } from './health/health-line';
export type { HealthNotice } from './health/health-notice';
export { type SourceHealthCard, SourceHealthService } from './health/source-health-service';
export { isPreferredLanguage, languagePosition } from './language-preference';
export type { LibraryDeps } from './library-deps';
export { LibraryService } from './library-service';
export type { ChannelCategory, LiveCategory, LiveLanguage } from './live-channels';
export type { LiveSession } from './live-session';

export {
  findLiveMatch,
  type LinkableEvent,
  linkProgramme,
  linkReplayMatch,
} from './matches/link-match';
export type { MatchNightEvent } from './matches/match-night';
export {
  channelsAfterMatch,
  habitsPhrase,
  type MatchChannelRow,
  type MatchChannels,
  NO_CHANNELS,
} from './matches/pick-match-channels';
export { rankMatchChannels } from './matches/rank-match-channels';
export type { ReplayAiring, ReplayMatch } from './matches/replay-matches';
export { knownClubs, localizeSides } from './matches/side-identity';
export { readHiddenScores, saveScoreHidden } from './matches/stored-hidden-scores';
export type { OnAirPick } from './on-air/on-air-picks';
export { watchCategory } from './on-air/watch-category';
export type { ChannelHistoryEntry } from './personal-channels';
export type { ExplainedVariant, RankedVariant } from './ranked-variants';
