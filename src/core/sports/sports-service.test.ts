import { fixturesOn, parisDay, parisTime } from '@test/stand-ins';
import { matchIdOf, startScores } from '@test/stand-ins/scores';
import { DrivenClock } from '@test/support/driven-clock';
import { scoreboardMatch } from '@test/support/scoreboard-match';
import { expect, onTestFinished, test } from 'vitest';
import { type LiveMatch, MINUTE_MS } from '@/core/base';
import { EspnProvider } from './espn/espn-provider';
import { scoreEvents } from './match/score-events';
import { isRunning } from './match-state';
import { SportsService } from './sports-service';

/**
 * Months count from zero, so this is 14 March 2026. Noon UTC falls on the same date in Paris.
 */
const DAY = parisDay(Date.UTC(2026, 2, 14, 12));

async function setUp(time = '21:20') {
  const clock = new DrivenClock(parisTime(DAY, time));
  // Passed around on its own, without the clock object, so it has to work when called detached.
  const { now } = clock;
  const scores = await startScores({ now });
  // Registered as soon as the server runs, so it is closed even when the test fails.
  onTestFinished(() => scores.close());
  const failures: string[] = [];
  const provider = new EspnProvider({ http: scores.http, now });
  const sports = new SportsService({ provider, now, onProviderError: (scope) => failures.push(scope) });
  return { clock, scores, sports, failures };
}

const running = (board: LiveMatch[]) =>
  board.filter(({ status }) => isRunning(status)).map(({ league }) => league);

test('the board lists running matches first, with their clock and their period in French', async () => {
  const { sports } = await setUp();
  expect(await sports.todayBoard({ limit: 4 })).toMatchObject([
    { leagueLabel: 'Ligue des champions', status: 'live', clock: "20'", period: '1re mi-temps' },
    { leagueLabel: 'Ligue 1', status: 'live', clock: "35'" },
    { leagueLabel: 'Top 14', status: 'live', clock: "15'" },
    { status: 'upcoming' },
  ]);
});

test('a failing league leaves the others, and is left alone for a minute', async () => {
  const { clock, scores, sports, failures } = await setUp();
  scores.misbehave('fra.1', '500', 1);
  expect(running(await sports.todayBoard())).toEqual(['uefa.champions', '270559']);
  expect(sports.isBoardComplete()).toBe(false);
  // One millisecond short of the minute, the league is still missing; the next one brings it back.
  // The single entry in `failures` at the end shows that the calls in between reported nothing
  // more.
  await clock.advance(MINUTE_MS - 1);
  expect(running(await sports.todayBoard())).not.toContain('fra.1');
  await clock.advance(1);
  expect(running(await sports.todayBoard())).toContain('fra.1');
  expect(sports.isBoardComplete()).toBe(true);
  expect(failures).toEqual(['fra.1']);
});

test('offline, a board of running matches stays until it is 15 minutes old', async () => {
  const { clock, scores, sports } = await setUp();
  const before = await sports.todayBoard({ limit: 3 });
  scores.misbehave('*', 'cut');
  // The limit is inclusive: at exactly 15 minutes the old board is still returned unchanged, and
  // one millisecond later its matches are gone.
  await clock.advance(15 * MINUTE_MS);
  expect(await sports.todayBoard({ limit: 3 })).toEqual(before);
  await clock.advance(1);
  expect(running(await sports.todayBoard())).toEqual([]);
});

test('two callers make one request for each board of the week, and a third makes none', async () => {
  const { scores, sports } = await setUp();
  const week = { days: 7, limit: 500 };
  // Both calls start before any answer has arrived, so they must share the requests under way. The
  // third comes afterwards and is served from the cache, as the clock hasn't moved.
  const [board] = await Promise.all([sports.todayBoard(week), sports.todayBoard(week)]);
  await sports.todayBoard(week);
  // A league takes its current board and seven dated ones, so 11 leagues make 8 × 11 = 88
  // requests. The set of the same size proves that none was repeated.
  expect(scores.requests).toHaveLength(88);
  expect(new Set(scores.requests).size).toBe(88);
  expect(new Set(board.map(({ id }) => id)).size).toBe(board.length);
  // Today is the first of the seven days, so the last upcoming match falls on DAY + 6. Without
  // such a match, the 0 makes the comparison fail instead of throwing.
  expect(parisDay(board.findLast(({ status }) => status === 'upcoming')?.startsAt ?? 0)).toBe(DAY + 6);
});

test('the days ahead begin with today: the current boards hold only some of its matches', async () => {
  const { scores, sports } = await setUp('09:00');
  const board = await sports.todayBoard({ days: 2, limit: 500 });
  expect(board.map(({ startsAt }) => startsAt)).toContain(parisTime(DAY, '22:40'));
  // Three boards for each of the 11 leagues: the current one, today's and tomorrow's.
  expect(scores.requests).toHaveLength(33);
});

test('a running tennis board is only read again after two minutes', async () => {
  const { clock, scores, sports } = await setUp();
  const match = scoreboardMatch('A', 'B', { sport: 'tennis', league: 'atp' });
  // The waits add up: a first read, then nothing new one millisecond before the two minutes, then
  // a second read when they are complete.
  for (const [waitMs, requests] of [
    [0, 1],
    [2 * MINUTE_MS - 1, 1],
    [1, 2],
  ] as const) {
    await clock.advance(waitMs);
    // Null because this match isn't on the board; the board is requested all the same, and that is
    // what counts here.
    expect(await sports.refresh(match)).toBeNull();
    expect(scores.requests).toHaveLength(requests);
  }
});

test('refreshing a match follows it from kick-off to the final whistle', async () => {
  const { clock, scores, sports } = await setUp();
  const game = scores.schedule.add({
    kickOff: clock.now() + MINUTE_MS,
    plays: [
      { minute: 12, side: 'home', kind: 'goal', points: 1 },
      { minute: 60, side: 'away', kind: 'red' },
    ],
  });
  // Only the id, sport and league are used to find the match. The names "A" and "B" are replaced
  // by those of the board, as "OM" shows at the end.
  let match = await sports.refresh(scoreboardMatch('A', 'B', { id: matchIdOf(game) }));
  const story = [];
  // Waits, not minutes of play: the readings come 0, 20, 55, 85 and 115 minutes after the start,
  // with kick-off at 1. The goal falls before the second reading and the red card before the
  // fourth.
  for (const minutes of [0, 20, 35, 30, 30]) {
    await clock.advance(minutes * MINUTE_MS);
    // Each reading is compared with the one before, so an event appears once in the story. A match
    // that can no longer be found leaves an undefined status there, and the comparison with the
    // expected story fails.
    const next: LiveMatch | null = match && (await sports.refresh(match));
    story.push([next?.status, ...(next ? scoreEvents(match, next, 0) : []).map(({ kind }) => kind)]);
    match = next;
  }
  expect(story).toEqual([
    ['upcoming'],
    ['live', 'goal'],
    ['halftime'],
    ['live', 'red-card'],
    ['finished', 'final'],
  ]);
  expect(match).toMatchObject({ home: { score: 1 }, away: { shortName: 'OM', score: 0 } });
});

test('finds the match that the guide announces, from its event or its programme', async () => {
  const { scores, sports } = await setUp();
  const fixture = fixturesOn(DAY).find(({ competition }) => competition.league === 'uefa.champions');
  if (!fixture) throw new Error('No Champions League match that day');
  // The guide's start is ten minutes before kick-off, so the match has to be found without equal
  // times.
  const [home, away, start] = [
    fixture.home.guideName,
    fixture.away.guideName,
    fixture.kickOff - 10 * MINUTE_MS,
  ];

  // A title without two teams is turned down before any board is read. This check comes first,
  // while the list of requests is still empty.
  expect(await sports.liveForProgramme({ title: 'Journal', category: 'Information', start })).toBeNull();
  expect(scores.requests).toEqual([]);
  const found = { id: matchIdOf(fixture), status: 'live' };
  expect(
    await sports.liveForEvent({ home, away, start, sport: 'football', competition: null }),
  ).toMatchObject(found);
  expect(
    await sports.liveForProgramme({ title: `Football : ${home} / ${away}`, category: 'Sport', start }),
  ).toMatchObject(found);
});
