/*
 * Checks the scoring, ranking, exploring and saving of players through the public methods of the
 * scoreboard. Boards are filled by replaying runs of outcomes over one default, a one-second start
 * without stalls, so a case names just what differs.
 */
import { expect, test } from 'vitest';
import { type PlayerOutcome, PlayerScoreboard } from './player-scoreboard';

const OK: PlayerOutcome = {
  player: 'vlc',
  container: 'hls',
  outcome: 'ok',
  startupMs: 1000,
  stalls: 0,
  playedMs: 0,
};
const PLAYERS = ['avplayer', 'vlc'];

function boardOf(...runs: [times: number, outcome: Partial<PlayerOutcome>][]): PlayerScoreboard {
  const board = new PlayerScoreboard();
  for (const [times, outcome] of runs)
    for (let run = 0; run < times; run++) board.record({ ...OK, ...outcome });
  return board;
}

test.each([
  ['nothing', boardOf(), 50],
  ['ten quick starts', boardOf([10, {}]), 89.67],
  [
    'failures, slow starts and stalls',
    boardOf(
      [5, { outcome: 'failed', startupMs: null }],
      [4, { startupMs: 3000 }],
      [1, { startupMs: 3000, stalls: 2, playedMs: 120_000 }],
    ),
    14,
  ],
  ['failures older than its last twenty attempts', boardOf([9, { outcome: 'failed' }], [20, {}]), 93.45],
])('the score of a player with %s', (_, board, score) => {
  // Ten quick starts give 11/12 × 100 − 1 s × 2 = 89.67. The mixed case gives 6/12 × 100 = 50,
  // less 3 s × 2, less one stall a minute × 30, which leaves 14.
  expect(board.score('vlc', 'hls')).toBeCloseTo(score);
});

test.each([
  ['ten points ahead', 6000, 3, 'vlc'],
  ['a little less', 5990, 3, 'avplayer'],
  ['far ahead, but tried only twice', 30_000, 2, 'avplayer'],
])('a second player that is %s', (_, rivalStartupMs, times, first) => {
  // Three quick starts score 4/5 × 100 − 2 = 78. A rival at 6 s scores 80 − 12 = 68, exactly the
  // margin; at 5.99 s it scores 68.02 and keeps its place.
  const board = boardOf([3, { player: 'avplayer', startupMs: rivalStartupMs }], [times, {}]);
  expect(board.rank('hls', PLAYERS)[0]).toBe(first);
});

test('every fifth start goes to a player that is too little known', () => {
  const explored = (board: PlayerScoreboard) =>
    Array.from({ length: 10 }, (_, start) => start + 1).filter(
      () => board.explore('hls', PLAYERS)[0] === 'vlc',
    );
  // Exploring records no outcome, so two attempts stay two and the tenth start goes to the same
  // player as the fifth.
  expect(explored(boardOf([2, {}]))).toEqual([5, 10]);
  expect(explored(boardOf([3, {}]))).toEqual([]);
});

test('a snapshot brings back the outcomes and the two hundred latest preferences', () => {
  const board = boardOf([1, {}]);
  expect(board.snapshot()).toBe(JSON.stringify({ 'hls|vlc': [OK] }));
  for (let item = 0; item < 200; item++) board.prefer(`movie:${item}`, 'vlc');
  // Setting it again makes it the latest, so the next new item pushes out `movie:1` instead.
  board.prefer('movie:0', 'avplayer');
  board.prefer('movie:200', 'vlc');
  const restored = PlayerScoreboard.restore(board.snapshot());
  expect(restored.snapshot()).toBe(board.snapshot());
  expect([restored.preferred('movie:0'), restored.preferred('movie:1')]).toEqual(['avplayer', null]);
});

test.each([
  'not JSON',
  '7',
  'null',
  JSON.stringify({ hls: [OK], 'hls|vlc': [{ ...OK, outcome: 'timeout' }], '~prefer': ['vlc'] }),
])('nothing is restored from %s', (text) => {
  expect(PlayerScoreboard.restore(text).snapshot()).toBe('{}');
});
