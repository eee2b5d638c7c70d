import {
  type MediaLoadRequest,
  MediaPlayerIdleReason,
  type MediaStatus,
  MediaStreamType,
} from 'react-native-google-cast';
import type { CastEvent, CastMedia, CastMetadata } from '@/core/playback';
import { isWebAddress } from '@/core/sources';
import { knownDurationMs } from '@/platform/video/engine-events';

/** The native side fails on a null, so what is unknown is left out. */
export function castLoadRequest({
  url,
  contentType,
  live,
  startAtMs,
  metadata,
}: CastMedia): MediaLoadRequest {
  return {
    autoplay: true,
    // Without a start time, a live stream starts at its live point; with 0, at the oldest part it still holds.
    ...(!live && { startTime: startAtMs / 1000 }),
    mediaInfo: {
      contentUrl: url,
      contentType,
      streamType: live ? MediaStreamType.LIVE : MediaStreamType.BUFFERED,
      ...(metadata && { metadata: toMediaMetadata(metadata) }),
    },
  };
}

export function castStatusEvents(status: MediaStatus | null): CastEvent[] {
  // Android leaves the loading state unnamed. The figures may still be those of the media before.
  if (status && !status.playerState)
    return [{ type: 'status', state: 'loading', positionMs: 0, durationMs: null }];
  const state = status?.playerState ?? 'idle';
  const events: CastEvent[] = [
    {
      type: 'status',
      state,
      positionMs: toPositionMs(status?.streamPosition ?? 0),
      durationMs: toDurationMs(status?.mediaInfo?.streamDuration ?? 0),
    },
  ];
  // The receiver keeps reporting the reason after it has left the idle state.
  const idleReason = state === 'idle' ? status?.idleReason : null;
  if (idleReason === MediaPlayerIdleReason.FINISHED) events.push({ type: 'ended' });
  if (idleReason === MediaPlayerIdleReason.ERROR) events.push({ type: 'error', detail: 'receiver error' });
  return events;
}

export function toPositionMs(seconds: number): number {
  return Math.max(0, Math.round(seconds * 1000));
}

export function toDurationMs(seconds: number): number | null {
  const durationMs = knownDurationMs(seconds);
  return durationMs && Math.round(durationMs);
}

function toMediaMetadata({ title, subtitle, artworkUrl }: CastMetadata) {
  return {
    type: 'generic' as const,
    title,
    ...(subtitle && { subtitle }),
    images: artworkUrl && isWebAddress(artworkUrl) ? [{ url: artworkUrl }] : [],
  };
}
