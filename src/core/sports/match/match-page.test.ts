/*
 * Checks the texts and figures of the match page: phase and event titles, scorers, statistic bars,
 * moods, the scoreboard form of a match and the advice on where to watch. The details go through
 * parseMatchDetail first, so the cases also depend on its trimming and defaults. The expected
 * texts are in French, as the page shows them.
 */
import { expect, test } from 'vitest';
import { liveMatchOfDetail } from './live-match-of-detail';
import type { MatchDetail } from './match-detail';
import { matchMood } from './match-mood';
import { parseMatchDetail } from './parse-match-detail';
import { statBars } from './stat-bars';
import { eventTitle, newGoals, phaseLabel, scorersOf } from './timeline';
import { viaLabel, watchSummary } from './where-to-watch';

/**
 * Builds a finished Lens–Lille match, without scores unless they are given. The fields are spread
 * last, so a `home` or `phase` among them replaces the default whole. The cast hides the null that
 * the parser returns when a field spoils one of the essentials.
 */
function detail(
  fields: object,
  [home, away]: readonly number[] = [],
  id = 'espn:soccer/fra.1:1',
): MatchDetail {
  const teams = { home: { name: 'Lens', score: home }, away: { name: 'Lille', score: away } };
  return parseMatchDetail({ generatedAt: 9, phase: 'finished', ...teams, ...fields }, id) as MatchDetail;
}

/**
 * Each event takes its position as its id, '0' for the first, and belongs to the home side unless
 * it says otherwise.
 */
const withEvents = (...events: object[]) =>
  detail({ events: events.map((event, index) => ({ id: `${index}`, side: 'home', ...event })) });

// The clock shows only while the match is live: at half-time "45" is dropped. A stoppage-time
// clock loses its inner apostrophe, and a clock that counts in seconds stays as it is.
test.each([
  [{ phase: 'live', clock: "45'+2'" }, "En direct · 45+2'"],
  [{ phase: 'live', clock: '7:42' }, 'En direct · 7:42'],
  [{ phase: 'live' }, 'En direct'],
  [{ phase: 'halftime', clock: '45' }, 'Mi-temps'],
])('%j reads %j', (fields, label) => {
  expect(phaseLabel(detail(fields))).toBe(label);
});

// The first title is for an event with its player, the second for the same event without one.
// "d’Endrick" checks the elision before a vowel. A plain score has the same title in both cases.
test.each([
  [{ kind: 'goal', assist: 'Endrick' }, 'But de Novak · passe d’Endrick', 'But !'],
  [{ kind: 'penalty-goal' }, 'But de Novak sur penalty', 'But sur penalty'],
  [{ kind: 'own-goal' }, 'But contre son camp de Novak', 'But contre son camp'],
  [{ kind: 'penalty-missed' }, 'Penalty manqué par Novak', 'Penalty manqué'],
  [{ kind: 'second-yellow' }, 'Deuxième jaune, expulsion de Novak', 'Deuxième jaune, expulsion'],
  [{ kind: 'red' }, 'Carton rouge pour Novak', 'Carton rouge'],
  [{ kind: 'sub', playerOut: 'Weber' }, 'Novak remplace Weber', 'Remplacement'],
  [{ kind: 'sub' }, 'Novak entre en jeu', 'Remplacement'],
  [{ kind: 'score' }, 'Point marqué', 'Point marqué'],
])('%j is titled %j, or %j without a player', (event, named, unnamed) => {
  expect(withEvents({ ...event, player: 'Novak' }, event).events.map(eventTitle)).toEqual([named, unnamed]);
});

// A player's goals are grouped under the first one, and a minute gets its apostrophe only if it
// lacks one.
test('lists the scorers of a side, and tells the goals that are new', () => {
  const first = { kind: 'goal', player: 'Novak', minute: '12' };
  const later = withEvents(
    first,
    { kind: 'yellow', player: 'Weber', minute: '20' },
    { kind: 'own-goal', player: 'Morel', minute: "30'" },
    { kind: 'goal', minute: '40' },
    { kind: 'goal', player: 'Varga', side: 'away' },
    { kind: 'penalty-goal', player: 'Novak', minute: '90+2' },
  );
  // The goal at 40 has no player, so it is left out here, though it still counts as a new goal
  // below. The away goal is left out too.
  expect(scorersOf(later, 'home')).toEqual([
    { player: 'Novak', minutes: ["12'", "90+2' (pen.)"] },
    { player: 'Morel', minutes: ["30' (c.s.c.)"] },
  ]);
  // Without an earlier detail there is nothing to compare with, so goals already scored are not
  // announced.
  expect(newGoals(null, later)).toEqual([]);
  // Goal '0' was in the earlier detail and '1' is a yellow card, which leaves the own goal, the
  // nameless goal, the away goal and the penalty.
  expect(newGoals(withEvents(first), later).map(({ id }) => id)).toEqual(['2', '3', '4', '5']);
});

// Possession is a share of 100, not of the 99.9 that the sides add up to: 62.5 gives exactly
// 0.625. Elsewhere it is a share of the sum, 1.25 of 5 being 0.25. Two zeros split the bar evenly
// with no leader, and a negative value gives 0 instead of a negative width. A text that comes with
// the statistic wins over the formatted number.
test.each([
  [{ key: 'possessionPct', home: 62.5, away: 37.4 }, ['Possession', '63 %', '37 %', 0.625, 'home']],
  [{ key: 'saves', home: 0, away: 0 }, ['Arrêts', '0', '0', 0.5, null]],
  [{ key: 'xg', label: 'xG', home: 1.25, away: 3.75, awayText: '3,8' }, ['xG', '1.3', '3,8', 0.25, 'away']],
  [{ key: 'rushingYards', home: -4, away: 20 }, ['Yards à la course', '-4', '20', 0, 'away']],
])('the bar of %j', (stat, expected) => {
  const [bar] = statBars(detail({ stats: [stat] }).stats);
  expect([bar?.label, bar?.homeText, bar?.awayText, bar?.homeShare, bar?.leader]).toEqual(expected);
});

/**
 * Four yellows and one red weigh 6, just enough for the cards mood.
 */
const CARDS = {
  stats: [
    { key: 'yellowCards', home: 3, away: 1 },
    { key: 'redCards', home: 0, away: 1 },
  ],
};
/**
 * The home side takes all the shots but one, so the total is `count`.
 */
const shots = (count: number) => ({ stats: [{ key: 'totalShots', home: count - 1, away: 1 }] });

// The first two rows also satisfy the cards rule, which shows that goals and gap come before it.
// 70' and 69' stand on either side of the late limit. At 2-0 the gap is too wide for a close
// match, so the 24 shots decide.
test.each([
  [[3, 2], CARDS, '5 buts, ça n’arrête pas'],
  [[0, 3], CARDS, '3 buts d’écart'],
  [[1, 0], CARDS, 'Beaucoup de cartons'],
  [[0, 0], shots(20), '20 tirs et toujours 0-0'],
  [[0, 0], { phase: 'live', clock: "70'" }, 'Aucun but, deux défenses sérieuses'],
  [[0, 0], { phase: 'live', clock: "69'" }, undefined],
  [[2, 1], shots(24), 'Un seul but d’écart jusqu’au bout'],
  [[1, 1], shots(24), 'À égalité jusqu’au bout'],
  [[2, 0], shots(24), '24 tirs'],
  [[3, 2], { phase: 'postponed' }, undefined],
])('the mood of %j with %j', (score, fields, why) => {
  // A match without a mood gives null, which `?.` turns into the undefined of the table.
  expect(matchMood(detail(fields, score))?.why).toBe(why);
});

// 101-97 would pass the five-goal rule if the sport were not checked first.
test('only the sports that count goals have a mood', () => {
  expect(matchMood(detail({}, [101, 97], 'espn:basketball/nba:1'))).toBeNull();
  expect(matchMood(detail({}, [4, 3], 'espn:hockey/nhl:1'))?.label).toBe('Match fou');
});

test('a detail becomes a scoreboard match', () => {
  const fields = {
    phase: 'halftime',
    clock: '0:00',
    league: 'National',
    home: { name: 'Heat', logo: 'https://a.example', score: 0 },
  };
  // toStrictEqual also refuses keys set to undefined, so the away side must have no score key at
  // all, and the half-time clock must be absent. The start falls back on generatedAt, 9, and the
  // label known for the league replaces "National".
  expect(liveMatchOfDetail(detail(fields, [], 'espn:basketball/nba:1'))).toStrictEqual({
    id: 'espn:basketball/nba:1',
    sport: 'basket',
    league: 'nba',
    leagueLabel: 'NBA',
    status: 'halftime',
    startsAt: 9,
    home: { name: 'Heat', shortName: 'Heat', crest: 'https://a.example', score: 0 },
    away: { name: 'Lille', shortName: 'Lille' },
  });
  // An id that names no sport or league falls back on football, and the label then comes from the
  // detail.
  expect(liveMatchOfDetail(detail(fields, [], 'odd'))).toMatchObject({
    sport: 'football',
    league: '',
    leagueLabel: 'National',
  });
});

const USUAL = { via: 'broadcaster', multiplex: false } as const;

// A row found through the programme needs no note. With usual broadcasters only, the note says so
// even after the match, and a multiplex row adds a sentence. The last two rows have no channel at
// all, and there the end of the match changes the text.
test.each([
  [[USUAL, { via: 'programme', multiplex: false }], false, null],
  [[USUAL], true, expect.stringMatching(/^Diffuseur habituel .* de la chaîne\.$/)],
  [
    [USUAL, { ...USUAL, multiplex: true }],
    false,
    expect.stringMatching(/chaîne\. Les matchs joués en même temps/),
  ],
  [[], true, 'Le match est terminé et aucune chaîne de votre guide ne le garde.'],
  [
    [],
    false,
    'Aucune chaîne de votre compte ne le diffuse en français et en JA d’après le guide. Il passe en général sur DAZN.',
  ],
] as const)('where to watch with the rows %j, finished: %j', (mine, finished, note) => {
  // Three languages are given but the title names the first two, and a code without a French name,
  // such as "ja", is shown in capitals.
  expect(watchSummary({ mine, others: [], usual: 'DAZN' }, ['fr', 'ja', 'es'], finished)).toEqual({
    title: 'Où le regarder en français et en JA',
    note,
  });
});

test('where to watch without a preferred language, and why a channel is listed', () => {
  // A channel in another language is enough to silence the note, even once the match is over.
  expect(watchSummary({ mine: [], others: [{}], usual: 'DAZN' }, ['fr'], true).note).toBeNull();
  expect(watchSummary({ mine: [], others: [], usual: null }, [], false)).toEqual({
    title: 'Où le regarder',
    note: 'Aucune chaîne de votre compte ne le diffuse dans votre langue d’après le guide.',
  });
  // Being on air changes the label of a programme row only: a usual broadcaster keeps its own
  // label, followed by its name.
  expect(viaLabel({ via: 'programme', airing: true, broadcaster: null })).toBe('En ce moment');
  expect(viaLabel({ via: 'broadcaster', airing: true, broadcaster: 'DAZN' })).toBe(
    'Diffuseur habituel · DAZN',
  );
});
