/*
 * Checks the match grouping, the joker lookup, the copy lines, the poll delay and the room poller.
 * The first tests are tables of plain function calls with a fixed "now", so they need no timers.
 * The last one drives a RoomPoller by hand: the test holds the answer to each read and moves the
 * clock itself, so it decides in which order reads finish.
 */
import { DrivenClock, settle } from '@test/support/driven-clock';
import { expect, test } from 'vitest';
import { HOUR_MS } from '@/core/base';
import type { PicksBoard, PicksMatch, PicksOutcome } from '@/core/picks';
import { groupMatchesByDay, jokerElsewhereOf } from './matches/match-days';
import { expiryLine, matchStatusLine } from './picks-copy';
import { pollDelayMs, RoomPoller } from './room/room-poller';

/**
 * The home name is the id, which is why the joker test below can expect "Lens – Lille" from the id
 * "Lens". `fields` is spread last so that a test can override any default.
 */
function roomMatch(id: string, startsAt: number, fields: Partial<PicksMatch> = {}): PicksMatch {
  return { id, startsAt, home: id, away: 'Lille', state: 'open', locked: false, score: null, ...fields };
}

function boardOf(fields: Partial<PicksBoard> = {}): PicksBoard {
  const room = { code: 'K7QM2X', expiresAt: 0, players: 1, creator: null };
  return {
    room,
    me: { ref: 'me', nickname: 'Léa', creator: false },
    players: [],
    matches: [],
    entries: [],
    ...fields,
  };
}

test('the chosen match leads, and the others stand under their local day', () => {
  // Months count from zero, so 2 is March. The dates are built in local time, as the grouping is
  // by local day; UTC strings would make the result depend on the machine's time zone.
  const at = (day: number, hour: number) => new Date(2026, 2, day, hour).getTime();
  const matches = [
    roomMatch('d', at(14, 21)),
    roomMatch('b', at(13, 0)),
    roomMatch('c', at(13, 20)),
    roomMatch('a', at(11, 9)),
  ];
  // Now is 12 March, 23:00. Match b starts only an hour later but on the next date, so it is
  // "Demain"; a, from the day before, is expected under today. c shares b's day and is lifted out
  // of it because it was chosen.
  const groups = groupMatchesByDay(matches, at(12, 23), 'c');
  expect(groups.map(({ title, matches: [first] }) => `${title}: ${first?.id}`)).toEqual([
    'Le match choisi: c',
    'Aujourd’hui: a',
    'Demain: b',
    'samedi 14 mars: d',
  ]);
});

test.each([
  ['me', '2026-03-14T22:00Z', 'Lens – Lille'],
  ['me', '2026-03-14T23:30Z', null],
  ['friend', '2026-03-14T22:00Z', null],
])('the joker of %s, for a match at %s', (ref, start, expected) => {
  const entries = [{ ref, match: 'Lens', home: 1, away: 0, joker: true, points: null, kind: null }];
  // The joker sits on a match of 14 March, 12:00 UTC. A start at 23:30 UTC has the same UTC date
  // and still expects null, so the day that shares one joker can't be the UTC day.
  const board = boardOf({ entries, matches: [roomMatch('Lens', Date.parse('2026-03-14T12:00Z'))] });
  expect(jokerElsewhereOf(board, { id: 'other', startsAt: Date.parse(start) })).toBe(expected);
});

test.each<[Partial<PicksMatch>, string, number]>([
  [{ startsAt: 0 }, 'Pronostics fermés · résultat à venir', 30_000],
  [{ startsAt: HOUR_MS, locked: true }, 'Pronostics fermés · résultat à venir', 60_000],
  [{ state: 'final', score: { home: 2, away: 1 } }, 'Terminé · 2 – 1', 300_000],
  [{ state: 'void' }, 'Match annulé ou reporté · aucun point', 300_000],
])('a room match with %j', (fields, line, delayMs) => {
  // Now is 0 here. A lock changes the line but not the delay: the locked match that starts in an
  // hour is still open, so it is polled each minute. The final and void ones also start at 0 but
  // are no longer open, hence five minutes.
  const match = roomMatch('Lens', 0, fields);
  expect([matchStatusLine(match, 0), pollDelayMs([match], 0)]).toEqual([line, delayMs]);
});

test.each([
  [0, 'Salon expiré'],
  [23, 'Salon valable encore quelques heures'],
  [36, 'Salon valable encore 1 jour'],
])('%i hours before the expiry', (hours, line) => {
  // Days are rounded down: 36 hours is a day and a half and reads as 1.
  expect(expiryLine(hours * HOUR_MS, 0)).toBe(line);
});

test('a refresh during a poll neither doubles the polling nor lets the older board back', async () => {
  const clock = new DrivenClock();
  const answers: ((outcome: PicksOutcome<{ board: PicksBoard }>) => void)[] = [];
  const shown: unknown[] = [];
  const poller = new RoomPoller({
    // Each read stays pending until the test calls its entry in `answers`, whose index is the
    // order in which the reads began.
    read: () => new Promise((answer) => answers.push(answer)),
    onReading: (reading) => shown.push(reading),
    now: clock.now,
    timers: clock,
  });
  const [older, newer] = [boardOf(), boardOf({ matches: [roomMatch('Lens', 0)] })];
  const pause = poller.run();
  let shownToFirstCaller: unknown;
  void poller.refresh().then(() => {
    shownToFirstCaller = shown[0];
  });
  void poller.refresh();
  // Three reads are out by now: one from run and two from refresh. This answers the second, which
  // is no longer the newest, so its caller goes on waiting for the third.
  answers[1]?.({ ok: true, board: older });
  await settle();
  answers[2]?.({ ok: true, board: newer });
  answers[0]?.({ ok: true, board: older });
  // The newer board has an open match that has started, so the next poll is due after 30 seconds.
  // One timer fires, which makes four reads; a timer left by an older read would make more.
  await clock.advance(30_000);
  expect(answers).toHaveLength(4);
  expect(shownToFirstCaller).toEqual({ board: newer, failure: null });

  const failure = { ok: false, kind: 'down', reason: '' } as const;
  answers[3]?.(failure);
  await settle();
  expect(shown).toEqual([
    { board: newer, failure: null },
    { board: newer, failure },
  ]);
  // A failed read arms the next poll too, and pausing must leave no timer behind.
  expect(clock.pendingTimers).toBe(1);
  pause();
  expect(clock.pendingTimers).toBe(0);
});
