/*
 * Builds the scoreboard events that the score service answers with, from a game and a point in
 * time. One `Moment` is worked out per event, and the status, competitors, details and odds all
 * follow from it, so they agree with each other. Whatever the schedule does not hold is rolled
 * with `Dice` seeded from the game's id or a team's name, so no state is kept between calls.
 */
import { Dice, hashText } from '@test/stand-ins/random';
import type { MatchStatus, Side } from '@/core/base';
import { SIDES } from '@/core/sports';
import { crestUrl } from './crests';
import { type Moment, momentOf, periodOf } from './moment';
import { scoreAfter } from './plays';
import type { Game } from './schedule';

/**
 * A postponed match shares the state `post` with a finished one, so only the name tells them
 * apart; halftime likewise counts as `in`.
 */
const STATUS_TYPES: Record<MatchStatus, { name: string; state: string }> = {
  upcoming: { name: 'STATUS_SCHEDULED', state: 'pre' },
  live: { name: 'STATUS_IN_PROGRESS', state: 'in' },
  halftime: { name: 'STATUS_HALFTIME', state: 'in' },
  finished: { name: 'STATUS_FULL_TIME', state: 'post' },
  postponed: { name: 'STATUS_POSTPONED', state: 'post' },
};

const VENUES = ['Stade des Lumières', 'Parc des Sports', 'Grand Stade', 'Stade du Port', 'Stade Olympique'];
/**
 * Scales each chance before it is priced, so the chances behind one match's odds add up to 1.06
 * instead of 1.
 */
const BOOKMAKER_MARGIN = 1.06;

/** One match, as an element of a scoreboard's `events`. */
export function eventOf(game: Game, now: number) {
  const moment = momentOf(game, now);
  const date = minuteDate(game.kickOff);
  return {
    id: game.id,
    date,
    name: `${game.away.name} at ${game.home.name}`,
    competitions: [
      {
        id: game.id,
        startDate: date,
        status: {
          displayClock: moment.clock || "0'",
          period: moment.period,
          type: STATUS_TYPES[moment.phase],
        },
        venue: { fullName: venueOf(game) },
        competitors: SIDES.map((side) => competitorOf(game, side, moment)),
        details: moment.plays
          .filter(({ kind }) => kind)
          .map(({ kind, side, points }) => ({
            scoringPlay: points !== undefined,
            redCard: kind === 'red',
            team: { id: teamIdOf(game, side) },
          })),
        odds: oddsOf(game, moment.phase),
      },
    ],
  };
}

/** The service writes its dates without seconds. */
export function minuteDate(time: number): string {
  // Cuts the text after the minutes: 2026-03-14T12:00:59.000Z becomes 2026-03-14T12:00Z. Seconds
  // are dropped, not rounded, and an invalid time throws.
  return `${new Date(time).toISOString().slice(0, 16)}Z`;
}

/**
 * Seeded by the home team's name alone, so a team hosts all its matches in the same ground.
 */
export function venueOf({ home, competition }: Game): string {
  return competition.espnSport === 'basketball'
    ? `${home.shortName} Arena`
    : new Dice(hashText(home.name)).pick(VENUES);
}

function competitorOf(game: Game, side: Side, { score, plays, period }: Moment) {
  const team = game[side];
  const dice = new Dice(Number(game.id), hashText(team.name));
  // Index 0 stands for period 1. Only that period's plays are passed on, so the value is what was
  // scored in it and not the running total.
  const lineOf = (index: number) => ({
    value: scoreAfter(plays.filter((play) => periodOf(game, play) === index + 1))[side],
  });
  return {
    homeAway: side,
    score: String(score[side]),
    ...(game.competition.espnSport === 'basketball'
      ? { linescores: Array.from({ length: period }, (_, index) => lineOf(index)) }
      : { form: Array.from({ length: 5 }, () => dice.pick(['W', 'W', 'D', 'L'])).join('') }),
    team: {
      id: teamIdOf(game, side),
      displayName: team.name,
      shortDisplayName: team.shortName,
      abbreviation: team.abbreviation,
      color: team.color,
      alternateColor: team.altColor,
      logo: crestUrl(team),
    },
  };
}

/**
 * Competitors and details both take their team id from here, which is what lets a reader match a
 * card or goal to its side.
 */
function teamIdOf(game: Game, side: Side): string {
  return String(hashText(game[side].name));
}

/** In both of the service's notations, and with the nulls that it leaves in the list. */
function oddsOf({ id, competition }: Game, phase: MatchStatus): unknown[] {
  if (phase === 'finished' || phase === 'postponed') return [null];
  // The second seed differs from the 2 that the statistics use for the same game.
  const dice = new Dice(Number(id), 1);
  const isFootball = competition.espnSport === 'soccer';
  const draw = isFootball ? dice.between(0.22, 0.3) : 0;
  // Home and away share what the draw leaves. With a draw of 0.25 and a roll of 0.6, home gets
  // 0.45 and away 0.30.
  const home = (1 - draw) * dice.between(0.3, 0.75);
  const away = 1 - draw - home;
  if (!isFootball) {
    return [
      { homeTeamOdds: { moneyLine: americanLine(home) }, awayTeamOdds: { moneyLine: americanLine(away) } },
    ];
  }
  // This notation is text, and a positive line needs its plus sign written out.
  const closing = (chance: number) => {
    const line = americanLine(chance);
    return { close: { odds: line > 0 ? `+${line}` : `${line}` } };
  };
  return [null, { moneyline: { home: closing(home), draw: closing(draw), away: closing(away) } }];
}

/**
 * Favourites get a negative line, the others a positive one. A chance of 0.6 is priced at 0.636
 * and gives -175; 0.25 is priced at 0.265 and gives 277. The priced chance must stay below 1, or
 * the division breaks down.
 */
function americanLine(chance: number): number {
  const priced = chance * BOOKMAKER_MARGIN;
  return Math.round(priced > 0.5 ? (-100 * priced) / (1 - priced) : (100 * (1 - priced)) / priced);
}
