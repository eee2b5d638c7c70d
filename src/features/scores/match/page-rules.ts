import { MINUTE_MS } from '@/core/base';
import {
  hasStarted,
  isHighlight,
  type MatchDetail,
  type MatchDetailResult,
  type MatchEvent,
} from '@/core/sports';
import type { Segment } from '@/ui';

export type DetailTab = 'moments' | 'stats' | 'lineups';

const RETRY_MS = 20_000;
const POSTPONED_MS = 5 * MINUTE_MS;
const NEAR_KICK_OFF_MS = 20 * MINUTE_MS;

const MOMENTS: Segment<DetailTab> = { id: 'moments', label: 'Résumé' };
const STATS: Segment<DetailTab> = { id: 'stats', label: 'Statistiques' };
const LINEUPS: Segment<DetailTab> = { id: 'lineups', label: 'Compos' };

/** Null once the match can't change any more. */
export function nextReadMs(result: MatchDetailResult | null, now: number): number | null {
  if (!result || result.stale) return RETRY_MS;
  const { phase, startsAt } = result.detail;
  switch (phase) {
    case 'live':
      return 15_000;
    case 'halftime':
      return 30_000;
    case 'upcoming':
      return startsAt !== null && startsAt - now < NEAR_KICK_OFF_MS ? 20_000 : MINUTE_MS;
    // It may only be delayed or interrupted.
    case 'postponed':
      return POSTPONED_MS;
    case 'finished':
      return null;
  }
}

/** Before the kick-off the line-ups are the news, so they come first. */
export function tabsFor({ phase, stats, lineups }: MatchDetail): Segment<DetailTab>[] {
  const lineupsTab = lineups ? [LINEUPS] : [];
  if (!hasStarted(phase)) return [...lineupsTab, MOMENTS];
  return [MOMENTS, ...(stats.length > 0 ? [STATS] : []), ...lineupsTab];
}

/** The latest first while the match is on; once it is over, as it happened. */
export function timelineEvents({ events, phase }: MatchDetail, all: boolean): MatchEvent[] {
  const shown = events.filter((event) => all || isHighlight(event));
  return phase === 'finished' ? shown : shown.reverse();
}
