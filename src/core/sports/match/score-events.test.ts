/*
 * Checks which events come out of two successive snapshots of a match, how they are worded with
 * and without scores, and which matches count as followed.
 */
import { scoreboardMatch } from '@test/support/scoreboard-match';
import { expect, test } from 'vitest';
import type { LiveMatch } from '@/core/base';
import { createInterest } from '@/core/interests';
import { followsMatch } from './follows-match';
import { scoreEventCopy, scoreEvents } from './score-events';

/**
 * A live football match between the same two teams, unless `fields` says otherwise. The fixed id
 * lets two snapshots be compared.
 */
const at = (home: number, away: number, fields: Partial<LiveMatch> = {}) =>
  scoreboardMatch(
    { name: 'Paris Saint-Germain', shortName: 'PSG', score: home },
    { name: 'Lens', shortName: 'Lens', score: away },
    { id: 'm', status: 'live', clock: "67'", ...fields },
  );

const TWO_REDS = { redCards: { home: 2, away: 0 } };

// A goal needs a side whose score rises: 1-0 becoming 0-1 is an away goal, while 1-0 becoming 0-0
// is nothing. Two reds at once give a single event, whose key holds the new count. The note of a
// postponed match tells a suspended one, whose return is silent, from a delayed one, whose first
// goal counts.
test.each([
  ['a first sight', null, at(1, 0), []],
  ['another match', at(0, 0, { id: 'other' }), at(1, 0), []],
  ['a goal', at(1, 0), at(2, 0), ['m:goal:2-0 home']],
  ['a goal on each side', at(0, 0), at(1, 1), ['m:goal:1-1 null']],
  ['a goal taken back', at(1, 0), at(0, 0), []],
  ['a goal given to the other side', at(1, 0), at(0, 1), ['m:goal:0-1 away']],
  ['a basket', at(0, 0), at(2, 0, { sport: 'basket' }), []],
  ['hockey, without its cards', at(0, 0), at(1, 0, { sport: 'hockey', ...TWO_REDS }), ['m:goal:1-0 home']],
  [
    'all at once',
    at(0, 0, { status: 'halftime' }),
    at(0, 1, { status: 'finished', ...TWO_REDS }),
    ['m:goal:0-1 away', 'm:red:home:2 home', 'm:final null'],
  ],
  [
    'a match never seen running',
    at(0, 0, { status: 'upcoming' }),
    at(3, 1, { status: 'finished', ...TWO_REDS }),
    [],
  ],
  ['a match that resumes', at(0, 0, { status: 'postponed', note: 'Suspendu' }), at(1, 0, TWO_REDS), []],
  ['a late kick-off', at(0, 0, { status: 'postponed', note: 'Retardé' }), at(1, 0), ['m:goal:1-0 home']],
  ['a match called off', at(0, 0), at(0, 0, { status: 'postponed' }), []],
])('the events of %s', (_, previous, current, expected) => {
  // The side is joined to the key as text, so "null" means that no single side is concerned.
  expect(scoreEvents(previous, current, 0).map(({ key, side }) => `${key} ${side}`)).toEqual(expected);
});

// With scores hidden, the goal notice also loses its clock and doesn't say who scored. The red
// card keeps its team and clock, since neither gives the score away.
test.each([
  [
    false,
    [
      "But ! PSG 2-1 Lens · 67' | Ligue 1",
      "Carton rouge · PSG · 67' | PSG 2-1 Lens · Ligue 1",
      'Fin du match · PSG 2-1 Lens | Ligue 1',
    ],
  ],
  [
    true,
    [
      'But dans PSG – Lens | Ligue 1',
      "Carton rouge · PSG · 67' | PSG – Lens · Ligue 1",
      'Fin du match · PSG – Lens | Ligue 1',
    ],
  ],
])('the notices when hiding scores is %j', (hideScores, expected) => {
  // One pair of snapshots gives all three kinds, in the order goal, red card, final whistle.
  const events = scoreEvents(at(1, 1), at(2, 1, { status: 'finished', ...TWO_REDS }), 0);
  const notices = events.map((event) => scoreEventCopy(event, { hideScores }));
  expect(notices.map(({ title, body }) => `${title} | ${body}`)).toEqual(expected);
});

// A team matches under other forms of its name, such as "Paris SG" or "RC Lens". A keyword doesn't
// follow a match even when it equals a team's name, nor does an interest marked adult.
test.each([
  [{ kind: 'team', label: 'Paris SG' }, true],
  [{ kind: 'team', label: 'RC Lens' }, true],
  [{ kind: 'competition', label: 'Ligue 1' }, true],
  [{ kind: 'team', label: 'Marseille' }, false],
  [{ kind: 'competition', label: 'Premier League' }, false],
  [{ kind: 'keyword', label: 'Lens' }, false],
  [{ kind: 'team', label: 'Lens', adult: true }, false],
] as const)('with the interest %j, following the match is %j', (request, isFollowed) => {
  // The set of opened matches is empty, so the interest alone decides.
  expect(followsMatch(at(0, 0), [createInterest(request, 0)], new Set())).toBe(isFollowed);
});

// The reverse case: no interest at all, and the match's id among those opened.
test('a match once opened is followed', () => {
  expect(followsMatch(at(0, 0), [], new Set(['m']))).toBe(true);
});
