import { useEffect, useSyncExternalStore } from 'react';
import type { Logger } from '@/core/base';
import { isScoreHidden } from '@/core/catalogue';
import type { KeyValueRepository } from '@/core/store';
import { useApp, useLogger } from '@/state';
import { HiddenScores } from './hidden-scores';

const shared = new WeakMap<KeyValueRepository, HiddenScores>();

/** Every rail follows the same list. */
export function useHiddenScores() {
  const scores = hiddenScoresOf(useApp().services.store.kv, useLogger());
  const keys = useSyncExternalStore(scores.subscribe, scores.getSnapshot);
  useEffect(() => void scores.load(), [scores]);

  return {
    isHidden: (key: string) => isScoreHidden(keys, key),
    setHidden: (key: string, hidden: boolean) => void scores.setHidden(key, hidden),
  };
}

function hiddenScoresOf(kv: KeyValueRepository, logger: Logger): HiddenScores {
  const scores = shared.get(kv) ?? new HiddenScores(kv, logger);
  shared.set(kv, scores);
  return scores;
}
