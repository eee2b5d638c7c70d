import type Mpegts from 'mpegts.js';
import type { MediaSource } from '@/core/playback';
import { forEachChunk } from '@/core/sources';
import { hostNetwork } from '@/platform/network/host-network';

/**
 * Reads the stream as the app reads everything else. The library's own loader only closes its connection when
 * the next bytes arrive, so each stalled stream would keep one of the six connections a page has to its host.
 */
export function loaderFor(
  { BaseLoader, LoaderStatus }: typeof Mpegts,
  source: MediaSource,
  onFailure: (message: string) => void,
): Mpegts.CustomLoaderConstructor {
  return class extends BaseLoader {
    private connection = new AbortController();

    constructor() {
      super('host-loader');
    }

    /** Called again, further on, each time the player has room for more of a film. */
    override open(_: Mpegts.MediaSegment, { from }: Mpegts.Range): void {
      this.connection = new AbortController();
      const { signal } = this.connection;
      this._status = LoaderStatus.kBuffering;
      this.read(from, signal).catch((error) => {
        if (!signal.aborted) onFailure(String(error));
      });
    }

    override abort(): void {
      this._status = LoaderStatus.kComplete;
      this.connection.abort();
    }

    override destroy(): void {
      this.abort();
      super.destroy();
    }

    private async read(from: number, signal: AbortSignal): Promise<void> {
      const headers = { ...source.headers, ...(from > 0 && { Range: `bytes=${from}-` }) };
      const { ok, status, body } = await hostNetwork().fetch(source.url, { headers, signal });
      if (!ok || (from > 0 && status !== 206)) throw new Error(`Response code: ${status}`);
      let position = from;
      await forEachChunk(body, (chunk) => {
        signal.throwIfAborted();
        this.onDataArrival(chunk.slice().buffer, position, position + chunk.length - from);
        position += chunk.length;
      });
      signal.throwIfAborted();
      if (position === 0) throw new Error('Empty stream');
      this._status = LoaderStatus.kComplete;
      this.onComplete(from, position - 1);
    }
  };
}
