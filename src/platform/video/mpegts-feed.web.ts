import { LIVE_BUFFER, type MediaSource } from '@/core/playback';
import { pageRelayToken } from '@/platform/relay/page-settings.web';
import { RELAY_PATH } from '@/platform/relay/protocol';
import { relayHeaders } from '@/platform/relay/relay-client';

const FILM_FORWARD_SECONDS = 180;

type Feed = {
  video: HTMLVideoElement;
  source: MediaSource;
  /** Closes the connection and frees the element. */
  signal: AbortSignal;
  onFailure(message: string): void;
};

/** Browsers refuse a bare MPEG-TS stream, so it is repacked in the page as it arrives. */
export async function feedMpegTs({ video, source, signal, onFailure }: Feed): Promise<void> {
  const { default: mpegts } = await import('mpegts.js');
  if (signal.aborted) return;
  mpegts.LoggingControl.enableAll = false;

  const token = source.url.startsWith('http') ? pageRelayToken() : null;
  const player = mpegts.createPlayer(
    { type: 'mpegts', isLive: source.live, url: token ? location.origin + RELAY_PATH : source.url },
    {
      headers: token ? relayHeaders(token, source.url, source.headers) : undefined,
      enableStashBuffer: false,
      // Such a stream has no index: the only way to a position is to load all that comes before it.
      lazyLoad: !source.live,
      lazyLoadMaxDuration: source.startAtMs / 1000 + FILM_FORWARD_SECONDS,
      autoCleanupSourceBuffer: source.live,
      autoCleanupMinBackwardDuration: LIVE_BUFFER.backSeconds,
      autoCleanupMaxBackwardDuration: LIVE_BUFFER.backSeconds * 2,
    },
  );
  signal.addEventListener('abort', () => player.destroy());
  player.on(mpegts.Events.ERROR, (type: string, detail: string, info?: { code?: number; msg?: string }) => {
    // A listener may stop the engine, and the player doesn't survive being destroyed inside its own call.
    queueMicrotask(() => onFailure([type, detail, info?.code, info?.msg].filter(Boolean).join(' ')));
  });
  player.attachMediaElement(video);
  player.load();
}
