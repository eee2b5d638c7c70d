import type { LiveMatch } from '@/core/base';
import { celebrationFor, type GoalCelebration } from '@/core/sports';
import type { Interest } from '@/core/store';

/** Spots the goals of followed sides in the successive snapshots of one match. */
export class FollowedGoals {
  private previous: LiveMatch | null = null;
  // A goal that is disallowed and then awarded again keeps its key.
  private readonly celebrated = new Set<string>();

  see(match: LiveMatch, interests: readonly Interest[], now: number): GoalCelebration | null {
    const goal = celebrationFor(this.previous, match, interests, now);
    this.previous = match;
    if (!goal || this.celebrated.has(goal.key)) return null;
    this.celebrated.add(goal.key);
    return goal;
  }
}
