import { type Competition, type Fixture, fixturesOn } from '@test/stand-ins/fixtures';
import { parisDay, parisTime } from '@test/stand-ins/paris-time';
import { cycleThrough, hash } from '@test/stand-ins/random';
import { LIGUE_1, type Team } from '@test/stand-ins/teams';
import { HOUR_MS, MINUTE_MS } from '@/core/base';
import { EUROPEAN_CLUBS } from './clubs';
import { type Play, playsOf } from './plays';

export type Game = Fixture & { plays: Play[]; isPostponed: boolean };

/** A football match of a test's own. It is played in Ligue 1, and stays on the current board. */
export type GameOrder = { kickOff: number; plays?: Play[]; home?: Team; away?: Team; isPostponed?: boolean };

const FOOTBALL = { espnSport: 'soccer', category: 'Football', minutes: 110 } as const;
const FRANCE: Competition = { ...FOOTBALL, league: 'fra.1', label: 'Ligue 1', teams: LIGUE_1 };
const CUPS: Competition[] = [
  { ...FOOTBALL, league: 'uefa.europa', label: 'Ligue Europa', teams: EUROPEAN_CLUBS },
  { ...FOOTBALL, league: 'uefa.europa.conf', label: 'Ligue Conférence', teams: EUROPEAN_CLUBS },
];

/** In Paris time. They fill the hours that the guide leaves without football on the board. */
const CUP_KICK_OFFS = [
  '00:20',
  '02:00',
  '03:40',
  '05:20',
  '07:00',
  '08:15',
  '09:30',
  '12:00',
  '19:30',
  '22:40',
];
const POSTPONED_KICK_OFF = '12:00';
const FIRST_CUP_SLOT = 50;

const RECENT_MS = 8 * HOUR_MS;
const NEXT_KICK_OFFS = 4;
const EVENING_NOTICE_MS = 14 * HOUR_MS;

/** Every match of every day: those of the guide, and cup matches that only the score service knows. */
export class Schedule {
  private readonly days = new Map<number, Game[]>();
  private readonly ordered: Game[] = [];

  add({ kickOff, plays = [], isPostponed = false, ...teams }: GameOrder): Game {
    const { home = cycleThrough(LIGUE_1, 0), away = cycleThrough(LIGUE_1, 1) } = teams;
    const game = {
      ...unannounced(`${this.ordered.length + 1}`, FRANCE, home, away, kickOff),
      plays,
      isPostponed,
    };
    this.ordered.push(game);
    return game;
  }

  /** The matches of a day that `parisDay` gave, by kick-off. */
  on(day: number): Game[] {
    return [...this.regularOn(day), ...this.ordered.filter(({ kickOff }) => parisDay(kickOff) === day)];
  }

  /**
   * What the current boards hold: the last hours, the next kick-offs and the evening's great matches.
   * Few enough for the app's board of twelve to show some that are live, some to come and some over.
   */
  current(now: number): Game[] {
    const today = parisDay(now);
    const games = [today - 1, today, today + 1].flatMap((day) => this.regularOn(day));
    const coming = games.filter(({ kickOff }) => kickOff > now);
    const isTonight = ({ kickOff }: Game) =>
      kickOff - now < EVENING_NOTICE_MS &&
      kickOff > parisTime(today, '20:30') &&
      kickOff < parisTime(today, '21:30');
    return [
      ...games.filter(({ kickOff }) => kickOff <= now && now - kickOff < RECENT_MS),
      ...coming.filter((game, index) => index < NEXT_KICK_OFFS || isTonight(game)),
      ...this.ordered,
    ];
  }

  /** By the id that the app gives a match. */
  find(matchId: string): Game | undefined {
    const day = Number(/:(\d{5})\d\d$/.exec(matchId)?.[1]);
    return (day ? this.regularOn(day) : this.ordered).find((game) => matchIdOf(game) === matchId);
  }

  private regularOn(day: number): Game[] {
    const games = this.days.get(day) ?? gamesOn(day);
    this.days.set(day, games);
    return games;
  }
}

export function matchIdOf({ id, competition }: Fixture): string {
  return `espn:${competition.espnSport}/${competition.league}:${id}`;
}

function gamesOn(day: number): Game[] {
  const clubs = EUROPEAN_CLUBS.map((club, index) => ({ club, place: hash(day, index) }))
    .sort((a, b) => a.place - b.place)
    .map(({ club }) => club);
  const cupMatches = CUP_KICK_OFFS.map((clock, slot) => {
    const [home, away] = [cycleThrough(clubs, 2 * slot), cycleThrough(clubs, 2 * slot + 1)];
    const id = String(day * 100 + FIRST_CUP_SLOT + slot);
    return unannounced(id, cycleThrough(CUPS, slot), home, away, parisTime(day, clock));
  });
  const postponed = cupMatches[CUP_KICK_OFFS.indexOf(POSTPONED_KICK_OFF)];
  return [...fixturesOn(day), ...cupMatches]
    .map((fixture) => ({ ...fixture, plays: playsOf(fixture), isPostponed: fixture === postponed }))
    .sort((a, b) => a.kickOff - b.kickOff);
}

function unannounced(id: string, competition: Competition, home: Team, away: Team, kickOff: number): Fixture {
  return {
    id,
    competition,
    home,
    away,
    kickOff,
    end: kickOff + competition.minutes * MINUTE_MS,
    channels: [],
  };
}
