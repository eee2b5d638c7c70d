/*
 * Checks how a raw ESPN answer becomes a list of matches, mostly by overlaying a few fields on one
 * running football match and parsing the result. Separate tests cover the choice of odds, tennis
 * tournaments and damaged answers. The current time is passed in as a fixed value, so the expected
 * results don't depend on the day the tests run.
 */
import { eventOf, Schedule, tournamentEvent } from '@test/stand-ins/scores';
import { spoiltCopies } from '@test/support/spoil-json';
import { expect, test } from 'vitest';
import { ESPN_LEAGUES, type League } from '@/core/sports/leagues';
import { oddsOf, parseScoreboard } from './parse-scoreboard';

const NOW = Date.UTC(2026, 2, 14, 13);
/**
 * The cast hides a missing league: a mistyped id gives undefined and only fails later, inside the
 * parser.
 */
const row = (id: string) => ESPN_LEAGUES.find(({ league }) => league === id) as League;
/**
 * The period is written as text on purpose, to show that numbers in strings are read too.
 */
const status = (name: string, state: string) => ({
  displayClock: "45'+2'",
  period: '1',
  type: { name, state },
});

/**
 * Holds awkward values next to good ones: the away side comes first, one odds entry is null, one
 * red card belongs to neither team, another is flagged with the text "true", and the away team has
 * a colour with "#" and a picture that isn't https.
 */
const FOOTBALL = {
  id: '42',
  startDate: '2026-03-14T12:15Z',
  status: status('STATUS_FIRST_HALF', 'in'),
  venue: { fullName: 'Parc des Princes', court: 'A' },
  odds: [
    null,
    {
      moneyline: { home: { close: { odds: '+150' } } },
      awayTeamOdds: { moneyLine: -200 },
      drawOdds: { moneyLine: '220' },
    },
  ],
  details: [
    { redCard: true, team: { id: '2' } },
    { redCard: true, team: { id: '9' } },
    { redCard: 'true', team: { id: '1' } },
  ],
  competitors: [
    {
      homeAway: 'away',
      score: 0,
      form: 'wl?',
      team: { id: '2', name: 'Lens', color: '#ffd500', logo: 'http://a.example/2.png' },
    },
    {
      homeAway: 'home',
      score: '2',
      form: 'WWDLT',
      linescores: [{ value: 2 }],
      team: {
        id: '1',
        displayName: 'Paris Saint-Germain',
        shortDisplayName: 'PSG',
        abbreviation: 'PSG',
        color: '00417A',
        alternateColor: 'da291c',
        logo: 'https://a.example/1.png',
      },
    },
  ],
};

/**
 * The overlay is shallow: a given `status` or `competitors` replaces the whole field.
 */
function parseMatch(fields: object, league = 'fra.1') {
  return parseScoreboard({ events: [{ competitions: [{ ...FOOTBALL, ...fields }] }] }, row(league), NOW)[0];
}

// The American odds +150, 220 and -200 become 2.5, 3.2 and 1.5. The strict comparison also fails
// on a key that is present but undefined, so Lens must have no `color` or `crest` key at all.
test('reads a running match, and leaves out what has no value', () => {
  expect(parseMatch({})).toStrictEqual({
    id: 'espn:soccer/fra.1:42',
    sport: 'football',
    league: 'fra.1',
    leagueLabel: 'Ligue 1',
    status: 'live',
    clock: "45'+2",
    period: '1re mi-temps',
    startsAt: Date.UTC(2026, 2, 14, 12, 15),
    venue: 'Parc des Princes',
    home: {
      name: 'Paris Saint-Germain',
      shortName: 'PSG',
      abbreviation: 'PSG',
      crest: 'https://a.example/1.png',
      color: '#00417a',
      altColor: '#da291c',
      score: 2,
    },
    away: { name: 'Lens', shortName: 'Lens', score: 0 },
    odds: { homeWin: 2.5, draw: 3.2, awayWin: 1.5, source: 'espn', updatedAt: NOW },
    form: { home: ['W', 'W', 'D', 'L', 'D'], away: ['W', 'L'] },
    redCards: { home: 0, away: 1 },
  });
});

// The fixture always carries odds, scores and a red card, so whatever is missing was held back
// because of the status. Half-time keeps the score but not the odds, and a postponed match loses
// both even in the state "post".
test.each([
  ['STATUS_SCHEDULED', 'pre', ['odds'], undefined],
  ['STATUS_HALFTIME', 'in', ['redCards'], 2],
  ['STATUS_FULL_TIME', 'post', ['redCards'], 2],
  ['STATUS_POSTPONED', 'post', [], undefined],
])('%s (%s) keeps %j and the score %j', (name, state, kept, score) => {
  const match = parseMatch({ status: status(name, state) });
  expect(['clock', 'period', 'odds', 'redCards'].filter((field) => match && field in match)).toEqual(kept);
  expect(match?.home.score).toBe(score);
});

// "Round 1" gives no match although `date` is valid: the fallback is for absent text, not for text
// that can't be read as a date.
test.each([
  ['2026-03-14T13:15:00.1234+0100', Date.UTC(2026, 2, 14, 12, 15, 0, 123)],
  ['2026-03-14T07:15:30-05:00', Date.UTC(2026, 2, 14, 12, 15, 30)],
  ['Round 1', undefined],
])('the start %j is %j', (startDate, startsAt) => {
  expect(parseMatch({ startDate, date: '2026-03-14T12:15Z' })?.startsAt).toBe(startsAt);
});

// Only a rugby clock of exactly 0 seconds hides the time; the period is shown regardless.
test.each([
  ['fra.1', 0, "45'+2"],
  ['270559', 0, undefined],
  ['270559', 2700, "45'+2"],
])('in league %s, a running match with %i seconds on its clock shows %s', (league, clock, shown) => {
  const running = { ...status('STATUS_IN_PROGRESS', 'in'), clock };
  const match = parseMatch({ status: running }, league);
  expect(match).toMatchObject({ status: 'live', period: '1re mi-temps' });
  expect(match?.clock).toBe(shown);
});

// The flag is dropped for rugby only; in football the same path is a legitimate crest.
test.each([
  ['fra.1', 'countries/usa.png', true],
  ['270559', 'countries/usa.png', false],
  ['270559', 'rugby/25.png', true],
])('in league %s, a team whose picture is %s shows it: %s', (league, path, isShown) => {
  const logo = `https://a.example/${path}`;
  const competitors = FOOTBALL.competitors.map((side) => ({ ...side, team: { ...side.team, logo } }));
  expect(parseMatch({ competitors }, league)?.home.crest).toBe(isShown ? logo : undefined);
});

// In `closed`, the closing text "OFF" wins over the plain 100 and spoils the entry. `twoWay` gives
// 2 when no draw is needed; when one is, it is passed over for the fixture's entry, which gives
// 2.5.
test('takes the first odds that are whole, and a closing line even when it is unusable', () => {
  const twoWay = { homeTeamOdds: { moneyLine: 100 }, awayTeamOdds: { moneyLine: 100 } };
  const closed = { ...twoWay, moneyline: { home: { close: { odds: 'OFF' } } } };
  expect(oddsOf([closed, null], false, NOW)).toBeUndefined();
  expect(oddsOf([twoWay, ...FOOTBALL.odds], false, NOW)?.homeWin).toBe(2);
  expect(oddsOf([twoWay, ...FOOTBALL.odds], true, NOW)?.homeWin).toBe(2.5);
});

// The live match stands at 6-4, 6-7 and 3-1. The third set is listed among the periods but not
// counted, hence one set each.
test('a tennis draw gives its singles, scored in sets without the one in play', () => {
  const now = Date.UTC(2026, 2, 14, 11, 40);
  const matches = parseScoreboard({ events: [tournamentEvent('atp', now)] }, row('atp'), now);
  expect(matches).toHaveLength(30);
  expect(matches[0]).toMatchObject({ status: 'finished', home: { score: 2 }, away: { score: 1 } });
  expect(matches.filter(({ status }) => status === 'live')).toMatchObject([
    {
      leagueLabel: 'Open de la Côte',
      venue: 'Nice, France · Court 1',
      period: '3e set',
      home: { score: 1 },
      away: { score: 1 },
      periods: [
        { home: 6, away: 4 },
        { home: 6, away: 7, tiebreak: { home: 5, away: 7 } },
        { home: 3, away: 1 },
      ],
    },
  ]);
});

test('whatever field is missing, null or of another type, the other matches are still read', () => {
  const basket = new Schedule().on(20_526).find(({ competition }) => competition.league === 'nba');
  if (!basket) throw new Error('No basketball that day');
  const tennis = tournamentEvent('atp', NOW);
  // Each group is cut to one match, because `intact` is the first match of the event while the
  // check below takes the last: they have to be the same one. It also keeps the number of spoilt
  // copies down.
  const oneMatchDraw = {
    ...tennis,
    groupings: tennis.groupings.map((group) => ({ ...group, competitions: group.competitions.slice(0, 1) })),
  };
  const samples = [
    ['fra.1', { competitions: [FOOTBALL] }],
    ['nba', eventOf(basket, basket.kickOff + 3_000_000)],
    ['atp', oneMatchDraw],
  ] as const;

  for (const [league, event] of samples) {
    const [intact] = parseScoreboard({ events: [event] }, row(league), NOW);
    expect(intact).toBeDefined();
    for (const spoilt of spoiltCopies(event)) {
      // The intact event goes last, so its match is at the end whether the spoilt one was kept or
      // dropped.
      const matches = parseScoreboard({ events: [spoilt, event] }, row(league), NOW);
      expect(matches.at(-1)).toEqual(intact);
      // No field is ever there without a value.
      expect(JSON.parse(JSON.stringify(matches))).toStrictEqual(matches);
    }
  }
  // Here the answer itself is damaged, rather than an event in it.
  for (const answer of spoiltCopies({ events: [] }))
    expect(parseScoreboard(answer, row('fra.1'), NOW)).toEqual([]);
});
