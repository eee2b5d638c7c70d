import { type Logger, orNull } from '@/core/base';

/** Asks an engine a question that a native player may refuse at any moment. */
export function guarded<T>(ask: () => T | undefined, fallback: T): T {
  try {
    return ask() ?? fallback;
  } catch {
    return fallback;
  }
}

/**
 * Runs work that playback neither waits for nor suffers from: statistics, history, a hook of the app.
 * A failure is logged as `event`.
 */
export function inBackground(logger: Logger | undefined, event: string, work: () => unknown): void {
  void orNull(async () => work(), logger, event);
}
