import type { Logger } from './logger';

/** The answer, or null when asking fails. With a logger, the failure is recorded as `event`. */
export async function orNull<T>(ask: () => Promise<T>, logger?: Logger, event = 'failed'): Promise<T | null> {
  try {
    return await ask();
  } catch (error) {
    logger?.warn(event, { error });
    return null;
  }
}
