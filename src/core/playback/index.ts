export type { PlayItem } from '@/core/base';
export type { CastEvent, CastMedia, CastMetadata, CastPort, CastState } from './cast/cast-port';
export { CastingEngine, type CastRoute, NO_CAST_ROUTE } from './cast/casting-engine';
export { type CastBlock, castBlockedCopy } from './cast/eligibility';
export { PlaybackService } from './playback-service';

export {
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
export { healthRows } from './player/health/health-rows';
export {
  type HealthVerdict,
  isHevc,
  type PlayerHealth,
  streamVerdict,
  VERDICT_TEXT,
} from './player/health/stream-verdict';
export { holdsConnection } from './player/holds-connection';
export { LIVE_BUFFER, systemBufferOptions } from './player/live-buffer';
export { PlayerController } from './player/player-controller';
export type { PlayerControllerDeps } from './player/player-deps';
export { bindPlayerMemory } from './player/player-memory';
export {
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
  positionFromRatio,
  SKIP_MS,
  seekRatio,
  seekWindowFromRanges,
} from './player/seek-window';
export { connectionTakenMessage } from './player/session/connection-check';
export { GUARD_OWN_RELEASE_MS } from './player/session/connection-guard';
export type { SleepChoice, SleepState } from './player/sleep-timer';
export { formatMediaTime, shownTitle } from './player/titles';

export { trackPresentation } from './player/tracks/track-language';

export { UP_NEXT_SECONDS, upNextEpisodeLabel } from './player/up-next';
export { type PlayerOutcome, PlayerScoreboard } from './scoreboard/player-scoreboard';

export type { ResumeTarget } from './shortcuts/resume-target';
export { ShortcutsService } from './shortcuts/shortcuts-service';
export { surpriseToast } from './zap/surprise';
export { resolveZapList, type ZapDirection } from './zap/zap-list';
export { ZapService } from './zap/zap-service';
export { type ZapMove, ZapSession } from './zap/zap-session';
