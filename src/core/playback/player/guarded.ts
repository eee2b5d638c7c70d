import { type Logger, orNull } from '@/core/base';

/** Calls an engine method that a native player may throw from at any moment. */
export function guarded<T>(ask: () => T | undefined, fallback: T): T {
  try {
    return ask() ?? fallback;
  } catch {
    return fallback;
  }
}

/**
 * Runs work that playback doesn't wait for and that can't break it: statistics, history, a hook of the app. A
 * failure is logged as `event`.
 */
export function inBackground(logger: Logger | undefined, event: string, work: () => unknown): void {
  void orNull(async () => work(), logger, event);
}
