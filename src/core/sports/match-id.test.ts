/*
 * Checks that ids and paths convert both ways and that malformed parts are refused in both
 * directions.
 */
import { expect, test } from 'vitest';
import { matchIdOfRoute, matchPath } from './match-id';

test('a match id goes into a path and comes back', () => {
  expect(matchPath('espn:soccer/fra.coupe_de_france:123')).toBe('/match/soccer~fra.coupe_de_france~123');
  expect(matchIdOfRoute('soccer~fra.coupe_de_france~123')).toBe('espn:soccer/fra.coupe_de_france:123');
});

// Each row breaks one rule: a capital in the sport, a leading dot, an empty event, 25 characters
// where 24 fit, a slash.
test.each([
  ['Soccer', 'fra.1', '1'],
  ['soccer', '.fra', '1'],
  ['soccer', 'fra.1', ''],
  ['soccer', 'fra.1', '1'.repeat(25)],
  ['soccer', 'fra.1', '1/../2'],
])('%j, %j and %j make neither a path nor an id', (sport, league, event) => {
  expect(matchPath(`espn:${sport}/${league}:${event}`)).toBeNull();
  expect(matchIdOfRoute(`${sport}~${league}~${event}`)).toBeNull();
});
