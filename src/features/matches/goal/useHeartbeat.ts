import { useEffect } from 'react';
import {
  cancelAnimation,
  type SharedValue,
  useSharedValue,
  withRepeat,
  withSequence,
} from 'react-native-reanimated';
import type { LiveMatch } from '@/core/base';
import { tempoMs } from '@/core/sports';
import { curve, PLANNED, timeTo, useReducedMotion } from '@/ui';

const RISE_SHARE = 0.18;

/** From 0 at rest to 1 at the top of a beat. It beats while the match is live, faster as it gets tense. */
export function useHeartbeat(match: LiveMatch, isShown: boolean): SharedValue<number> {
  const isReduced = useReducedMotion();
  const isBeating = isShown && match.status === 'live' && !isReduced;
  const tempo = tempoMs(match);
  const beat = useSharedValue(0);

  useEffect(() => {
    beat.set(0);
    if (!isBeating) return;
    const rise = timeTo(1, tempo * RISE_SHARE, curve.enter);
    const fall = timeTo(0, tempo * (1 - RISE_SHARE), curve.exit);
    beat.set(withRepeat(withSequence(PLANNED, rise, fall), -1, false, undefined, PLANNED));
    return () => cancelAnimation(beat);
  }, [isBeating, tempo, beat]);

  return beat;
}
