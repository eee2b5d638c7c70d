import type { IncomingMessage, ServerResponse } from 'node:http';
import { type Answer, type Fault, send, statusAnswer } from '@test/stand-ins/answer';
import { LoopbackServer } from '@test/stand-ins/loopback-server';
import { type Clock, dayFromYmd } from '@/core/base';
import { createFetchHttpClient, type HttpClient } from '@/core/sources';
import { drawCrest } from './crests';
import { Schedule } from './schedule';
import { eventOf } from './scoreboard';
import { tournamentEvent } from './tennis';

export const SCORES_HOST = 'site.api.espn.com';

const SCOREBOARD_PATH = /^\/apis\/site\/v2\/sports\/([a-z]+)\/([\w.]+)\/scoreboard$/;

export type ScoresOptions = {
  /** Hand in a `DrivenClock`'s to play the matches from a test. */
  now?: Clock;
  /** The cloud stand-in's, for its match pages and picks to know the matches that a test adds. */
  schedule?: Schedule;
  port?: number;
};

export type ScoresFault = Exclude<Fault, 'ignore-ranges' | 'redirect' | 'redirect-loop'>;

export async function startScores({
  now = Date.now,
  schedule = new Schedule(),
  port = 0,
}: ScoresOptions = {}): Promise<Scores> {
  const scores = new Scores(now, schedule);
  await scores.listen(port);
  return scores;
}

/** The public score service on loopback, and the crests that it links to. */
export class Scores extends LoopbackServer {
  /** Path and query of every scoreboard asked for so far. */
  readonly requests: string[] = [];
  /** The app's own client, which reaches this server where it asks for the public one. */
  readonly http: HttpClient = createFetchHttpClient((url, init) =>
    fetch(url.replace(`https://${SCORES_HOST}`, this.url), init),
  );

  private readonly faults = new Map<string, { fault: ScoresFault; times: number }>();

  constructor(
    private readonly now: Clock,
    readonly schedule: Schedule,
  ) {
    super();
  }

  /** Spoils the boards of one league ("fra.1"), or of them all ("*"). */
  misbehave(league: string, fault: ScoresFault, times = Number.POSITIVE_INFINITY): void {
    this.faults.set(league, { fault, times });
  }

  behave(): void {
    this.faults.clear();
  }

  protected async handle(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const url = new URL(request.url ?? '/', this.url);
    const crest = drawCrest(url.pathname);
    const [, sport = '', league = ''] = SCOREBOARD_PATH.exec(url.pathname) ?? [];
    if (league) this.requests.push(url.pathname + url.search);
    return league
      ? send(response, this.scoreboard(sport, league, url.searchParams.get('dates')), this.takeFault(league))
      : send(response, crest ? crestAnswer(crest) : statusAnswer(404));
  }

  private scoreboard(sport: string, league: string, date: string | null): Answer {
    const now = this.now();
    if (sport === 'tennis') return eventsAnswer([tournamentEvent(league === 'wta' ? 'wta' : 'atp', now)]);
    const [year, month, day] =
      /^(\d{4})(\d\d)(\d\d)$/
        .exec(date ?? '')
        ?.slice(1)
        .map(Number) ?? [];
    if (date !== null && !year) return statusAnswer(400);
    const games =
      year && month && day ? this.schedule.on(dayFromYmd(year, month, day)) : this.schedule.current(now);
    const ofLeague = games.filter(
      ({ competition }) => competition.espnSport === sport && competition.league === league,
    );
    return eventsAnswer(ofLeague.map((game) => eventOf(game, now)));
  }

  private takeFault(league: string): ScoresFault | undefined {
    const order = this.faults.get(league) ?? this.faults.get('*');
    return order && order.times-- > 0 ? order.fault : undefined;
  }
}

function eventsAnswer(events: unknown[]): Answer {
  return { type: 'application/json', body: [JSON.stringify({ events })], empty: '{"events":[]}' };
}

function crestAnswer(svg: string): Answer {
  const headers = { 'access-control-allow-origin': '*', 'cross-origin-resource-policy': 'cross-origin' };
  return { type: 'image/svg+xml', headers, body: [svg] };
}
