import { useEffect, useSyncExternalStore } from 'react';
import type { Logger } from '@/core/base';
import { isScoreHidden } from '@/core/catalogue';
import type { KeyValueRepository } from '@/core/store';
import { useApp, useLogger } from '@/state';
import { HiddenScores } from './hidden-scores';

const shared = new WeakMap<KeyValueRepository, HiddenScores>();

/** Every rail follows the same list. Until it is read, any score may be on it: a glimpse would spoil the match. */
export function useHiddenScores() {
  const scores = hiddenScoresOf(useApp().services.store.kv, useLogger());
  const keys = useSyncExternalStore(scores.subscribe, scores.getSnapshot);
  useEffect(() => void scores.load(), [scores]);

  return {
    hidesAny: keys === null || keys.length > 0,
    isHidden: (key: string) => keys === null || isScoreHidden(keys, key),
    setHidden: (key: string, hidden: boolean) => void scores.setHidden(key, hidden),
  };
}

function hiddenScoresOf(kv: KeyValueRepository, logger: Logger): HiddenScores {
  const scores = shared.get(kv) ?? new HiddenScores(kv, logger);
  shared.set(kv, scores);
  return scores;
}
