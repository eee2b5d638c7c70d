import type { LiveMatch, MatchSide } from '@/core/base';

type SideNames = string | MatchSide;

/** A Ligue 1 match still to come. A side given as a text has it for both its names. */
export function scoreboardMatch(
  home: SideNames,
  away: SideNames,
  fields: Partial<LiveMatch> = {},
): LiveMatch {
  const sideOf = (side: SideNames) => (typeof side === 'string' ? { name: side, shortName: side } : side);
  return {
    id: 'espn:soccer/fra.1:1',
    sport: 'football',
    league: 'fra.1',
    leagueLabel: 'Ligue 1',
    status: 'upcoming',
    startsAt: 0,
    home: sideOf(home),
    away: sideOf(away),
    ...fields,
  };
}
