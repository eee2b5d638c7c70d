import { type Clock, DAY_MS, type LiveMatch, MINUTE_MS, type Sport } from '@/core/base';
import { parseMatchup } from '@/core/clubs';
import { findLiveMatch, linkProgramme, localizeSides } from '@/core/library';
import type { Program } from '@/core/store';
import { arrangeBoard } from './board/arrange-board';
import { ttlForMatches } from './board/board-life';
import { leaguesFor } from './board/leagues-for';
import { TtlCache } from './board/ttl-cache';
import type { SportsProvider } from './espn/espn-provider';
import { BOARD_LEAGUES, type League, leagueOf } from './leagues';

export const BOARD_DEFAULT_LIMIT = 12;
const DATED_BOARD_TTL_MS = 30 * MINUTE_MS;
// A tennis board is a whole draw: too heavy to read every half minute.
const TENNIS_MIN_TTL_MS = 2 * MINUTE_MS;
// A week takes 88 boards, and none may evict another that is still fresh.
const MAX_CACHED_BOARDS = 256;

export type SportsDeps = {
  provider: SportsProvider;
  now: Clock;
  onProviderError?: (scope: string, error: unknown) => void;
};

export type BoardOptions = {
  /** How many days to read besides the current boards, from today on. */
  days?: number;
  limit?: number;
};

/** A match as the programme guide announces it. */
export type TelevisedMatch = {
  home: string;
  away: string;
  start: number;
  sport: Sport | null;
  competition: string | null;
};

/**
 * Live scores. Cheap to poll, and never rejects: a league that can't be read returns its last board or
 * nothing.
 */
export class SportsService {
  private readonly boards: TtlCache<LiveMatch[]>;

  constructor(private readonly deps: SportsDeps) {
    this.boards = new TtlCache({ now: deps.now, maxEntries: MAX_CACHED_BOARDS });
  }

  async todayBoard({ days = 0, limit = BOARD_DEFAULT_LIMIT }: BoardOptions = {}): Promise<LiveMatch[]> {
    const now = this.deps.now();
    return arrangeBoard(await this.read(BOARD_LEAGUES, days), now).slice(0, limit);
  }

  /** False when a league was missing from the last board because it couldn't be read. */
  isBoardComplete(): boolean {
    return BOARD_LEAGUES.every((league) => this.boards.has(this.keyOf(league)));
  }

  async liveForEvent({ home, away, start, sport, competition }: TelevisedMatch): Promise<LiveMatch | null> {
    return findLiveMatch({ home, away, start, sport }, await this.read(leaguesFor(sport, competition)));
  }

  async liveForProgramme(
    programme: Pick<Program, 'title' | 'category' | 'start'>,
  ): Promise<LiveMatch | null> {
    const matchup = parseMatchup(programme.title, programme.category);
    if (!matchup) return null;
    return linkProgramme(programme, await this.read(leaguesFor(matchup.sport, matchup.competition)));
  }

  /** The match as its league's current board now shows it. */
  async refresh(match: LiveMatch): Promise<LiveMatch | null> {
    const league = leagueOf(match.sport, match.league);
    if (!league) return null;
    return (await this.scoreboard(league)).find(({ id }) => id === match.id) ?? null;
  }

  private async read(leagues: readonly League[], days = 0): Promise<LiveMatch[]> {
    const dates = nextDays(this.deps.now(), days);
    const boards = await Promise.all([
      ...leagues.map((league) => this.scoreboard(league)),
      ...leagues.flatMap((league) => dates.map((day) => this.scoreboardOn(league, day))),
    ]);
    // A match seen twice keeps its first place and takes its last copy.
    return [...new Map(boards.flat().map((match) => [match.id, match])).values()];
  }

  private scoreboard(league: League): Promise<LiveMatch[]> {
    const minTtlMs = league.sport === 'tennis' ? TENNIS_MIN_TTL_MS : 0;
    return this.cached(league, undefined, (matches, now) => Math.max(minTtlMs, ttlForMatches(matches, now)));
  }

  private scoreboardOn(league: League, day: string): Promise<LiveMatch[]> {
    return this.cached(league, day, () => DATED_BOARD_TTL_MS);
  }

  private async cached(
    target: League,
    day: string | undefined,
    lifeOf: (matches: LiveMatch[], fetchedAt: number) => number,
  ): Promise<LiveMatch[]> {
    const { provider, onProviderError } = this.deps;
    const { sport, league } = target;
    const load = async () => {
      try {
        return (await provider.scoreboard(sport, league, day)).map(localizeSides);
      } catch (error) {
        onProviderError?.(day ? `${league}:${day}` : league, error);
        throw error;
      }
    };
    return (await this.boards.get(this.keyOf(target, day), load, lifeOf)) ?? [];
  }

  private keyOf({ espnSport, league }: League, day = 'current'): string {
    return `${this.deps.provider.id}:${espnSport}/${league}:${day}`;
  }
}

/**
 * The UTC dates from today on, written "2026-03-28". Today is among them since the score service goes by New York's
 * date, and is late to turn its current boards.
 */
function nextDays(now: number, count: number): string[] {
  return Array.from({ length: count }, (_, index) =>
    new Date(now + index * DAY_MS).toISOString().slice(0, 10),
  );
}
