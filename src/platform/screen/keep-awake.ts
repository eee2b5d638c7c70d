import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';
import type { Logger } from '@/core/base';

let holders = 0;

/**
 * Nothing can be released while Android has closed the app's window and lets it play on. The module would then
 * believe that the next window keeps the screen on already.
 */
const unreleased = new Set<string>();

/** Keeps the screen on until every caller has run the function that this returns. */
export function keepScreenAwake(logger?: Logger): () => void {
  const tag = `ivro.${++holders}`;
  const report = (error: unknown) => logger?.debug('keep_awake_refused', { error });
  const activated = Promise.all([...unreleased].map((leftover) => release(leftover).catch(report))).then(() =>
    activateKeepAwakeAsync(tag),
  );
  activated.catch(report);
  return () => {
    activated.then(() => release(tag)).catch(report);
  };
}

async function release(tag: string): Promise<void> {
  unreleased.add(tag);
  await deactivateKeepAwake(tag);
  unreleased.delete(tag);
}
