/*
 * Checks the rules of the picks with fixed clocks and small hand-made boards. The helpers in the
 * middle build players, matches and entries whose points are given, not computed, so the standings
 * are tested apart from any scoring. The alert cases share one set of defaults, and each row
 * overrides just the inputs it is about.
 */
import { scoreboardMatch } from '@test/support/scoreboard-match';
import { expect, test } from 'vitest';
import { DAY_MS, HOUR_MS, MINUTE_MS } from '@/core/base';
import { QUIET_HOURS_OFF } from '@/core/device';
import type { BoardEntry, PicksBoard, PicksMatch, PicksPlayer } from '@/core/picks/wire/records';
import { lockLine, pickableMatches } from './lock';
import { parisDay } from './paris-day';
import { planResultAlert, pruneLedger, type ResultAlertInputs } from './result-alert';
import { isPickFor } from './scores';
import { medalOf, myLatestResult, rankBoard, resultShareText, shouldCelebrate } from './standings';

test.each([
  [0, 'Pronostics fermés'],
  [1, 'Dernière minute pour pronostiquer'],
  [HOUR_MS - 30_000, 'Se ferme dans 60 min'],
  [HOUR_MS, 'Se ferme dans 1 h'],
  [125 * MINUTE_MS + 59_000, 'Se ferme dans 2 h 05'],
  [DAY_MS, 'Se ferme dans plus d’un jour'],
])('%d ms before kick-off: %s', (leftMs, line) => {
  // With the clock at 0, the time left and the kick-off time are the same number.
  expect(lockLine(leftMs, 0)).toBe(line);
});

test('offers the matches still to start, earliest first, and never tennis', () => {
  const states = [
    { startsAt: 9 },
    { startsAt: 5 },
    { startsAt: 6 },
    { startsAt: 7, sport: 'tennis' },
    { startsAt: 8, status: 'postponed' },
  ] as const;
  const matches = states.map((fields) => scoreboardMatch('A', 'B', fields));
  // At 5, the match that starts at 5 is already locked. The one at 7 is tennis and the one at 8
  // postponed, which leaves 6 and 9.
  expect(pickableMatches(matches, 5).map(({ startsAt }) => startsAt)).toEqual([6, 9]);
});

// 22:30Z is 23:30 on the same day in winter, at UTC+1, but 00:30 on the next day in summer, at
// UTC+2. The last four rows stand on either side of the March and October changes.
test.each([
  ['2026-01-10T22:30Z', '2026-01-10'],
  ['2026-12-31T23:30Z', '2027-01-01'],
  ['2026-03-28T22:30Z', '2026-03-28'],
  ['2026-03-29T22:30Z', '2026-03-30'],
  ['2026-10-24T22:30Z', '2026-10-25'],
  ['2026-10-25T22:30Z', '2026-10-25'],
])('%s is %s in Paris', (time, day) => {
  expect(parisDay(Date.parse(time))).toBe(day);
});

// Tennis rows count sets: the winner needs 2 or 3, so 1-0 and 4-1 fail, and 2-2 has no winner.
test.each([
  ['soccer', 0, 0, true],
  ['soccer', 199, 199, true],
  ['soccer', 200, 0, false],
  ['soccer', 1.5, 0, false],
  ['soccer', 0, -1, false],
  ['tennis', 0, 2, true],
  ['tennis', 3, 2, true],
  ['tennis', 1, 0, false],
  ['tennis', 2, 2, false],
  ['tennis', 4, 1, false],
])('in %s, %d-%d is a valid pick: %j', (sport, home, away, isValid) => {
  expect(isPickFor(sport, home, away)).toBe(isValid);
});

function player(nickname: string, points: number, exact = 0): PicksPlayer {
  return { ref: nickname, nickname, points, exact, scored: 0, picks: 0, badges: [], streak: 0, run: 0 };
}

/**
 * Only a final match carries a score, and it is 2-1 each time.
 */
function match(id: string, startsAt: number, state: PicksMatch['state'] = 'final'): PicksMatch {
  return {
    id,
    home: 'Lens',
    away: 'Lille',
    startsAt,
    state,
    locked: true,
    score: state === 'final' ? { home: 2, away: 1 } : null,
  };
}

function entry(matchId: string, ref: string, points: number | null, joker = false): BoardEntry {
  return { match: matchId, ref, home: 1, away: 0, joker, points, kind: null };
}

/**
 * The user's 3 points against 8 make them second, hence "2e du salon" in the shared texts. "next"
 * starts latest but is still open, so "last" is the latest final.
 */
function boardWith(...entries: BoardEntry[]): PicksBoard {
  return {
    room: { code: 'ABC234', expiresAt: 0, players: 2, creator: null },
    me: { ref: 'Léa', nickname: 'Léa', creator: false },
    players: [player('Léa', 3), player('Max', 8)],
    matches: [match('old', 1), match('last', 2), match('next', 3, 'open')],
    entries,
  };
}

test('players level on points share a rank, and the next one is skipped', () => {
  const ranked = rankBoard([
    player('Zoé', 9),
    player('Max', 12, 1),
    player('Élie', 9),
    player('Tom', 12, 3),
    player('Ana', 0),
  ]);
  // Two players at 12 share rank 1, so 9 points rank 1 + 2 = 3 and 0 points 1 + 4 = 5. Among
  // equals, three exact scores come before one, then the name decides.
  expect(ranked.map(({ nickname, rank }) => [nickname, rank, medalOf(rank)])).toEqual([
    ['Tom', 1, '🥇'],
    ['Max', 1, '🥇'],
    ['Élie', 3, '🥉'],
    ['Zoé', 3, '🥉'],
    ['Ana', 5, null],
  ]);
});

test.each([
  ['a shared win', 3, 3, 'old', { match: match('last', 2), winners: ['Léa', 'Max'], best: 3 }],
  ['a win already celebrated', 3, 0, 'last', null],
  ['a lost round', 2, 3, null, null],
  ['a round without points', 0, 0, null, null],
])('celebrating %s', (_, mine, theirs, celebrated, round) => {
  // The 5 points on "old" must not count: the entries of "last" alone decide the round.
  const board = boardWith(entry('old', 'Léa', 5), entry('last', 'Léa', mine), entry('last', 'Max', theirs));
  expect(shouldCelebrate(board, celebrated)).toEqual(round);
});

// In the second case the user has no entry on "last", so the result falls back to "old", where 0
// points and a joker are shown. An entry that isn't scored yet gives no result.
test.each([
  [
    [entry('old', 'Léa', 0), entry('last', 'Léa', 3)],
    'Lens 2-1 Lille · mon pronostic 1-0 ✅ +3 · 2e du salon\nlink',
  ],
  [
    [entry('old', 'Léa', 0, true), entry('last', 'Max', 3)],
    'Lens 2-1 Lille · mon pronostic 1-0 ❌ 0 🃏 · 2e du salon\nlink',
  ],
  [[entry('last', 'Léa', null)], null],
])('shares the user’s latest scored pick (%#)', (entries, text) => {
  const result = myLatestResult(boardWith(...entries));
  // A null result passes through unformatted, which is what the last case expects.
  expect(result && resultShareText(result, 'link')).toBe(text);
});

const hours = (count: number) => count * HOUR_MS;
const quietFrom = (fromHour: number) => ({ quietHours: { enabled: true, fromHour, toHour: 8 } });
const OWN_ALERT = 'ivro.picks.result.espn:soccer/fra.1:1';

// Kick-off is at 20.75 h, so 120 minutes of soccer end at 22.75 h. Quiet hours from 22 to 8 push
// that to 24 + 8 = 32 h, a new day on which the two alerts of the first no longer count. A match's
// own earlier alert is left out of the daily limit.
test.each<[string, Partial<ResultAlertInputs>, number | undefined]>([
  ['two hours after a football kick-off', quietFrom(23), hours(22.75)],
  ['130 minutes after an unknown sport’s', { matchId: 'other' }, hours(20.75) + 130 * MINUTE_MS],
  ['when quiet hours end', quietFrom(22), hours(32)],
  ['never once the match should be over', { now: hours(22.75) }, undefined],
  ['never as the day’s third', { ledger: { a: hours(1), b: hours(23) } }, undefined],
  ['again for the same match', { ledger: { a: hours(1), [OWN_ALERT]: hours(22.75) } }, hours(22.75)],
  ['on the next day’s share', { ...quietFrom(22), ledger: { a: hours(1), b: hours(2) } }, hours(32)],
])('a result alert fires %s', (_, inputs, at) => {
  const notice = planResultAlert({
    matchId: 'espn:soccer/fra.1:1',
    home: 'Lens',
    away: 'Lille',
    startsAt: hours(20.75),
    now: 0,
    ledger: {},
    quietHours: QUIET_HOURS_OFF,
    // UTC hours and dates make the cases independent of the time zone of the machine.
    hourOf: (time) => new Date(time).getUTCHours(),
    dayOf: (time) => String(new Date(time).getUTCDate()),
    ...inputs,
  });
  // A null notice reads as undefined here, so undefined in a row means that no alert is planned.
  expect(notice?.at).toBe(at);
});

test('the ledger forgets an alert a day after it fired', () => {
  // The limit is now minus one day, which is 0, and an alert must have fired after it: 0 goes, 1
  // stays.
  expect(pruneLedger({ old: 0, recent: 1 }, DAY_MS)).toEqual({ recent: 1 });
});
