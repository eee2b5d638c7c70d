/*
 * Drives the live alerts with a clock and a scoreboard that each test sets by hand, over a test
 * store and a real inbox. A test changes the board, polls, and compares the event keys, the next
 * delay or what reached the phone. State carries over between the polls of one `setUp`: the first
 * records the snapshot that later ones are compared with, so many scenarios begin with a 0-0 board
 * that announces nothing. Several waits sit exactly on a limit, to fix which side of it counts.
 */
import { scoreboardMatch } from '@test/support/scoreboard-match';
import { openTestStore } from '@test/support/store';
import { expect, onTestFinished, test, vi } from 'vitest';
import { HOUR_MS, type LiveMatch, MINUTE_MS } from '@/core/base';
import { type NotificationPort, UNSUPPORTED_NOTIFICATIONS } from '@/core/device';
import { AlertInbox } from '@/core/notices/inbox/alert-inbox';
import type { Interest } from '@/core/store';
import { LiveAlertsService } from './live-alerts-service';

const KICK_OFF = Date.UTC(2026, 1, 8, 20);
const PSG: Interest = {
  id: 'psg',
  kind: 'team',
  label: 'PSG',
  terms: [],
  notify: false,
  adult: false,
  createdAt: 0,
};

/**
 * The id stays `m` unless `fields` overrides it, so two calls with different scores are two
 * snapshots of one match, even when `home` differs.
 */
function playing(score: number, fields: Partial<LiveMatch> = {}, home = 'PSG'): LiveMatch {
  return scoreboardMatch({ name: home, shortName: home, score }, 'Nantes', {
    id: 'm',
    status: 'live',
    startsAt: KICK_OFF,
    ...fields,
  });
}

async function setUp(interests = [PSG]) {
  const { kv, close } = await openTestStore();
  onTestFinished(close);
  const world = { time: KICK_OFF, board: [] as LiveMatch[], offBoard: [] as LiveMatch[] };
  const now = () => world.time;
  const sports = {
    todayBoard: vi.fn(async () => world.board),
    isBoardComplete: vi.fn(() => true),
    // Gives null for a match on neither list, which is how the watch learns that it can't be read
    // any more.
    refresh: async ({ id }: LiveMatch) =>
      [...world.board, ...world.offBoard].find((match) => match.id === id) ?? null,
  };
  const schedule = vi.fn<NotificationPort['schedule']>();
  const port: NotificationPort = {
    ...UNSUPPORTED_NOTIFICATIONS,
    supported: true,
    permission: async () => 'granted',
    schedule,
  };
  const inbox = new AlertInbox({ kv, now });
  const list = vi.fn(async () => interests);
  const hideScores = vi.fn(async () => false);
  const alerts = new LiveAlertsService({ sports, interests: { list }, kv, port, inbox, now, hideScores });
  // Replaces the whole board, so a call without arguments empties it. It polls in background mode,
  // where goals and final whistles also go to `schedule`.
  async function keysAfter(...board: LiveMatch[]) {
    world.board = board;
    return (await alerts.poll('background')).events.map(({ key }) => key);
  }
  return { world, sports, list, schedule, inbox, hideScores, alerts, keysAfter };
}

test('nothing is asked of the scores while alerts are off, or nothing is followed', async () => {
  const off = await setUp();
  await off.alerts.setSettings({ goals: false });
  const idle = await setUp([
    { ...PSG, adult: true },
    { ...PSG, kind: 'keyword' },
  ]);
  await idle.alerts.follow(playing(0));
  // Opened matches are kept while their age is below 18 hours, so at exactly 18 the followed match
  // has expired, and an adult team and a keyword are all that is left.
  idle.world.time += 18 * HOUR_MS;
  for (const { alerts, sports } of [off, idle]) {
    expect(await alerts.poll('background')).toEqual({ events: [], nextDelayMs: null });
    expect(sports.todayBoard).not.toHaveBeenCalled();
  }
});

test('a corrected goal is announced once, and a red card only reaches the inbox', async () => {
  const { keysAfter, schedule, inbox } = await setUp();
  const other = (score: number) => playing(score, { id: 'other' }, 'Lille');
  await keysAfter(playing(0), other(0));
  expect(await keysAfter(playing(1), other(1))).toEqual(['m:goal:1-0']);
  await keysAfter(playing(0));
  // The clock stands still here, so a goal that returns is within the five minutes in which it
  // keeps its key `m:goal:1-0`. The ledger already holds that key.
  expect(await keysAfter(playing(1, { status: 'finished', redCards: { home: 0, away: 1 } }))).toEqual([
    'm:red:away:1',
    'm:final',
  ]);
  expect(schedule.mock.calls.map(([{ id }]) => id)).toEqual(['ivro.live.m:goal:1-0', 'ivro.live.m:final']);
  expect((await inbox.list()).map(({ kind }) => kind)).toEqual(['final', 'red-card', 'goal']);
});

test('the goal after a disallowed one is announced, though it brings the same score', async () => {
  const { world, keysAfter } = await setUp();
  const announced: string[] = [];
  // Each pair is a home score and a minute. The goal lost at 14' is back after 2 minutes under its
  // old key, and is dropped. Lost again at 17', it returns after 38, past the five-minute limit,
  // so the count becomes 1 and the key ends in `:1`. The one lost at 56' is back within a minute
  // under that same key. The count stays, which is why the 2-0 carries `:1` too.
  for (const [score, minutes] of [
    [0, 0],
    [1, 12],
    [0, 14],
    [1, 16],
    [0, 17],
    [1, 55],
    [0, 56],
    [1, 57],
    [2, 80],
  ] as const) {
    world.time = KICK_OFF + minutes * MINUTE_MS;
    announced.push(...(await keysAfter(playing(score))).map((key) => `${minutes}' ${key}`));
  }
  expect(announced).toEqual(["12' m:goal:1-0", "55' m:goal:1-0:1", "80' m:goal:2-0:1"]);
});

test('a goal gets through, once, whatever fails around it', async () => {
  const { keysAfter, schedule, inbox, hideScores } = await setUp();
  await keysAfter(playing(0));
  // With `hideScores` broken the texts fall back to showing the score, and with the inbox broken
  // the notification must still be tried.
  for (const step of [hideScores, vi.spyOn(inbox, 'add'), schedule])
    step.mockRejectedValue(new Error('broken'));
  // The second call joins the pass that the first one started, so both get the same events while
  // `schedule` runs once.
  expect(await Promise.all([keysAfter(playing(1)), keysAfter(playing(1))])).toEqual([
    ['m:goal:1-0'],
    ['m:goal:1-0'],
  ]);
  expect(schedule).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ title: 'But ! PSG 1-0 Nantes' }),
  );
});

test('a goal is dated when it was read, though the phone slept since the poll began', async () => {
  const { world, sports, alerts, keysAfter } = await setUp();
  await keysAfter(playing(0));
  // Sleep is imitated by moving the clock inside the read. The event has to carry the time after
  // the reads, not the one taken at the start.
  sports.refresh = async () => {
    world.time += HOUR_MS;
    return playing(1);
  };
  expect((await alerts.poll('foreground')).events).toMatchObject([{ at: KICK_OFF + HOUR_MS }]);
});

test('a match that ended while the phone slept gives way to the next one', async () => {
  const { world, alerts, keysAfter } = await setUp();
  const next = (score: number) => playing(score, { id: 'next', startsAt: KICK_OFF + 6 * HOUR_MS });
  await keysAfter(playing(0));
  // Six hours after the kick-off isn't yet more than six hours, so the unreadable match is kept as
  // live and holds back the scan that would find the next one. One millisecond later it is
  // dropped, and the same poll scans.
  world.time += 6 * HOUR_MS;
  await keysAfter(next(0));
  expect([alerts.matchOf('m'), alerts.matchOf('next')]).toEqual([playing(0), null]);

  world.time += 1;
  await keysAfter(next(0));
  expect(alerts.matchOf('m')).toBeNull();
  expect(await keysAfter(next(1))).toEqual(['next:goal:1-0']);
});

test('a team that is no longer followed goes quiet, even in the middle of its match', async () => {
  const { list, keysAfter } = await setUp();
  const lens = (score: number) => playing(score, { id: 'lens' }, 'Lens');
  list.mockResolvedValueOnce([PSG, { ...PSG, id: 'lens', label: 'Lens' }]);
  await keysAfter(playing(0), lens(0));
  expect(await keysAfter(playing(1), lens(1))).toEqual(['m:goal:1-0']);
});

test('the board is scanned twice an hour, or at once for a match opened even during a pass', async () => {
  const { world, sports, list, alerts, keysAfter } = await setUp();
  await keysAfter();
  world.time += 29 * MINUTE_MS;
  await keysAfter();
  expect(sports.todayBoard).toHaveBeenCalledTimes(1);

  world.time += MINUTE_MS;
  world.offBoard = [playing(0, {}, 'Lille')];
  // The follow lands after this pass has cleared its flag. It must survive until the next pass,
  // which scans at once instead of 30 minutes later.
  list.mockImplementationOnce(async () => {
    await alerts.follow(playing(0, {}, 'Lille'));
    return [PSG];
  });
  await keysAfter();
  expect(sports.todayBoard).toHaveBeenCalledTimes(2);
  await keysAfter();
  world.offBoard = [playing(1, {}, 'Lille')];
  expect(await keysAfter()).toEqual(['m:goal:1-0']);
});

test('a board that can’t be read whole is soon tried again, and tonight’s match is not forgotten', async () => {
  const { world, sports, alerts, keysAfter } = await setUp();
  const tonight = playing(0, { status: 'upcoming', startsAt: KICK_OFF + HOUR_MS });
  sports.isBoardComplete.mockReturnValueOnce(false);
  expect(await alerts.poll('foreground')).toEqual({ events: [], nextDelayMs: MINUTE_MS });

  await keysAfter(tonight);
  // 31 minutes make a scan due. It finds the match neither on the board nor by a refresh, but an
  // incomplete board is no proof that it is gone; the complete one that follows is.
  world.time += 31 * MINUTE_MS;
  sports.isBoardComplete.mockReturnValueOnce(false);
  await keysAfter();
  expect(alerts.matchOf('m')).toEqual(tonight);
  await keysAfter();
  expect(alerts.matchOf('m')).toBeNull();
});

// 30 minutes is when the next regular scan falls due. A match still announced as upcoming blocks
// scans for 45 minutes after its kick-off, and at exactly 45 it no longer does.
test.each([
  ['ends', 'finished', 30 * MINUTE_MS],
  ['never starts', 'upcoming', 45 * MINUTE_MS],
] as const)(
  'a match that joins the board during another is watched once that one %s',
  async (_, status, waitMs) => {
    const { world, alerts, keysAfter } = await setUp();
    const late = (score: number) => playing(score, { id: 'late' });
    await keysAfter(playing(0, { status: status === 'finished' ? 'live' : status }));
    await keysAfter(playing(0, { status }), late(0));
    expect(alerts.matchOf('late')).toBeNull();

    world.time += waitMs;
    expect((await alerts.poll('foreground')).nextDelayMs).toBe(30_000);
    expect(await keysAfter(playing(0, { status }), late(1))).toEqual(['late:goal:1-0']);
  },
);

test('a match opened during another is watched after one whole scan of the board, and that one still is', async () => {
  const { world, sports, alerts, keysAfter } = await setUp();
  const opened = (score: number) => playing(score, { id: 'opened' }, 'Lille');
  await keysAfter(playing(0));
  await alerts.follow(opened(0));
  sports.isBoardComplete.mockReturnValueOnce(false);
  await keysAfter(playing(0));
  // With many matches under way, the board may list neither.
  world.offBoard = [playing(0), opened(0)];
  // This scan is complete and its board empty. `opened` comes in through its own refresh, and `m`
  // stays because it is running, though the scan doesn't return it.
  await keysAfter();
  world.offBoard = [];
  expect(await keysAfter(playing(1), opened(1))).toEqual(['m:goal:1-0', 'opened:goal:1-0']);
  expect(sports.todayBoard).toHaveBeenCalledTimes(3);
});

// Both waits are longer than the 45 minutes allowed to an upcoming match but within the four hours
// given to an interrupted one, so polling goes on at the 30-second floor.
test.each([
  ['delayed', 'upcoming', 'Retardé', HOUR_MS],
  ['suspended', 'live', 'Suspendu', 2 * HOUR_MS],
] as const)('a match that is %s for long is still watched', async (_, status, note, waitMs) => {
  const { world, alerts, keysAfter } = await setUp();
  await keysAfter(playing(0, { status }));
  world.offBoard = [playing(0, { status: 'postponed', note })];
  await keysAfter();
  world.time += waitMs;
  expect((await alerts.poll('foreground')).nextDelayMs).toBe(30_000);
  await keysAfter(playing(0));
  expect(await keysAfter(playing(1))).toEqual(['m:goal:1-0']);
});

test('a delay announced before the kick-off, which takes the match off the board, is waited for', async () => {
  const { world, alerts, keysAfter } = await setUp();
  const startsAt = KICK_OFF + HOUR_MS;
  await keysAfter(playing(0, { status: 'upcoming', startsAt }));
  world.time += 50 * MINUTE_MS;
  world.board = [];
  world.offBoard = [playing(0, { status: 'postponed', note: 'Retardé', startsAt })];
  expect((await alerts.poll('foreground')).nextDelayMs).toBe(10 * MINUTE_MS);
  world.time = startsAt;
  expect(await keysAfter(playing(1, { startsAt }))).toEqual(['m:goal:1-0']);
});

// The delay is the time to kick-off held between 30 seconds and 6 hours: 8 hours become 6, and 10
// seconds become 30. An upcoming match is given up 45 minutes after its kick-off, and a postponed
// one without a note isn't waited for.
test.each([
  ['halftime', -HOUR_MS, 30_000],
  ['upcoming', 3 * HOUR_MS, 3 * HOUR_MS],
  ['upcoming', 8 * HOUR_MS, 6 * HOUR_MS],
  ['upcoming', 10_000, 30_000],
  ['upcoming', -44 * MINUTE_MS, 30_000],
  ['upcoming', -45 * MINUTE_MS, null],
  ['postponed', HOUR_MS, null],
] as const)(
  'a match that is %s, %i ms from kick-off, is polled again in %s',
  async (status, aheadMs, delayMs) => {
    const { world, alerts } = await setUp();
    world.board = [playing(0, { status, startsAt: KICK_OFF + aheadMs })];
    expect((await alerts.poll('foreground')).nextDelayMs).toBe(delayMs);
  },
);

test('a new envie, a followed match and alerts switched on each have the board scanned again', async () => {
  const { alerts, sports, list } = await setUp();
  const wakeUp = vi.fn();
  alerts.onWakeUp(wakeUp);
  async function scansAfter(change: () => unknown) {
    await change();
    sports.todayBoard.mockClear();
    await alerts.poll('foreground');
    return sports.todayBoard.mock.calls.length;
  }
  await alerts.poll('foreground');

  expect(await scansAfter(() => undefined)).toBe(0);
  expect(await scansAfter(() => list.mockResolvedValue([PSG, { ...PSG, id: 'lens', label: 'Lens' }]))).toBe(
    1,
  );
  expect(await scansAfter(() => alerts.follow(playing(0)))).toBe(1);
  await alerts.setSettings({ goals: false });
  expect(await scansAfter(() => alerts.setSettings({ goals: true }))).toBe(1);
  expect(wakeUp).toHaveBeenCalledTimes(2);
});
