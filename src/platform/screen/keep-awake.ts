import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';
import type { Logger } from '@/core/base';

let holders = 0;

/** Keeps the screen on until every caller has run the function that this returns. */
export function keepScreenAwake(logger?: Logger): () => void {
  const tag = `ivro.${++holders}`;
  const report = (error: unknown) => logger?.debug('keep_awake_refused', { error });
  const activated = activateKeepAwakeAsync(tag);
  activated.catch(report);
  return () => {
    activated.then(() => deactivateKeepAwake(tag)).catch(report);
  };
}
