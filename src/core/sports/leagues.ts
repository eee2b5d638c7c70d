/*
 * Holds the table of known competitions and the lookups over it. A league is found by its ESPN id
 * together with a sport, given either in the app's words or in ESPN's, and the two must not be
 * mixed up. The filters keep the order of the table, so its order of importance carries over to
 * their results.
 */
import type { Sport } from '@/core/base';

/** Beware: ESPN's "football" is the American game, and the app's "football" is its "soccer". */
type EspnSport = 'soccer' | 'rugby' | 'basketball' | 'hockey' | 'football' | 'tennis';

export type League = {
  sport: Sport;
  espnSport: EspnSport;
  /** ESPN's id of the league. */
  league: string;
  label: string;
  /**
   * Either true or absent: a row without it stays out of BOARD_LEAGUES but is still found by the
   * lookups.
   */
  board?: true;
};

/**
 * "as const" keeps the literal types; widened to string, the rows spreading these would no longer
 * fit League.
 */
const FOOTBALL = { sport: 'football', espnSport: 'soccer' } as const;
const RUGBY = { sport: 'rugby', espnSport: 'rugby' } as const;
const TENNIS = { sport: 'tennis', espnSport: 'tennis' } as const;

/** In order of importance: today's board sorts its matches by it. */
export const ESPN_LEAGUES: readonly League[] = [
  { ...FOOTBALL, league: 'uefa.champions', label: 'Ligue des champions', board: true },
  { ...FOOTBALL, league: 'fra.1', label: 'Ligue 1', board: true },
  { ...FOOTBALL, league: 'esp.1', label: 'LaLiga', board: true },
  { ...FOOTBALL, league: 'uefa.europa', label: 'Ligue Europa', board: true },
  { ...FOOTBALL, league: 'eng.1', label: 'Premier League', board: true },
  { ...FOOTBALL, league: 'ger.1', label: 'Bundesliga', board: true },
  { ...FOOTBALL, league: 'ita.1', label: 'Serie A', board: true },
  { ...FOOTBALL, league: 'uefa.europa.conf', label: 'Ligue Conférence', board: true },
  { ...FOOTBALL, league: 'fra.2', label: 'Ligue 2' },
  { ...FOOTBALL, league: 'fra.coupe_de_france', label: 'Coupe de France' },
  { ...FOOTBALL, league: 'por.1', label: 'Liga Portugal' },
  { ...FOOTBALL, league: 'uefa.nations', label: 'Ligue des nations' },
  { ...FOOTBALL, league: 'fifa.friendly', label: 'Match amical' },
  { ...RUGBY, league: '270559', label: 'Top 14', board: true },
  { ...RUGBY, league: '271937', label: 'Champions Cup', board: true },
  { sport: 'basket', espnSport: 'basketball', league: 'nba', label: 'NBA', board: true },
  { sport: 'hockey', espnSport: 'hockey', league: 'nhl', label: 'NHL' },
  { sport: 'american-football', espnSport: 'football', league: 'nfl', label: 'NFL' },
  { ...TENNIS, league: 'atp', label: 'ATP' },
  { ...TENNIS, league: 'wta', label: 'WTA' },
];

/**
 * Filtered once, when the module loads.
 */
export const BOARD_LEAGUES: readonly League[] = ESPN_LEAGUES.filter(({ board }) => board);

/**
 * Empty for a sport with no row, such as handball.
 */
export function leaguesOf(sport: Sport): League[] {
  return ESPN_LEAGUES.filter((row) => row.sport === sport);
}

/**
 * Takes the app's word for the sport: "american-football" with "nfl" finds the NFL, "football"
 * with "nfl" finds nothing.
 */
export function leagueOf(sport: Sport, league: string): League | undefined {
  return leaguesOf(sport).find((row) => row.league === league);
}

/**
 * Takes ESPN's word, as match ids carry it, so here "football" with "nfl" does find the NFL. Any
 * string is accepted, and an unknown one gives undefined.
 */
export function findLeague(espnSport: string, league: string): League | undefined {
  return ESPN_LEAGUES.find((row) => row.espnSport === espnSport && row.league === league);
}
