import type { Timers } from '@/core/base';

type SilenceLimit = {
  limitMs: number;
  timers: Timers;
  /** Closes the connection. */
  abort: () => void;
  onEnd: () => void;
};

/**
 * The same bytes, but a read that gets none for `limitMs` fails. Only the wait of a read counts, so a
 * reader that takes its time between two reads is never cut.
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
        // Not every platform hangs up on a cancel, and it may be the account's only connection.
        await reader.cancel(reason).finally(abort);
      },
    },
    { highWaterMark: 0 },
  );
}
