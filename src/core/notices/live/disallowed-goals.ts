import { type LiveMatch, MINUTE_MS } from '@/core/base';
import { type ScoreEvent, scoreOf } from '@/core/sports';

/** A score that comes back sooner is the same goal, given after all. */
const REVIEW_MS = 5 * MINUTE_MS;

type Review = { count: number; takenBackAt: number | null };

/**
 * A goal is known by the score that it brings. After one was disallowed for good, the next may bring the same
 * score, and needs a key of its own to be announced.
 */
export class DisallowedGoals {
  private readonly reviews = new Map<string, Review>();

  tellApart(
    events: ScoreEvent[],
    previous: LiveMatch | undefined,
    current: LiveMatch,
    now: number,
  ): ScoreEvent[] {
    let { count, takenBackAt } = this.reviews.get(current.id) ?? { count: 0, takenBackAt: null };
    if (previous && goalsIn(current) < goalsIn(previous)) takenBackAt = now;
    if (takenBackAt !== null && events.some(({ kind }) => kind === 'goal')) {
      if (now - takenBackAt >= REVIEW_MS) count += 1;
      takenBackAt = null;
    }
    this.reviews.set(current.id, { count, takenBackAt });
    return events.map((event) =>
      event.kind === 'goal' && count > 0 ? { ...event, key: `${event.key}:${count}` } : event,
    );
  }
}

function goalsIn(match: LiveMatch): number {
  return scoreOf(match, 'home') + scoreOf(match, 'away');
}
