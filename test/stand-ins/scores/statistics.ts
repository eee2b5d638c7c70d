/*
 * Makes up the statistics of a match from its progress, plays and score. Totals for the whole
 * match are rolled from dice seeded with the game's id and then scaled by progress, while goals,
 * tries and cards are counted from the plays and score. The rolls must come in the same order on
 * each call, or a figure would jump between two requests.
 */
import { Dice } from '@test/stand-ins/random';
import type { BySide, Side } from '@/core/base';
import type { Moment } from './moment';
import type { Game } from './schedule';

type Statistic = BySide<number> & { key: string; label: string };

/** The figures of a match so far. They only grow, and agree with its goals and cards. */
export function statisticsOf({ id, competition }: Game, { progress, plays, score }: Moment): Statistic[] {
  if (progress === 0) return [];
  const dice = new Dice(Number(id), 2);
  // Asks for home before away, which fixes the order of the rolls.
  const row = (key: string, label: string, of: (side: Side) => number) => ({
    key,
    label,
    home: of('home'),
    away: of('away'),
  });
  // Each call rolls a new final figure, and progress gives the part reached: a final 8 shows as 4
  // halfway through.
  const growing = (min: number, max: number) => () => Math.round(dice.whole(min, max) * progress);
  const count = (wanted: string) => (side: Side) =>
    plays.filter((play) => play.kind === wanted && play.side === side).length;
  // Swings by up to 4 around the rolled base, so the home share stays between 32 and 70.
  const share = dice.between(36, 66) + 4 * Math.sin(progress * 9);
  const possession = row('possessionPct', 'Possession', (side) => (side === 'home' ? share : 100 - share));

  switch (competition.espnSport) {
    case 'soccer': {
      const saves = row('saves', 'Saves', growing(1, 6));
      // A shot on target either went in or was saved by the other side: two goals and three saves
      // by the opponent make five. The saves therefore have to be rolled first.
      const onTarget = row(
        'shotsOnTarget',
        'On goal',
        (side) => score[side] + saves[side === 'home' ? 'away' : 'home'],
      );
      return [
        possession,
        row('totalShots', 'Shots', (side) => onTarget[side] + growing(3, 10)()),
        onTarget,
        row('wonCorners', 'Corner kicks', growing(2, 9)),
        row('foulsCommitted', 'Fouls', growing(7, 16)),
        row('offsides', 'Offsides', growing(0, 4)),
        saves,
        row('totalPasses', 'Passes', (side) =>
          Math.round((side === 'home' ? share : 100 - share) * 9 * progress),
        ),
        row('yellowCards', 'Yellow cards', count('yellow')),
        row('redCards', 'Red cards', count('red')),
      ];
    }
    case 'rugby':
      // More than 3 points makes a play a try, which leaves out penalties, drop goals and
      // conversions.
      return [
        possession,
        row(
          'tries',
          'Essais',
          (side) => plays.filter((play) => play.side === side && (play.points ?? 0) > 3).length,
        ),
        row('metres', 'Mètres parcourus', growing(280, 560)),
        row('tackles', 'Plaquages', growing(90, 170)),
        row('penaltiesConceded', 'Pénalités concédées', growing(6, 14)),
      ];
    case 'basketball':
      return [
        row('totalRebounds', 'Rebonds', growing(36, 54)),
        row('assists', 'Passes décisives', growing(19, 33)),
        row('steals', 'Interceptions', growing(4, 12)),
        row('blocks', 'Contres', growing(2, 9)),
        row('turnovers', 'Turnovers', growing(8, 18)),
      ];
  }
}
