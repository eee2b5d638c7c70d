import type { VideoTrack } from 'expo-video';
import { cleanStats, type EngineStats } from '@/core/playback';

export type SystemPlayerFigures = {
  track: Pick<VideoTrack, 'size' | 'averageBitrate' | 'peakBitrate' | 'bitrate'> | null;
  /** Negative when the player has none. */
  bufferedPositionSec: number;
  currentTimeSec: number;
};

export function systemPlayerStats({
  track,
  bufferedPositionSec,
  currentTimeSec,
}: SystemPlayerFigures): EngineStats | null {
  const bitrate = track?.averageBitrate ?? track?.peakBitrate ?? track?.bitrate;
  return cleanStats({
    videoWidth: track?.size.width,
    videoHeight: track?.size.height,
    bitrateKbps: bitrate && bitrate / 1000,
    bufferedMs:
      bufferedPositionSec < 0 ? undefined : Math.max(0, (bufferedPositionSec - currentTimeSec) * 1000),
  });
}

export type SecondsRange = { start: number; end: number };

export type HtmlFigures = Omit<EngineStats, 'bufferedMs'> & {
  buffered: readonly SecondsRange[];
  currentTimeSec: number;
};

export function htmlStats({ buffered, currentTimeSec, ...figures }: HtmlFigures): EngineStats | null {
  return cleanStats({ ...figures, bufferedMs: bufferedAheadMs(buffered, currentTimeSec) });
}

export function bufferedAheadMs(ranges: readonly SecondsRange[], timeSec: number): number | undefined {
  if (ranges.length === 0) return undefined;
  const range = ranges.find(({ start, end }) => start <= timeSec && timeSec <= end);
  return range ? (range.end - timeSec) * 1000 : 0;
}

/** Like `bufferedAheadMs`, but a live stream's first range may begin up to a second after the position. */
export function liveAheadSeconds(ranges: readonly SecondsRange[], timeSec: number): number {
  const reachable = ranges.filter(({ start, end }) => end > timeSec && start <= timeSec + 1);
  return Math.max(0, ...reachable.map(({ start, end }) => end - Math.max(start, timeSec)));
}
