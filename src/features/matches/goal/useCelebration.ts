import { useEffect, useState } from 'react';
import { systemTimers } from '@/core/base';
import type { GoalCelebration } from '@/core/sports';
import { haptic, useToast } from '@/ui';

const GOAL_FX_MS = 3200;

/** `celebrate` vibrates and toasts; the goal then stays for `GOAL_FX_MS`, or until the next one. */
export function useCelebration() {
  const toast = useToast();
  const [goal, setGoal] = useState<GoalCelebration | null>(null);

  useEffect(() => (goal ? systemTimers.after(GOAL_FX_MS, () => setGoal(null)) : undefined), [goal]);

  function celebrate(scored: GoalCelebration): void {
    haptic('success');
    toast(scored.text);
    setGoal(scored);
  }

  return { goal, celebrate };
}
