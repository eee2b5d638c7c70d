/*
 * Invents line-ups and names of players. A squad is rolled from dice seeded with the team's name:
 * first a formation, then where the last names start and how far they step, then a first name per
 * player. The order of these rolls is part of the result, so a roll added in between changes the
 * squads.
 */
import type { Competition } from '@test/stand-ins/fixtures';
import { cycleThrough, Dice, hashText } from '@test/stand-ins/random';
import type { Team } from '@test/stand-ins/teams';

export type Player = { name: string; jersey: string; position: string };

/** The starters run from the back of the pitch to the front. */
export type Squad = { formation: string | null; starters: Player[]; bench: Player[] };

type EspnSport = Competition['espnSport'];

const FIRST_NAMES =
  `Adrien Amadou Bastien Bruno Diego Elias Enzo Félix Hugo Ibrahim Ilyes Jonas Kenji Léo Luca Malik
  Marco Mateo Milan Nathan Noah Oscar Pablo Rayan Samuel Sofiane Théo Tiago Victor Yanis`.split(/\s+/);

const LAST_NAMES =
  `Aubert Barreto Belkacem Bellini Berglund Carvalho Castel Delorme Diakité Duarte Engel Esteban
  Falconi Ferrand Garnier Halloway Hartmann Ibarra Janssen Kessler Kovac Lacombe Lindqvist Marchal Montero Morel
  Navarro Novak Okafor Orsini Pereira Quintana Renaud Rinaldi Sagna Salvat Tavares Thorne Traoré Valette Varga
  Verhoeven Weber`.split(/\s+/);

const FORMATIONS = ['4-3-3', '4-4-2', '4-2-3-1', '3-5-2'];
const BENCH_POSITIONS = ['G', 'D', 'D', 'M', 'M', 'F', 'F'];
/**
 * Fifteen positions in the order of the shirts, as `squadOf` numbers the players by index.
 */
const RUGBY_POSITIONS = 'PI TA PI 2L 2L 3L 3L 3L DM DO AI CE CE AI AR'.split(' ');
const BASKET_POSITIONS = ['PG', 'SG', 'SF', 'PF', 'C'];

/** Invented players, always the same for a team. */
export function squadOf(team: Team, sport: EspnSport): Squad {
  const dice = new Dice(hashText(team.name));
  const formation = dice.pick(FORMATIONS);
  const positions = { soccer: positionsOf(formation), rugby: RUGBY_POSITIONS, basketball: BASKET_POSITIONS }[
    sport
  ];
  // Outside football the bench repeats the first starting positions, seven at most. Basketball has
  // only five to give, so its bench holds five.
  const benchPositions = sport === 'soccer' ? BENCH_POSITIONS : positions.slice(0, BENCH_POSITIONS.length);
  // The count of last names is prime, so any stride visits each of them once.
  const [start, stride] = [dice.whole(0, LAST_NAMES.length), dice.whole(1, LAST_NAMES.length - 1)];
  // Numbers run on from the starters to the bench, so a football bench begins at 12. The largest
  // squad has 22 players and there are 43 last names, so none comes twice in a squad.
  const players = [...positions, ...benchPositions].map((position, index) => ({
    name: `${dice.pick(FIRST_NAMES)} ${cycleThrough(LAST_NAMES, start + index * stride)}`,
    jersey: String(index + 1),
    position,
  }));
  return {
    formation: sport === 'soccer' ? formation : null,
    starters: players.slice(0, positions.length),
    bench: players.slice(positions.length),
  };
}

export function inventName(dice: Dice): string {
  return `${dice.pick(FIRST_NAMES)} ${dice.pick(LAST_NAMES)}`;
}

/**
 * The first line is the defence, the last the attack, and those between are midfield: 4-2-3-1
 * gives a keeper, four D, five M and one F.
 */
function positionsOf(formation: string): string[] {
  const lines = formation.split('-').map(Number);
  const positionOf = (line: number) => (line === 0 ? 'D' : line === lines.length - 1 ? 'F' : 'M');
  return ['G', ...lines.flatMap((count, line) => Array<string>(count).fill(positionOf(line)))];
}
