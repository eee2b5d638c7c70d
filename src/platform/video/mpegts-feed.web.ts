import { LIVE_BUFFER, type MediaSource } from '@/core/playback';
import { loaderFor } from './mpegts-loader.web';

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

  const player = mpegts.createPlayer(
    { type: 'mpegts', isLive: source.live, url: source.url },
    {
      customLoader: loaderFor(mpegts, source, onFailure),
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
    // A failure destroys the player, which doesn't survive that inside its own call.
    queueMicrotask(() => onFailure([type, detail, info?.code, info?.msg].filter(Boolean).join(' ')));
  });
  player.attachMediaElement(video);
  player.load();
}
