/*
 * Compares two readings of a match and returns what is needed to celebrate a goal, or null when
 * there is no goal or it isn't for a followed side.
 */
import type { LiveMatch, Side } from '@/core/base';
import { scoreEvents } from '@/core/sports/match/score-events';
import type { Interest } from '@/core/store';
import { sportEmoji } from './evening-copy';
import { followedSides } from './followed-sides';

export type GoalCelebration = {
  /** The goal's own key: celebrate each once. */
  key: string;
  side: Side;
  emoji: string;
  text: string;
  match: LiveMatch;
};

/** Only the goals of a followed side are celebrated. */
export function celebrationFor(
  previous: LiveMatch | null,
  current: LiveMatch,
  interests: readonly Interest[],
  at: number,
): GoalCelebration | null {
  // Only the first goal counts, even if the two readings are several goals apart.
  const goal = scoreEvents(previous, current, at).find(({ kind }) => kind === 'goal');
  if (!goal) return null;
  const followed = followedSides(current, interests);
  // When the scorer isn't known, the goal goes to the followed side, home first if both are. If
  // neither is, this gives "away" and the next check returns null.
  const side = goal.side ?? (followed.home ? 'home' : 'away');
  if (!followed[side]) return null;
  const emoji = sportEmoji(current.sport);
  return { key: goal.key, side, emoji, text: `${emoji} BUT !`, match: current };
}
