/*
 * Assembles the full account of one match at a given time. `momentOf` fixes the phase, clock,
 * score and plays so far, and the teams, events, statistics and line-ups are all derived from that
 * one moment, so they can't disagree about the time.
 */
import { Dice } from '@test/stand-ins/random';
import { HOUR_MS, type Side } from '@/core/base';
import { hasStarted } from '@/core/sports';
import { crestUrl } from './crests';
import { type Moment, momentOf, periodOf } from './moment';
import { scoreAfter } from './plays';
import type { Game } from './schedule';
import { venueOf } from './scoreboard';
import { inventName, type Player, squadOf } from './squads';
import { statisticsOf } from './statistics';

const LINEUPS_KNOWN_MS = HOUR_MS;

/** A match as the cloud service tells it; it always agrees with the scoreboard. */
export function detailOf(game: Game, now: number) {
  const moment = momentOf(game, now);
  // The second argument sets these dice apart from those of `playsOf`, which take the match id
  // alone.
  const dice = new Dice(Number(game.id), 3);
  const hasLineups = !game.isPostponed && now >= game.kickOff - LINEUPS_KNOWN_MS;
  // Drawn even before the start, when it isn't shown: the referee comes from the same dice, and
  // would change at kick-off if this draw were put off until then.
  const crowd =
    game.competition.espnSport === 'soccer' ? dice.whole(18_000, 62_000) : dice.whole(11_000, 20_000);
  return {
    generatedAt: now,
    phase: moment.phase,
    clock: moment.clock || null,
    period: moment.period || null,
    league: game.competition.label,
    startsAt: game.kickOff,
    home: teamOf(game, 'home', moment),
    away: teamOf(game, 'away', moment),
    stats: statisticsOf(game, moment),
    events: eventsOf(game, moment),
    lineups: hasLineups
      ? { home: lineupOf(game, 'home', moment), away: lineupOf(game, 'away', moment) }
      : null,
    venue: venueOf(game),
    attendance: hasStarted(moment.phase) ? crowd : 0,
    referee: inventName(dice),
  };
}

function teamOf(game: Game, side: Side, { phase, score }: Moment) {
  const team = game[side];
  return {
    name: team.name,
    shortName: team.shortName,
    abbreviation: team.abbreviation,
    logo: crestUrl(team),
    color: `#${team.color}`,
    score: hasStarted(phase) ? score[side] : null,
    winner: phase === 'finished' && score[side] > Math.min(score.home, score.away),
  };
}

function eventsOf(game: Game, { plays }: Moment) {
  return plays.flatMap((play, index) => {
    const { minute, points, ...told } = play;
    // Plays without a kind are left out here, but they still count in `index` and in the score
    // after each event. Ids thus stay the same as later plays are added.
    if (!told.kind) return [];
    return {
      ...told,
      id: `${game.id}-${index}`,
      minute: `${minute}'`,
      period: periodOf(game, play),
      at: minute * 60,
      score: points ? scoreAfter(plays.slice(0, index + 1)) : null,
    };
  });
}

function lineupOf(game: Game, side: Side, { plays }: Moment) {
  const { formation, starters, bench } = squadOf(game[side], game.competition.espnSport);
  const changes = plays.filter((play) => play.kind === 'sub' && play.side === side);
  // Players are matched by name among the substitutions made so far, so the marks appear as the
  // match goes on.
  const marked = (player: Player) => ({
    ...player,
    off: changes.some(({ playerOut }) => playerOut === player.name),
    on: changes.some((change) => change.player === player.name),
  });
  return { formation, starters: starters.map(marked), bench: bench.map(marked) };
}
