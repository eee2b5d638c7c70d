import { useEffect, useEffectEvent, useState } from 'react';
import { type LiveMatch, systemClock } from '@/core/base';
import type { GoalCelebration } from '@/core/sports';
import type { Interest } from '@/core/store';
import { FollowedGoals } from './followed-goals';
import { useCelebration } from './useCelebration';

/** Celebrates each goal of a followed side once, and returns the one being celebrated. */
export function useGoalFx(current: LiveMatch, interests: readonly Interest[]): GoalCelebration | null {
  const [goals] = useState(() => new FollowedGoals());
  const { goal, celebrate } = useCelebration();

  const see = useEffectEvent((match: LiveMatch) => {
    const scored = goals.see(match, interests, systemClock());
    if (scored) celebrate(scored);
  });
  useEffect(() => see(current), [current]);

  return goal;
}
