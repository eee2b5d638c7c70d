/*
 * Plays out an invented tennis tournament around the current day in Paris. Each match is worked
 * out from its day, its slot and the clock alone: the time since its start gives the number of
 * sets played, and that gives status, period and games. Apart from the matches it adds entries
 * that a parser has to cope with, such as undecided players, a match without sides and a doubles
 * draw.
 */
import { parisDay, parisTime } from '@test/stand-ins/paris-time';
import { Dice } from '@test/stand-ins/random';
import { MINUTE_MS } from '@/core/base';
import { SIDES } from '@/core/sports';
import { minuteDate } from './scoreboard';
import { inventName } from './squads';

const STARTS = ['11:00', '13:00', '15:00', '17:00', '19:00', '21:00'];
const RETIRED_SLOT = 1;
/**
 * Three sets take 120 minutes, so a full match ends just as the next slot starts.
 */
const SET_MS = 40 * MINUTE_MS;
/**
 * The match that is given up stops after an hour, at 6-4 and 3-3.
 */
const RETIRED_SETS = 1.5;

/** Games won by home and away in each set. */
const SETS = [
  { home: 6, away: 4 },
  { home: 6, away: 7, tiebreak: { home: 5, away: 7 } },
  { home: 6, away: 3 },
];

/** A whole draw, from two days ago to two days ahead, as untidy as the real ones are. */
export function tournamentEvent(tour: 'atp' | 'wta', now: number) {
  const today = parisDay(now);
  const singles = [-2, -1, 0, 1, 2].flatMap((offset) =>
    STARTS.map((_, slot) => matchOf(today + offset, slot, now, offset > 1)),
  );
  const withoutSides = { id: '1', date: minuteDate(now), competitors: [{ order: 1 }, { order: 2 }] };
  const players = tour === 'atp' ? 'mens' : 'womens';
  return {
    id: `${tour}-open`,
    date: minuteDate(parisTime(today - 2, '00:00')),
    shortName: 'Open de la Côte',
    groupings: [
      { grouping: { slug: `${players}-singles` }, competitions: [...singles, withoutSides] },
      {
        grouping: { slug: `${players}-doubles` },
        competitions: [{ ...matchOf(today, 0, now, false), id: '2' }],
      },
    ],
  };
}

function matchOf(day: number, slot: number, now: number, isUndecided: boolean) {
  // Seeded by day and slot, so a match keeps its players from one request to the next.
  const dice = new Dice(day, slot);
  const start = parisTime(day, STARTS[slot] ?? '00:00');
  const length = slot === RETIRED_SLOT ? RETIRED_SETS : SETS.length;
  // Counts in sets, fractions included, and is held between 0 and the full length: 100 minutes
  // after the start it is 2.5, which shows two full sets and a third at 3-1.
  const played = Math.min(length, Math.max(0, (now - start) / SET_MS));
  const ending = slot === RETIRED_SLOT ? 'STATUS_RETIRED' : 'STATUS_FINAL';
  const type =
    played === length
      ? { name: ending, state: 'post' }
      : { name: played > 0 ? 'STATUS_IN_PROGRESS' : 'STATUS_SCHEDULED', state: played > 0 ? 'in' : 'pre' };
  return {
    id: String(day * 10 + slot),
    startDate: minuteDate(start),
    status: { period: Math.ceil(played), type },
    venue: { fullName: 'Nice, France', court: `Court ${slot + 1}` },
    competitors: SIDES.map((side) => ({
      homeAway: side,
      athlete: { displayName: isUndecided ? 'TBD' : inventName(dice) },
      linescores: SETS.slice(0, Math.ceil(played)).map((set, index) =>
        played >= index + 1
          ? { value: set[side], tiebreak: set.tiebreak?.[side] }
          : { value: Math.floor(set[side] * (played - index)) },
      ),
    })),
  };
}
