import type { Logger } from './logger';

/** Returns the result, or null when the call throws. With a logger, the failure is logged as `event`. */
export async function orNull<T>(ask: () => Promise<T>, logger?: Logger, event = 'failed'): Promise<T | null> {
  try {
    return await ask();
  } catch (error) {
    logger?.warn(event, { error });
    return null;
  }
}
