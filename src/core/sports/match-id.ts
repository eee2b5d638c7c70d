/**
 * Builds match ids, reads their parts and converts them to and from a path segment. The id and
 * route patterns share these three pieces, so both forms accept the same values, and none of the
 * pieces allows "~", which keeps the split unambiguous.
 */
const SPORT = '([a-z]+)';
const LEAGUE = '([A-Za-z0-9][A-Za-z0-9._-]{0,39})';
const EVENT = '([A-Za-z0-9-]{1,24})';
const MATCH_ID = new RegExp(`^espn:${SPORT}/${LEAGUE}:${EVENT}$`);
const ROUTE_ID = new RegExp(`^${SPORT}~${LEAGUE}~${EVENT}$`);
/**
 * Looser than MATCH_ID: the event is not checked, and without a colon after the league only the
 * sport is read.
 */
const ID_HEAD = /^espn:([a-z]+)\/(?:([^:]*):)?/;

export function matchId(
  { espnSport, league }: { espnSport: string; league: string },
  eventId: string,
): string {
  // Joins the parts unchecked; isMatchId tells whether the result is well formed.
  return `espn:${espnSport}/${league}:${eventId}`;
}

export function isMatchId(text: string): boolean {
  return MATCH_ID.test(text);
}

/** ESPN's word for the sport of a match, or "" when the id names none. */
export function sportOf(id: string): string {
  return ID_HEAD.exec(id)?.[1] ?? '';
}

export function espnSportOf(id: string): string {
  return sportOf(id) || 'soccer';
}

export function leagueIdOf(id: string): string {
  return ID_HEAD.exec(id)?.[2] ?? '';
}

/** A match id as one segment of a path: "soccer~fra.1~123". */
function matchRouteId(id: string): string | null {
  return MATCH_ID.exec(id)?.slice(1).join('~') ?? null;
}

export function matchIdOfRoute(routeId: string): string | null {
  const [, espnSport, league, eventId] = ROUTE_ID.exec(routeId) ?? [];
  return espnSport && league && eventId ? matchId({ espnSport, league }, eventId) : null;
}

export function matchPath(id: string): string | null {
  const routeId = matchRouteId(id);
  return routeId && `/match/${routeId}`;
}
