import { useEffect, useEffectEvent, useState } from 'react';
import type { LiveMatch } from '@/core/base';
import type { GoalCelebration, MatchDetailResult } from '@/core/sports';
import { useCelebration } from '@/features/matches';
import { GoalBursts } from './goal-bursts';

/** Celebrates each goal scored while the page is open, and returns the one being celebrated. */
export function useGoalBurst(read: MatchDetailResult | undefined, match: LiveMatch): GoalCelebration | null {
  const [bursts] = useState(() => new GoalBursts());
  const { goal, celebrate } = useCelebration();

  const see = useEffectEvent((result: MatchDetailResult) => {
    const scored = bursts.see(result, match);
    if (scored) celebrate(scored);
  });
  useEffect(() => read && see(read), [read]);

  return goal;
}
