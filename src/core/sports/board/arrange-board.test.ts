/*
 * Checks the order and the time limits of the board, then which leagues are searched for a match.
 * Times are hours from a clock at 0, so negative ones are in the past.
 */
import { scoreboardMatch } from '@test/support/scoreboard-match';
import { expect, test } from 'vitest';
import { HOUR_MS, type MatchStatus } from '@/core/base';
import { parseMatchup } from '@/core/clubs';
import { arrangeBoard } from './arrange-board';
import { leaguesFor } from './leagues-for';

const match = (status: MatchStatus, league: string, hours: number, home = 'Inconnu') =>
  scoreboardMatch(home, 'Anonyme', { status, league, startsAt: hours * HOUR_MS });

test('running matches by league, coming ones by time, finished ones latest first', () => {
  // Listed in the expected order. Marseille's live match precedes two that began earlier in its
  // league, as known clubs count before time there. The matches at 168 and -6 hours sit exactly on
  // the limits and are kept.
  const shown = [
    match('halftime', 'uefa.champions', -0.8),
    match('live', 'fra.1', -0.5, 'Marseille'),
    match('live', 'fra.1', -1.5),
    match('live', 'fra.1', -1),
    match('upcoming', 'nba', -0.1),
    match('upcoming', 'uefa.champions', 2),
    match('upcoming', 'fra.1', 2, 'Marseille'),
    match('upcoming', 'fra.1', 2),
    match('upcoming', 'fra.1', 168),
    match('finished', 'nba', -3),
    match('finished', 'fra.1', -6),
  ];
  // One hour past either limit, or a status that has no place on the board.
  const hidden = [
    match('upcoming', 'fra.1', 169),
    match('finished', 'fra.1', -7),
    match('postponed', 'fra.1', 1),
  ];
  // Reversed, so that input order alone cannot produce the expected result.
  expect(arrangeBoard([...shown, ...hidden].reverse(), 0)).toEqual(shown);
});

// Football has 8 leagues without a competition; a recognised name adds a ninth, which comes last
// here. Without a sport, all 11 board leagues are returned.
test.each([
  [null, null, 11, 'nba'],
  ['football', null, 8, 'uefa.europa.conf'],
  ['football', '8e de finale, COUPE DE FRANCE', 9, 'fra.coupe_de_france'],
  ['football', parseMatchup('Liga Portugal : Benfica - Porto')?.competition, 9, 'por.1'],
  ['football', parseMatchup('Liga portugaise : Benfica - Porto')?.competition, 9, 'por.1'],
  ['football', parseMatchup('Match amical international : A - B')?.competition, 9, 'fifa.friendly'],
  ['hockey', null, 1, 'nhl'],
  ['handball', null, 0, undefined],
] as const)('a match of %j in %j is looked for in %d leagues', (sport, competition, count, last) => {
  const leagues = leaguesFor(sport, competition ?? null);
  expect([leagues.length, leagues.at(-1)?.league]).toEqual([count, last]);
});
