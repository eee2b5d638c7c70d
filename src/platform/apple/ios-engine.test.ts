/*
 * Runs `IosEngine` over two scripted players and a clock that moves only when told, so each time
 * limit can be checked to the millisecond. `setUp` builds a fresh engine with an empty scoreboard,
 * and `start` loads and plays a source, then waits for the player's answer. What the engine learnt
 * is read from the last saved snapshot.
 */
import { DrivenClock } from '@test/support/driven-clock';
import { ANSWER_DELAY_MS, ScriptedEngine } from '@test/support/scripted-engine';
import { expect, test } from 'vitest';
import { type EngineError, type MediaSource, PlayerScoreboard } from '@/core/playback';
import { IosEngine } from './ios-engine';

const FILM: MediaSource = {
  url: 'http://tv.test/a.mp4',
  container: 'mp4',
  headers: null,
  live: false,
  startAtMs: 0,
  itemKey: 'movie:a',
};

function setUp() {
  const clock = new DrivenClock();
  const scripted = () => Object.assign(new ScriptedEngine(clock), { hasVideo: (): boolean => true });
  const [avplayer, vlc] = [scripted(), scripted()];
  // An empty object, so that `saved()` can be parsed before the first save.
  let saved = '{}';
  const save = (scoreboard: PlayerScoreboard) => {
    saved = scoreboard.snapshot();
  };
  const engine = new IosEngine(avplayer, vlc, {
    scoreboard: new PlayerScoreboard(),
    save,
    now: clock.now,
    timers: clock,
  });
  const errors: EngineError[] = [];
  engine.subscribe((event) => event.type === 'error' && errors.push(event.error));
  return {
    clock,
    avplayer,
    vlc,
    engine,
    errors,
    saved: () => JSON.parse(saved),
    start(source: Partial<MediaSource> = {}) {
      engine.load({ ...FILM, ...source });
      engine.play();
      return clock.advance(ANSWER_DELAY_MS);
    },
  };
}

test.each([
  ['mp4', 'avplayer', 27_000],
  ['mpegts', 'vlc', 27_000],
  ['mkv', 'vlc', 15_000],
] as const)('%s starts on %s, with a budget of %d ms', async (container, player, budgetMs) => {
  const { engine, start } = setUp();
  await start({ container });
  // Two players at 12 s each plus a margin of 3 s make 27 s; mkv has one player, hence 15 s.
  expect([engine.activePlayer(), engine.startupBudgetMs({ ...FILM, container })]).toEqual([player, budgetMs]);
  expect(engine.canSwitchPlayer()).toBe(container !== 'mkv');
});

test('a frozen picture hands over at the same place, once the first player has let go', async () => {
  const { clock, avplayer, vlc, engine, errors, saved, start } = setUp();
  avplayer.releaseMs = 500;
  await start();
  avplayer.tick(60_000);
  avplayer.stall();
  // The freeze limit of 6000 ms plus 500 ms to let go make 6500. One millisecond earlier the other
  // player is already active but has loaded nothing.
  await clock.advance(6499);
  expect([engine.activePlayer(), vlc.loads]).toEqual(['vlc', []]);
  await clock.advance(1 + ANSWER_DELAY_MS);
  expect([vlc.source?.startAtMs, vlc.isPlaying, errors]).toEqual([60_000, true, []]);
  engine.stop();
  // The stop records the second player as "ok", because it had played.
  expect(saved()).toMatchObject({
    'mp4|avplayer': [{ outcome: 'failed', startupMs: ANSWER_DELAY_MS, stalls: 1, playedMs: 6000 }],
    'mp4|vlc': [{ outcome: 'ok', stalls: 0 }],
  });
});

test('only the last player’s failure is told', async () => {
  const { clock, avplayer, vlc, errors, start } = setUp();
  avplayer.answer = () => 'refused';
  vlc.answer = () => 'silence';
  await start();
  await clock.advance(12_000);
  // The first player's refusal isn't in the list. No timer may be left once the attempt is over.
  expect([errors, vlc.source, clock.pendingTimers]).toEqual([
    [{ code: 'timeout', detail: 'slow start' }],
    null,
    0,
  ]);
});

test('a stop during a hand-over loads nothing', async () => {
  const { clock, avplayer, vlc, engine, start } = setUp();
  avplayer.releaseMs = 500;
  await start();
  avplayer.fail();
  engine.stop();
  // Long past the release, so a load still waiting for it would have shown up.
  await clock.advance(60_000);
  expect(vlc.loads).toEqual([]);
});

test.each([
  ['is blamed when the other shows one', true, ['mp4|avplayer']],
  ['is not blamed for a radio stream', false, []],
])('a player without a picture %s', async (_, otherHasVideo, blamed) => {
  const { clock, avplayer, vlc, saved, start } = setUp();
  avplayer.hasVideo = () => false;
  vlc.hasVideo = () => otherHasVideo;
  await start();
  await clock.advance(10_000);
  // Both video checks are over by now, each 4 s after its player began. For a radio stream nothing
  // is saved at all.
  expect([vlc.isPlaying, Object.keys(saved())]).toEqual([true, blamed]);
});

test('a manual switch keeps a pause, and is remembered for the item until that player fails', async () => {
  const { clock, vlc, engine, saved, start } = setUp();
  await start();
  engine.pause();
  expect(engine.switchPlayer()).toBe(true);
  await clock.advance(ANSWER_DELAY_MS);
  // The new player is told to play even during a pause, and is paused as soon as it does.
  expect([vlc.loads.length, vlc.isPlaying]).toEqual([1, false]);
  await start();
  expect([engine.activePlayer(), saved()['~prefer']]).toEqual(['vlc', { 'movie:a': 'vlc' }]);
  vlc.fail();
  expect([engine.activePlayer(), saved()['~prefer']]).toEqual(['avplayer', undefined]);
});

test('the fifth item explores the other player; reloads don’t count', async () => {
  const { engine, start } = setUp();
  const players: string[] = [];
  for (const item of [1, 1, 2, 3, 3, 4, 5]) {
    await start({ itemKey: `movie:${item}` });
    players.push(engine.activePlayer());
  }
  // Index 6 is the fifth different item. Had the two reloads counted, the other player would have
  // come up sooner.
  expect(players.indexOf('vlc')).toBe(6);
});
