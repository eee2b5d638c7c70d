export type {
  DownloadAdapters,
  DownloadFiles,
  DownloadTransport,
  FileSink,
  FileWriter,
  NetworkKind,
  NetworkMonitor,
  TransportFailure,
  TransportRequest,
  TransportResult,
} from './downloads/download-adapters';
export { createStreamingTransport, type StreamingFetch } from './downloads/streaming-transport';
export { EngineEvents } from './player/emitter';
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
export { cleanStats } from './player/health/engine-stats';
export { LIVE_BUFFER, type LiveBuffer, systemBufferOptions } from './player/live-buffer';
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
