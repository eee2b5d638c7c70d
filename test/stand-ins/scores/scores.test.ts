import { fixturesOn } from '@test/stand-ins/fixtures';
import { parisDay, parisTime } from '@test/stand-ins/paris-time';
import { expect, test } from 'vitest';
import { DAY_MS, MINUTE_MS } from '@/core/base';
import { findLiveMatch, localizeSides } from '@/core/library';
import { arrangeBoard } from '@/core/sports/board/arrange-board';
import { parseScoreboard } from '@/core/sports/espn/parse-scoreboard';
import { BOARD_LEAGUES, ESPN_LEAGUES } from '@/core/sports/leagues';
import { BOARD_DEFAULT_LIMIT } from '@/core/sports/sports-service';
import { matchIdOf, Schedule } from './schedule';
import { eventOf } from './scoreboard';

/**
 * Noon UTC falls on the same calendar day in Paris.
 */
const DAY = parisDay(Date.UTC(2026, 2, 14, 12));
const schedule = new Schedule();

/**
 * Each league's games are wrapped as a response of their own, since the parser takes one league's
 * board at a time.
 */
function currentMatches(now: number, leagues = BOARD_LEAGUES) {
  const games = schedule.current(now);
  return leagues.flatMap((row) => {
    const events = games
      .filter(({ competition }) => competition.league === row.league)
      .map((game) => eventOf(game, now));
    return parseScoreboard({ events }, row, now).map(localizeSides);
  });
}

test('at any hour the board shows matches that are running, to come and over', () => {
  const midnight = parisTime(DAY, '00:00');
  for (let now = midnight; now < midnight + DAY_MS; now += 5 * MINUTE_MS) {
    const board = arrangeBoard(currentMatches(now), now).slice(0, BOARD_DEFAULT_LIMIT);
    // Halftime counts as running, or the set would hold a fourth state.
    const states = new Set(board.map(({ status }) => (status === 'halftime' ? 'live' : status)));
    // A set keeps the order of insertion, so this also checks that the first live match comes
    // before the first upcoming one, and that before the first finished one.
    expect([...states], new Date(now).toISOString()).toEqual(['live', 'upcoming', 'finished']);
  }
});

test('every match of the guide is found on the boards under the guide’s names', () => {
  const missed = Array.from({ length: 30 }, (_, offset) => fixturesOn(DAY + offset))
    .flat()
    .filter((fixture) => {
      const query = {
        home: fixture.home.guideName,
        away: fixture.away.guideName,
        start: fixture.kickOff,
        sport: null,
      };
      return (
        fixture.channels.length > 0 &&
        findLiveMatch(query, currentMatches(fixture.kickOff, ESPN_LEAGUES))?.id !== matchIdOf(fixture)
      );
    });
  expect(missed.map(({ home, away }) => `${home.guideName} / ${away.guideName}`)).toEqual([]);
});
