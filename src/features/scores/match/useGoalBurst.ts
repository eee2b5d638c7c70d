import { joinPresent, type LiveMatch } from '@/core/base';
import { type GoalCelebration, type MatchDetailResult, newGoals } from '@/core/sports';
import { useGoalFx } from '@/features/matches';

/** Celebrates each goal scored while the page is open, and returns the one being celebrated. */
export function useGoalBurst(read: MatchDetailResult | undefined, match: LiveMatch): GoalCelebration | null {
  // A stale copy may date from before the page opened: compared with it, old goals would be news.
  const reading = read?.stale ? undefined : read;
  return useGoalFx(reading, ({ detail: previous }, { detail: current }) =>
    current.phase === 'finished'
      ? []
      : newGoals(previous, current).map(({ id, side, player }) => ({
          key: `${current.id}:${id}`,
          side,
          emoji: '⚽',
          text: joinPresent(['BUT !', player], ' '),
          match,
        })),
  );
}
