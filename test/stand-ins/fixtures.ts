import { MINUTE_MS } from '@/core/base';
import { parisDay, parisTime } from './paris-time';
import { Dice, hashText } from './random';
import { BUNDESLIGA, LIGA, LIGUE_1, NATIONS, NBA, PREMIER_LEAGUE, SERIE_A, type Team, TOP_14 } from './teams';

export type Competition = {
  /** The two segments of the score service's path: "soccer" and "fra.1". */
  espnSport: 'soccer' | 'rugby' | 'basketball';
  league: string;
  label: string;
  /** The guide's category. */
  category: string;
  /** From kick-off to the final whistle, breaks included. */
  minutes: number;
  teams: readonly Team[];
};

/** A match that the guide announces and the score service reports. */
export type Fixture = {
  /** Digits only; no other match of any day has it. */
  id: string;
  competition: Competition;
  home: Team;
  away: Team;
  kickOff: number;
  end: number;
  /** Names of the channels that show it; none for a match that only the score service knows. */
  channels: readonly string[];
};

/** Longer than the guide: the app would take the same pair on two of its days for a rerun. */
const REMATCH_DAYS = 5;

const EUROPE = [LIGUE_1, LIGA, PREMIER_LEAGUE, BUNDESLIGA, SERIE_A].flatMap((clubs) => clubs.slice(0, 3));

const COMPETITIONS = {
  champions: football('uefa.champions', 'Ligue des champions', EUROPE),
  france: football('fra.1', 'Ligue 1', LIGUE_1),
  spain: football('esp.1', 'Liga', LIGA),
  england: football('eng.1', 'Premier League', PREMIER_LEAGUE),
  germany: football('ger.1', 'Bundesliga', BUNDESLIGA),
  italy: football('ita.1', 'Serie A', SERIE_A),
  friendly: football('fifa.friendly', 'Match amical', NATIONS),
  rugby: {
    espnSport: 'rugby',
    league: '270559',
    label: 'Top 14',
    category: 'Rugby',
    minutes: 100,
    teams: TOP_14,
  },
  basket: {
    espnSport: 'basketball',
    league: 'nba',
    label: 'NBA',
    category: 'Basket',
    minutes: 135,
    teams: NBA,
  },
} satisfies Record<string, Competition>;

/**
 * Every day's kick-offs, in Paris time: at any hour a match is on, or about to be. Teams are drawn in
 * this order, so the great evening matches come first.
 */
const SLOTS: readonly (readonly [clock: string, keyof typeof COMPETITIONS, channels: string[]])[] = [
  ['21:00', 'champions', ['Canal+', 'Canal+ Foot', 'RMC Sport 1']],
  ['20:45', 'france', ['Ligue 1+', 'DAZN 1', 'beIN Sports 1']],
  ['21:05', 'rugby', ['Canal+ Sport', 'Canal+ Sport 360']],
  ['00:15', 'basket', ['beIN Sports 1', 'beIN Sports 3']],
  ['02:30', 'basket', ['beIN Sports 2', 'RMC Sport 1']],
  ['04:45', 'basket', ['beIN Sports 1', 'beIN Sports 3']],
  ['07:00', 'basket', ['beIN Sports 2', 'RMC Sport 1']],
  ['09:15', 'friendly', ['L’Équipe', 'beIN Sports 3']],
  ['11:00', 'italy', ['beIN Sports 2', 'DAZN 1']],
  ['12:45', 'england', ['Canal+ Foot', 'Canal+ Sport 360']],
  ['13:30', 'spain', ['beIN Sports 1', 'beIN Sports 3']],
  ['14:30', 'rugby', ['Canal+ Sport', 'RMC Sport 1']],
  ['15:00', 'france', ['Ligue 1+', 'DAZN 1']],
  ['15:30', 'germany', ['beIN Sports 2']],
  ['16:00', 'england', ['Canal+ Foot', 'Canal+ Sport 360']],
  ['17:15', 'france', ['Ligue 1+', 'beIN Sports 1', 'DAZN 1']],
  ['17:15', 'france', []],
  ['18:45', 'spain', ['beIN Sports 2', 'beIN Sports 3']],
  ['22:30', 'friendly', ['L’Équipe', 'beIN Sports 2']],
];

/** The matches of a day that `parisDay` gave, by kick-off. No team plays twice. */
export function fixturesOn(day: number): Fixture[] {
  const dice = new Dice(day);
  const playing = new Set<Team>();
  const draw = ({ teams }: Competition) => {
    const free = teams.filter((team) => !playing.has(team));
    const pairs = free.flatMap((home) =>
      free.filter((away) => away !== home).map((away) => ({ home, away })),
    );
    const due = pairs.filter(
      ({ home, away }) => (hashText(home.name + away.name) + day) % REMATCH_DAYS === 0,
    );
    const pair = dice.pick(due.length > 0 ? due : pairs);
    playing.add(pair.home).add(pair.away);
    return pair;
  };
  return SLOTS.map(([clock, name, channels], slot): Fixture => {
    const competition: Competition = COMPETITIONS[name];
    const kickOff = parisTime(day, clock);
    const end = kickOff + competition.minutes * MINUTE_MS;
    const id = String(day * 100 + slot);
    return { id, competition, ...draw(competition), kickOff, end, channels };
  }).sort((a, b) => a.kickOff - b.kickOff);
}

/** The matches that kick off from `from` up to, but without, `to`. */
export function fixturesBetween(from: number, to: number): Fixture[] {
  const fixtures: Fixture[] = [];
  for (let day = parisDay(from); day <= parisDay(to); day++) fixtures.push(...fixturesOn(day));
  return fixtures.filter(({ kickOff }) => kickOff >= from && kickOff < to);
}

function football(league: string, label: string, teams: readonly Team[]): Competition {
  return { espnSport: 'soccer', league, label, category: 'Football', minutes: 110, teams };
}
