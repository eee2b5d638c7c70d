import { useEffect, useEffectEvent, useState } from 'react';
import { systemTimers } from '@/core/base';
import type { GoalCelebration } from '@/core/sports';
import { useForeground, useIsCovered } from '@/state';
import { haptic, useToast } from '@/ui';
import { GoalSpotter, type GoalsBetween } from './goal-spotter';

const GOAL_FX_MS = 3200;

/**
 * Celebrates each goal scored while the match is in sight, and returns the one being celebrated. Each answer is a
 * `reading` of its own, also one that changes nothing: after a return, the first tells which goals are old.
 */
export function useGoalFx<Reading>(
  reading: Reading | undefined,
  goalsBetween: GoalsBetween<Reading>,
): GoalCelebration | null {
  const toast = useToast();
  const [spotter] = useState(() => new GoalSpotter<Reading>());
  const [goal, setGoal] = useState<GoalCelebration | null>(null);
  const isCovered = useIsCovered();
  const isInSight = useForeground() && !isCovered;

  // What was scored meanwhile is old news on the return.
  useEffect(() => {
    if (isInSight) spotter.forget();
  }, [spotter, isInSight]);

  const see = useEffectEvent((current: Reading) => {
    const scored = spotter.see(current, goalsBetween);
    if (!scored) return;
    haptic('success');
    toast(scored.text);
    setGoal(scored);
  });
  useEffect(() => {
    if (reading !== undefined) see(reading);
  }, [reading]);

  useEffect(() => (goal ? systemTimers.after(GOAL_FX_MS, () => setGoal(null)) : undefined), [goal]);

  return goal;
}
