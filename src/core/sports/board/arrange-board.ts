/*
 * Selects the matches worth showing at a given moment and puts them in three groups, each with its
 * own order. Running and coming matches pass through `sorted`, which computes their ranks before
 * comparing; finished ones need only their start time. A match whose status fits no group is left
 * out.
 */
import { DAY_MS, HOUR_MS, type LiveMatch } from '@/core/base';
import { knownClubs } from '@/core/library';
import { BOARD_LEAGUES } from '@/core/sports/leagues';
import { isRunning } from '@/core/sports/match-state';

const BOARD_AHEAD_MS = 7 * DAY_MS;
const BOARD_FINISHED_SINCE_MS = 6 * HOUR_MS;

type Ranked = { match: LiveMatch; startsAt: number; leagueRank: number; clubs: number };

/** The running matches, then those to come, then those just over. */
export function arrangeBoard(matches: readonly LiveMatch[], now: number): LiveMatch[] {
  const running = matches.filter(({ status }) => isRunning(status));
  // There is no lower limit: a match still 'upcoming' after its start time gives a negative
  // difference and stays.
  const upcoming = matches.filter(
    ({ status, startsAt }) => status === 'upcoming' && startsAt - now <= BOARD_AHEAD_MS,
  );
  // Counted from kick-off, not from the final whistle.
  const finished = matches.filter(
    ({ status, startsAt }) => status === 'finished' && now - startsAt <= BOARD_FINISHED_SINCE_MS,
  );
  return [
    ...sorted(running, byLeagueThenTime),
    ...sorted(upcoming, byTimeThenLeague),
    ...finished.sort((a, b) => b.startsAt - a.startsAt),
  ];
}

function byLeagueThenTime(a: Ranked, b: Ranked): number {
  // A difference of 0 passes on to the next criterion. More known clubs come first, hence `b`
  // before `a`.
  return a.leagueRank - b.leagueRank || b.clubs - a.clubs || a.startsAt - b.startsAt;
}

function byTimeThenLeague(a: Ranked, b: Ranked): number {
  return a.startsAt - b.startsAt || a.leagueRank - b.leagueRank || b.clubs - a.clubs;
}

// Looking clubs up folds their names: it is done once per match, not at each comparison.
function sorted(matches: readonly LiveMatch[], compare: (a: Ranked, b: Ranked) => number): LiveMatch[] {
  return matches
    .map((match) => ({
      match,
      startsAt: match.startsAt,
      leagueRank: BOARD_LEAGUES.findIndex(({ league }) => league === match.league),
      clubs: knownClubs(match),
    }))
    .sort(compare)
    .map(({ match }) => match);
}
