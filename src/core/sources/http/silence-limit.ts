import type { Timers } from '@/core/base';

type SilenceLimit = {
  limitMs: number;
  timers: Timers;
  /** Closes the connection. */
  abort: () => void;
  onEnd: () => void;
};

/**
 * Wraps a stream with an idle timeout: a read that gets no bytes for `limitMs` fails. Time between two reads
 * doesn't count, so a slow reader is never cut off.
 */
export function limitSilence(
  source: ReadableStream<Uint8Array>,
  { limitMs, timers, abort, onEnd }: SilenceLimit,
): ReadableStream<Uint8Array> {
  const reader = source.getReader();

  function readInTime() {
    return new Promise<ReadableStreamReadResult<Uint8Array>>((resolve, reject) => {
      const stopTimer = timers.after(limitMs, () => {
        reject(new Error(`No data for ${limitMs} ms`));
        abort();
      });
      reader.read().finally(stopTimer).then(resolve, reject);
    });
  }

  let isCancelled = false;
  return new ReadableStream<Uint8Array>(
    {
      async pull(controller) {
        try {
          const result = await readInTime();
          if (isCancelled) return;
          if (!result.done) return controller.enqueue(result.value);
          onEnd();
          controller.close();
        } catch (error) {
          onEnd();
          throw error;
        }
      },
      async cancel(reason) {
        isCancelled = true;
        onEnd();
        // Not every platform closes the connection on a cancel, and it may be the account's only connection.
        await reader.cancel(reason).finally(abort);
      },
    },
    { highWaterMark: 0 },
  );
}
