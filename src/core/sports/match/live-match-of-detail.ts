/*
 * Converts a match detail into the shape used for scoreboard matches. The sport and the league
 * come from the match id, and optional fields are added only when they have a value, so their keys
 * are otherwise absent.
 */
import type { LiveMatch, MatchSide, Sport } from '@/core/base';
import { findLeague } from '@/core/sports/leagues';
import { espnSportOf, leagueIdOf } from '@/core/sports/match-id';
import type { MatchDetail, MatchTeam } from './match-detail';

/** Any other sport is shown as football is. */
const SPORTS = new Map<string, Sport>([
  ['rugby', 'rugby'],
  ['basketball', 'basket'],
  ['hockey', 'hockey'],
  ['football', 'american-football'],
]);

/** Lets the match page reuse the components that render a scoreboard's match: crests, colours and themes. */
export function liveMatchOfDetail(detail: MatchDetail): LiveMatch {
  const { id, phase, clock, venue } = detail;
  const espnSport = espnSportOf(id);
  const league = leagueIdOf(id);
  // The clock is kept only while live, and a missing start time falls back to the time the detail
  // was generated.
  return {
    id,
    sport: SPORTS.get(espnSport) ?? 'football',
    league,
    leagueLabel: findLeague(espnSport, league)?.label ?? detail.league ?? '',
    status: phase,
    ...(clock && phase === 'live' && { clock }),
    startsAt: detail.startsAt ?? detail.generatedAt,
    ...(venue && { venue }),
    home: sideOf(detail.home),
    away: sideOf(detail.away),
  };
}

function sideOf({ name, shortName, abbreviation, logo, color, score }: MatchTeam): MatchSide {
  // The score is compared with null because 0 is a real score, which a plain truth test would
  // drop.
  return {
    name,
    shortName,
    ...(abbreviation && { abbreviation }),
    ...(logo && { crest: logo }),
    ...(color && { color }),
    ...(score !== null && { score }),
  };
}
