/*
 * Fetches a league's scoreboard from ESPN and hands the parsed JSON to `parseScoreboard`, along
 * with the league's row and the current time. Failures to get usable JSON reject, whereas gaps
 * inside the JSON are left to the parser, which skips them. A caller can thus tell a failed
 * request from an empty board.
 */
import { type Clock, parseJson, type Sport } from '@/core/base';
import { discardBody, type HttpClient } from '@/core/sources';
import { leagueOf } from '@/core/sports/leagues';
import { parseScoreboard, type Scoreboard } from './parse-scoreboard';

const BASE_URL = 'https://site.api.espn.com/apis/site/v2/sports';
const TIMEOUT_MS = 8000;
/**
 * Anchored at both ends, so that removing the dashes leaves exactly eight digits for the query.
 */
const DAY = /^\d{4}-\d\d-\d\d$/;

export interface SportsProvider {
  readonly id: string;
  /** The league's current board, or that of a day written "2026-03-28". */
  scoreboard(sport: Sport, league: string, day?: string): Promise<Scoreboard>;
}

class SportsProviderError extends Error {
  override readonly name = 'SportsProviderError';

  /**
   * The status stays null for failures that no HTTP status explains, such as a badly written day.
   */
  constructor(
    message: string,
    readonly status: number | null = null,
  ) {
    super(message);
  }
}

export class EspnProvider implements SportsProvider {
  readonly id = 'espn';

  constructor(private readonly deps: { http: HttpClient; now: Clock }) {}

  async scoreboard(sport: Sport, league: string, day?: string): Promise<Scoreboard> {
    const row = leagueOf(sport, league);
    // A league unknown under this sport gives an empty board without a request.
    if (!row) return [];
    // A badly written day throws here, before the request, and rejects the promise.
    const query = day ? `?dates=${compactDay(day)}` : '';
    const answer = await this.fetchJson(`${BASE_URL}/${row.espnSport}/${league}/scoreboard${query}`);
    return parseScoreboard(answer, row, this.deps.now());
  }

  private async fetchJson(address: string): Promise<unknown> {
    const response = await this.deps.http.get(address, {
      headers: { Accept: 'application/json' },
      timeoutMs: TIMEOUT_MS,
    });
    if (!response.ok) {
      discardBody(response);
      throw new SportsProviderError(`ESPN answered ${response.status}`, response.status);
    }
    const answer = parseJson(await response.text());
    // Undefined is how `parseJson` reports text it can't parse.
    if (answer === undefined) throw new SportsProviderError('ESPN answered something that is not JSON');
    return answer;
  }
}

function compactDay(day: string): string {
  if (!DAY.test(day)) throw new SportsProviderError(`Not a day: ${day}`);
  return day.replaceAll('-', '');
}
