export {
  LOCAL_SOURCE_ID,
  LOCAL_VARIANT_PREFIX,
  type PlayItem,
  type PlayRequest,
  type PlayVariant,
} from '@/core/base';
export type { CastEvent, CastMedia, CastMetadata, CastPort, CastState } from './cast/cast-port';
export { CastingEngine, type CastRoute, NO_CAST_ROUTE } from './cast/casting-engine';
export { type CastBlock, castBlockedCopy } from './cast/eligibility';
export { PlaybackService, type PlaybackServiceDeps } from './playback-service';
export { buildCandidates, type PlaybackCandidate, toMediaSource } from './player/candidates';
export {
  AVPLAYER_CAPABILITIES,
  EMPTY_TRACKS,
  type EngineCapabilities,
  type EngineError,
  type EngineEvent,
  type EngineListener,
  type EngineStats,
  type EngineTracks,
  EXOPLAYER_CAPABILITIES,
  type MediaSource,
  type MediaTrack,
  NO_SUBTITLE_SUPPORT,
  type PlayerEngine,
  type SeekWindow,
  type SubtitleStyle,
  type SubtitleSupport,
} from './player/engine';
export { EngineEvents } from './player/engine-events';
export { cleanStats } from './player/health/engine-stats';
export {
  engineLabel,
  formatBitrate,
  formatElapsed,
  formatResolution,
  type HealthRow,
  healthRows,
  UNKNOWN_VALUE,
} from './player/health/health-rows';
export {
  type HealthVerdict,
  isHevc,
  type PlayerHealth,
  streamVerdict,
  VERDICT_TEXT,
} from './player/health/stream-verdict';
export { holdsConnection } from './player/holds-connection';
export { LIVE_BUFFER, type LiveBuffer, systemBufferOptions } from './player/live-buffer';
export { PlayerController } from './player/player-controller';
export type { AttemptReport, PlayerControllerDeps, PlayerHooks } from './player/player-deps';
export { bindPlayerMemory, SUBTITLE_STYLE_KEY, TRACK_MEMORY_KEY } from './player/player-memory';
export {
  type ConnectionBlock,
  INITIAL_PLAYER_STATE,
  isRunning,
  type PlaybackAttempt,
  type PlayerPresentation,
  type PlayerState,
  type PlayerStatus,
  type UpNextOffer,
} from './player/player-state';
export {
  atLiveEdge,
  clampSeek,
  LIVE_EDGE_TOLERANCE_MS,
  MIN_TIMESHIFT_MS,
  positionFromRatio,
  SKIP_MS,
  seekRatio,
  seekWindowFromRanges,
  spanOf,
  type TimeRange,
} from './player/seek-window';
export { type ConnectionCount, connectionTakenMessage } from './player/session/connection-check';
export type { SleepChoice, SleepState } from './player/sleep-timer';
export { canonicalPlaybackTitle, formatMediaTime, shownTitle } from './player/titles';
export type { TrackLanguages } from './player/tracks/language-reporter';
export {
  DEFAULT_SUBTITLE_STYLE,
  stepSubtitleDelay,
  subtitleDelayLabel,
} from './player/tracks/subtitle-settings';
export { DEFAULT_TRACK_PREFERENCES, type TrackPreferences } from './player/tracks/track-choice';
export { type TrackTitle, trackPresentation } from './player/tracks/track-language';
export { type TrackChoice, TrackMemory } from './player/tracks/track-memory';
export { UP_NEXT_SECONDS, upNextEpisodeLabel } from './player/up-next';
export { type PlayerOutcome, PlayerScoreboard } from './scoreboard/player-scoreboard';
export type { ChannelResolution } from './shortcuts/channel-resolution';
export type { ResumeTarget } from './shortcuts/resume-target';
export { ShortcutsService } from './shortcuts/shortcuts-service';
export { surpriseToast } from './zap/surprise';
export { resolveZapList, type ZapDirection } from './zap/zap-list';
export { type SurpriseResult, ZapService, type ZapServiceDeps } from './zap/zap-service';
export { type ZapMove, ZapSession, type ZapSessionDeps } from './zap/zap-session';
