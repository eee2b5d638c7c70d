import { joinPresent, type LiveMatch } from '@/core/base';
import { type GoalCelebration, type MatchDetail, type MatchDetailResult, newGoals } from '@/core/sports';

/** Spots the goals scored between two reads of an open match page. */
export class GoalBursts {
  private previous: MatchDetail | null = null;
  private readonly celebrated = new Set<string>();

  see({ detail, stale }: MatchDetailResult, match: LiveMatch): GoalCelebration | null {
    // A stale copy may date from before the page opened: compared with it, old goals would be news.
    if (stale) return null;
    const goals = newGoals(this.previous, detail).filter(({ id }) => !this.celebrated.has(id));
    this.previous = detail;
    for (const { id } of goals) this.celebrated.add(id);

    const last = goals.at(-1);
    if (!last?.side || detail.phase === 'finished') return null;
    const text = joinPresent(['BUT !', last.player], ' ');
    return { key: `${detail.id}:${last.id}`, side: last.side, emoji: '⚽', text, match };
  }
}
