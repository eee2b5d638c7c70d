import type { Side } from '@/core/base';
import type { GoalCelebration } from '@/core/sports';

/** Null when the reading doesn't tell which side scored: such a goal is known, but not celebrated. */
type ScoredGoal = Omit<GoalCelebration, 'side'> & { side: Side | null };

/** The goals that a reading of a match adds to the previous one, the last one last. */
export type GoalsBetween<Reading> = (previous: Reading, current: Reading) => readonly ScoredGoal[];

/** Finds the goal to celebrate in the successive readings of one match. */
export class GoalSpotter<Reading> {
  private previous: Reading | null = null;
  // A goal that is disallowed and then awarded again keeps its key.
  private readonly known = new Set<string>();

  see(current: Reading, goalsBetween: GoalsBetween<Reading>): GoalCelebration | null {
    const scored = this.previous === null ? [] : goalsBetween(this.previous, current);
    this.previous = current;
    const goals = scored.filter(({ key }) => !this.known.has(key));
    for (const { key } of goals) this.known.add(key);
    const last = goals.at(-1);
    return last?.side ? { ...last, side: last.side } : null;
  }

  /** The next reading is then like the first: the goals that it holds are not news. */
  forget(): void {
    this.previous = null;
  }
}
