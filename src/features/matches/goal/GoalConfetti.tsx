import type { GoalCelebration } from '@/core/sports';
import { hashString, useReducedMotion } from '@/ui';
import { Confetti } from './Confetti';
import { confettiPieces, goalColors } from './confetti-pieces';

/** Rains the scoring side's colours over its parent. The same goal always gives the same burst. */
export function GoalConfetti({ goal }: { goal: GoalCelebration | null }) {
  const pieces = useGoalPieces(goal);
  return <Confetti key={goal?.key} pieces={pieces} />;
}

function useGoalPieces(goal: GoalCelebration | null) {
  const reduced = useReducedMotion();
  if (!goal) return [];
  return confettiPieces({ colors: goalColors(goal.match, goal.side), seed: hashString(goal.key), reduced });
}
