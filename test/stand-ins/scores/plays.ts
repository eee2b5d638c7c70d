/*
 * Writes a whole match in advance from its id. `playsOf` rolls a single set of dice through the
 * sport's script, first for one side and then for the other, and sorts the result by minute;
 * `scoreAfter` adds up any part of it. Since all draws share those dice, adding or moving one
 * changes what follows in every match of that sport.
 */
import type { Fixture } from '@test/stand-ins/fixtures';
import { Dice } from '@test/stand-ins/random';
import type { BySide, Side } from '@/core/base';
import { type MatchEventKind, SIDES } from '@/core/sports';
import { type Squad, squadOf } from './squads';

/** Something that happens at a minute of play. Without a kind, it only moves the score. */
export type Play = {
  minute: number;
  side: Side;
  kind?: MatchEventKind;
  points?: number;
  player?: string;
  assist?: string;
  playerOut?: string;
  text?: string;
};

type Script = (dice: Dice, side: Side, squads: BySide<Squad>) => Play[];

/**
 * Repeats are weights: a side scores no goal in 2 cases of 11 and one goal in 4. `GOAL_KINDS`
 * works the same way, with 1 own goal and 2 penalties in 16.
 */
const GOAL_COUNTS = [0, 0, 1, 1, 1, 1, 2, 2, 2, 3, 4];
const GOAL_KINDS = ['own-goal', 'penalty-goal', 'penalty-goal', ...Array<'goal'>(13).fill('goal')] as const;

/** All that will happen in a match, in order; the same at every call. */
export function playsOf({ id, competition: { espnSport }, home, away }: Fixture): Play[] {
  const dice = new Dice(Number(id));
  const squads = { home: squadOf(home, espnSport), away: squadOf(away, espnSport) };
  const script = { soccer: football, rugby, basketball }[espnSport];
  const plays = SIDES.flatMap((side) => script(dice, side, squads));
  const score = scoreAfter(plays);
  // A basketball match can't end level, so the home side gets a last basket at minute 48.
  if (espnSport === 'basketball' && score.home === score.away)
    plays.push({ minute: 48, side: 'home', points: 2 });
  // The order matters to readers that take the first plays up to an index as the match so far.
  return plays.sort((a, b) => a.minute - b.minute);
}

export function scoreAfter(plays: readonly Play[]): BySide<number> {
  const score = { home: 0, away: 0 };
  for (const { side, points = 0 } of plays) score[side] += points;
  return score;
}

const football: Script = (dice, side, squads) => {
  const names = squads[side].starters.map(({ name }) => name);
  // Each role has its own players, so that nobody scores after leaving the pitch.
  const [sentOff, booked, replaced, attackers] = [
    names[1],
    names.slice(2, 5),
    names.slice(5, 8),
    names.slice(8),
  ];
  const goals = times(dice.pick(GOAL_COUNTS), (): Play => {
    const goal = { minute: dice.whole(2, 90), side, kind: dice.pick(GOAL_KINDS), points: 1 };
    if (goal.kind === 'own-goal')
      return { ...goal, player: squads[side === 'home' ? 'away' : 'home'].starters[2]?.name };
    const player = dice.pick(attackers);
    // A penalty has no assist: the scorer stands in for it, and the next line drops an assist
    // equal to the scorer. The same happens when a goal's draw picks the scorer again.
    const assist = goal.kind === 'goal' ? dice.pick([...booked, ...attackers]) : player;
    return { ...goal, player, ...(assist !== player && { assist }) };
  });
  const yellows = booked
    .filter(() => dice.chance(0.55))
    .map((player): Play => ({ minute: dice.whole(8, 89), side, kind: 'yellow', player }));
  const substitutions = replaced.map(
    (playerOut, index): Play => ({
      minute: dice.whole(56, 84),
      side,
      kind: 'sub',
      player: squads[side].bench[3 + index]?.name,
      playerOut,
    }),
  );
  const rare: Play[] = [
    { minute: dice.whole(35, 88), side, kind: 'red', player: sentOff },
    { minute: dice.whole(10, 85), side, kind: 'penalty-missed', player: dice.pick(attackers) },
    { minute: dice.whole(10, 85), side, kind: 'var' },
  ];
  return [...goals, ...yellows, ...substitutions, ...rare.filter(() => dice.chance(0.1))];
};

const rugby: Script = (dice, side, squads) => {
  const { starters } = squads[side];
  // The default runs only when no player is given, so penalties go to `starters[9]` while each try
  // draws its scorer.
  const scored = (points: number, what: string, player = dice.pick(starters).name): Play => ({
    minute: dice.whole(2, 80),
    side,
    kind: 'score',
    points,
    player,
    text: `${what} de ${player}`,
  });
  return [
    ...times(dice.whole(1, 4), () => (dice.chance(0.7) ? scored(7, 'Essai transformé') : scored(5, 'Essai'))),
    ...times(dice.whole(1, 3), () => scored(3, 'Pénalité', starters[9]?.name)),
  ];
};

const basketball: Script = (dice, side, squads) =>
  times(48, (index): Play => {
    // One play per minute, from 1 to 48, and some are worth 0. Only about three in ten of the
    // three-point baskets get a kind and a text; the others just move the score.
    const play = { minute: index + 1, side, points: dice.pick([0, 2, 2, 2, 3, 3, 4]) };
    if (play.points !== 3 || !dice.chance(0.3)) return play;
    const player = dice.pick(squads[side].starters).name;
    return { ...play, kind: 'score', player, text: `Panier à trois points de ${player}` };
  });

function times<T>(count: number, make: (index: number) => T): T[] {
  return Array.from({ length: count }, (_, index) => make(index));
}
