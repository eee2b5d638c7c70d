/*
 * Drives the whole player against a test engine and a clock moved by hand, so that time limits can
 * be checked to the millisecond. The first group covers starting and failing over, the second the
 * wait for a free stream on the account, the third the user's controls. Calls to play that are not
 * awaited are deliberate: the test then acts while the start is still under way.
 */
import { createTestPlayer, requestOf, variantAt } from '@test/support/test-player';
import { describe, expect, test, vi } from 'vitest';
import { INITIAL_PLAYER_STATE } from './player-state';

const channel = requestOf('live', 'ch', 'a.ts', 'b.ts');
const film = requestOf('movie', 'film', 'a.mp4', 'b.mp4');
/**
 * The address needs credentials, and the tests below expect its source to have none.
 */
const locked = variantAt('{{u}}/{{p}}/x.mp4', 'lost');

describe('starting', () => {
  // No time event is sent here, so the position can only come from the request.
  test('a resumed film stands at its place from the first frame, before any report', async () => {
    const { player, start } = createTestPlayer();
    await start({ ...film, startAtMs: 600_000 });
    expect(player.getState()).toMatchObject({ status: 'playing', positionMs: 600_000 });
  });

  test('the first address answers 404 and the second plays', async () => {
    const onAttempt = vi.fn();
    const onStarted = vi.fn();
    const { player, engine, clock, start } = createTestPlayer({ onAttempt, onStarted });
    engine.answer = ({ url }) => (url.endsWith('a.ts') ? '404' : 'plays');

    await start(channel);
    await clock.advance(100);

    expect(engine.source).toMatchObject({ url: 'http://tv.test/b.ts', live: true, itemKey: 'live:ch' });
    expect(player.getState()).toMatchObject({
      status: 'playing',
      variantId: 'b.ts',
      candidateIndex: 1,
      attempts: [
        { variantId: 'a.ts', container: 'mpegts', outcome: 'http', startupMs: null },
        { variantId: 'b.ts', container: 'mpegts', outcome: 'ok', startupMs: 100 },
      ],
    });
    // A failed attempt has no startup time. The hook for a started item runs once, for the version
    // that played, and not for the one that failed.
    expect(onAttempt.mock.calls).toEqual([
      ['a.ts', { ok: false, startupMs: null }],
      ['b.ts', { ok: true, startupMs: 100 }],
    ]);
    expect(onStarted.mock.calls).toEqual([[channel.item, 'b.ts']]);
  });

  // The engine may lengthen the limit, but only with a finite budget; an endless one would leave a
  // silent address in place for good.
  test.each([
    ['15 s', undefined, 15_000],
    ['the engine’s longer budget', () => 24_000, 24_000],
    ['15 s when the budget is endless', () => Number.POSITIVE_INFINITY, 15_000],
  ])('a silent address is left after %s', async (_, startupBudgetMs, timeoutMs) => {
    const { player, engine, clock } = createTestPlayer();
    Object.assign(engine, { startupBudgetMs, answer: () => 'silence' });
    await player.play(channel);

    // One millisecond before the limit the first address is still waiting; the next one ends it
    // and moves on to the second.
    await clock.advance(timeoutMs - 1);
    expect(player.getHealth().waitingMs).toBe(timeoutMs - 1);
    await clock.advance(1);
    expect(player.getState()).toMatchObject({ candidateIndex: 1, attempts: [{ outcome: 'timeout' }] });
  });

  // An engine may emit its error from inside load, so the failover has to cope with a failure that
  // arrives before that call returns.
  test('a load refused on the spot fails over without a wait', async () => {
    const { player, engine, start } = createTestPlayer();
    engine.answer = ({ url }) => (url.endsWith('a.ts') ? 'refused' : 'plays');
    await start(channel);
    expect(player.getState()).toMatchObject({ status: 'playing', variantId: 'b.ts' });
  });

  // Credentials are blamed only when no version could be tried. As soon as one was tried and
  // failed, the stream is unavailable and a retry is worthwhile. An id that starts with "replay:"
  // gets its own failure.
  test.each([
    ['nothing playable', requestOf('live', 'ch'), 'stream-unavailable', false],
    ['a dead catch-up', requestOf('movie', 'replay:ch:1', 'a.ts'), 'replay-unavailable', false],
    ['no credentials for any version', requestOf('movie', 'm', locked, locked), 'invalid-credentials', false],
    ['one version dead, one locked', requestOf('movie', 'm', 'a.mp4', locked), 'stream-unavailable', true],
  ])('%s ends in the right failure', async (_, request, failure, liveRetry) => {
    const { player, engine, start } = createTestPlayer();
    engine.answer = () => '404';
    await start(request);
    expect(player.getState()).toMatchObject({ status: 'error', failure, liveRetry });
  });

  test('a version without credentials is skipped, and the next gets its own', async () => {
    const { engine, start } = createTestPlayer();
    await start(requestOf('movie', 'film', locked, '{{u}}/{{p}}/y.mp4'));
    // A single load shows that the locked version was passed over before it reached the engine.
    expect(engine.loads.map(({ url }) => url)).toEqual(['http://tv.test/ana/secret/y.mp4']);
  });

  // The throwing hook stands for a fault in the app's own code, which must not stop a stream that
  // plays.
  test('a catch-up programme leaves no statistics, and a failing hook no mark', async () => {
    const onAttempt = vi.fn();
    const onStarted = () => {
      throw new Error('broken screen');
    };
    const { player, start } = createTestPlayer({ onAttempt, onStarted });
    await start(requestOf('movie', 'replay:ch:1', 'a.ts'));
    expect(player.getState().status).toBe('playing');
    expect(onAttempt).not.toHaveBeenCalled();
  });

  // Both calls start before either is awaited. The first has to notice that it was replaced and
  // give up before its load, or two streams would be opened.
  test('of two plays in a row only the second reaches the engine', async () => {
    const { player, engine } = createTestPlayer();
    await Promise.all([player.play(channel), player.play(film)]);
    expect(engine.loads.map(({ itemKey }) => itemKey)).toEqual(['movie:film']);
  });

  // The wait for the old stream is capped: one that closes in 1 s holds the load for 1 s, but one
  // that needs 60 s holds it for 3 s only.
  test.each([
    [1000, 1000],
    [60_000, 3000],
  ])('a stream that takes %i ms to close holds the next load for %i ms', async (releaseMs, waitMs) => {
    const { player, engine, clock, start } = createTestPlayer();
    await start(channel);
    // Set once the channel is up, so it applies to the closing of that stream.
    engine.releaseMs = releaseMs;
    void player.play(film);

    await clock.advance(waitMs - 1);
    expect(engine.loads).toHaveLength(1);
    await clock.advance(1);
    expect(engine.loads).toHaveLength(2);
  });

  test('what the last stream still says is not taken for the next', async () => {
    const { player, engine, start } = createTestPlayer();
    await start(film);

    // Not awaited, so the events below arrive while the first film is being replaced. If they were
    // believed, the new film would inherit a position of 2,000,000 ms and a failed attempt.
    const playing = player.play(requestOf('movie', 'other', 'c.mp4'));
    engine.tick(2_000_000, 3_000_000);
    engine.fail();
    engine.emit({ type: 'playing' });
    await playing;

    expect(player.getState()).toMatchObject({ status: 'loading', positionMs: 0, attempts: [] });
    expect(engine.source?.startAtMs).toBe(0);
  });

  test('an unknown engine event is a fault', async () => {
    const { engine, start } = createTestPlayer();
    await start(film);
    // Parsing from text gets an event past the type check that the union does not contain.
    expect(() => engine.emit(JSON.parse('{"type":"odd"}'))).toThrow('Unhandled engine event {"type":"odd"}');
  });
});

describe('the connection guard', () => {
  test('a full account is told after 5 s, loaded anyway, and forgotten once it plays', async () => {
    const connections = vi.fn(async () => ({ max: 2, active: 2 }));
    const { player, engine, clock } = createTestPlayer({ connections });
    void player.play(channel);

    await clock.advance(5000);
    // One question at once and one after each second make six by the fifth second.
    expect(connections).toHaveBeenCalledTimes(6);
    expect(player.getState().connectionBlock).toEqual({ max: 2 });
    await clock.advance(100);
    expect(player.getState()).toMatchObject({
      status: 'playing',
      connectionBlock: null,
      isAccountFull: false,
    });

    // The panel still counts the stream this device has just left.
    await player.play(film);
    // Still six: after a stream that has played here, the account is not questioned before the
    // load, since its answer would be out of date.
    expect(connections).toHaveBeenCalledTimes(6);
    expect(engine.loads).toHaveLength(2);
  });

  type Rig = ReturnType<typeof createTestPlayer>;

  // Only a refusal by the server makes the account worth a second question. A stream that was
  // left, stayed silent or can't be decoded says nothing about free connections.
  test.each<[string, number, (rig: Rig) => void]>([
    ['was left before it played', 1, ({ player }) => void player.play(film)],
    ['never came', 1, () => undefined],
    ['can’t be decoded', 1, ({ engine }) => engine.fail('undecodable')],
    ['was refused', 2, ({ engine }) => engine.fail('http')],
  ])('after a stream that %s, the account is asked %i times in all', async (_, times, befall) => {
    const connections = vi.fn(async () => ({ max: 1, active: 0 }));
    const rig = createTestPlayer({ connections });
    rig.engine.answer = () => 'silence';
    await rig.player.play(channel);
    befall(rig);
    // Long enough for the 15 s startup limit, without which the silent stream would not be left.
    await rig.clock.advance(15_000);
    // Proves that another load did happen, so a count of one means that the question was skipped.
    expect(rig.engine.loads.length).toBeGreaterThan(1);
    expect(connections).toHaveBeenCalledTimes(times);
  });

  test('another device that takes the only stream is told, however often the panel refuses a channel', async () => {
    const connections = vi.fn(async () => ({ max: 1, active: 1 }));
    const { player, engine, clock, start } = createTestPlayer({ connections });
    await start(film);
    // The film has played for a minute, so a full account can no longer be put down to a stream
    // that this device has just closed.
    await clock.advance(60_000);
    engine.answer = () => '404';
    void player.play(channel);
    await clock.advance(60_000);
    // The block has to outlast the repeated refusals and stay beside the error, or the viewer
    // would not learn the cause.
    expect(player.getState()).toMatchObject({ status: 'error', connectionBlock: { max: 1 } });
  });

  test('after a version that was never opened, the account is only asked again if the next one is refused', async () => {
    const connections = vi.fn(async () => ({ max: 1, active: 0 }));
    const { player, engine, clock } = createTestPlayer({ connections });
    engine.answer = ({ url }) => {
      // Fails from inside the load itself, so this version counts as never opened and the earlier
      // answer about the account still holds.
      if (url.endsWith('a.mp4')) engine.fail('undecodable');
      return '404';
    };
    void player.play(film);
    await clock.advance(50);
    expect([engine.source?.url, connections.mock.calls.length]).toEqual(['http://tv.test/b.mp4', 1]);
    await clock.advance(1100);
    // The refusal of the second version is what brings the second question; the address stays the
    // same.
    expect([engine.source?.url, connections.mock.calls.length]).toEqual(['http://tv.test/b.mp4', 2]);
  });

  // With a single stream, the one counted may be the device's own, so the wait is short and no
  // block is shown. With two, another device must hold at least one. The account is reported as
  // full in both cases.
  test.each([
    ['a single stream lets the load through after a second, and names nobody', 1, 1000, null],
    ['two streams is told after 5 s', 2, 5000, { max: 2 }],
  ])('a full account that may count a film Ivro has read, of %s', async (_, max, waitMs, connectionBlock) => {
    const connections = async () => ({ max, active: max, mayBeOwn: true });
    const { player, engine, clock } = createTestPlayer({ connections });
    void player.play(channel);
    await clock.advance(waitMs - 1);
    expect(engine.loads).toHaveLength(0);
    await clock.advance(1);
    expect(engine.loads).toHaveLength(1);
    expect(player.getState()).toMatchObject({ connectionBlock, isAccountFull: true });
  });

  // Doubt favours playing: a limit of zero means none, even with three streams active, and a
  // refused question costs no time. One without an answer is dropped after 1.5 s.
  test.each([
    ['frees a stream', 1000, vi.fn().mockResolvedValueOnce({ max: 1, active: 1 }).mockResolvedValue(null)],
    ['has no limit', 0, async () => ({ max: 0, active: 3 })],
    ['refuses the question', 0, () => Promise.reject(new Error('401'))],
    ['never answers', 1500, () => new Promise<null>(() => {})],
  ])('an account that %s lets the load through after %i ms', async (_, waitMs, connections) => {
    const { player, engine, clock } = createTestPlayer({ connections });
    void player.play(channel);
    await clock.advance(waitMs);
    expect(engine.loads).toHaveLength(1);
    expect(player.getState().connectionBlock).toBeNull();
  });
});

describe('controls', () => {
  test('another version of the same item goes on from the same place, under the same sleep timer', async () => {
    const { player, engine, start } = createTestPlayer();
    await start(film);
    engine.tick(600_000);
    player.setSleepTimer({ kind: 'minutes', minutes: 30 });
    player.setPresentation('mini');

    // The place comes from the last time event, not from the request, which has no start time.
    await player.playVariant(film, 'b.mp4');
    expect(engine.source).toMatchObject({ url: 'http://tv.test/b.mp4', startAtMs: 600_000 });
    expect(player.getState()).toMatchObject({
      presentation: 'mini',
      sleep: { fading: false },
      hasPlayed: true,
    });

    // A different item shares nothing with the last: it starts at zero, without the sleep timer
    // and as not yet played.
    await player.playVariant(requestOf('movie', 'other', 'c.mp4'), 'c.mp4');
    expect(engine.source?.startAtMs).toBe(0);
    expect(player.getState()).toMatchObject({ sleep: null, hasPlayed: false });
  });

  test.each([
    [0.5, { volume: 0.5, muted: false }],
    [-1, { volume: 0, muted: true }],
    [Number.NaN, { volume: 1, muted: false }],
  ])('a volume of %d while muted gives %o', (level, expected) => {
    const { player, engine } = createTestPlayer();
    player.setMuted(true);
    player.setVolume(level);
    expect(player.getState()).toMatchObject(expected);
    // The same figures are expected of the engine, so the sound heard and the setting shown can't
    // drift apart.
    expect(engine).toMatchObject(expected);
  });

  test('a held speed stands over the chosen one, except on live television', async () => {
    const { player, engine, start } = createTestPlayer();
    await start(channel);
    player.holdRate(2);
    // Live television can't run ahead of its edge, so the hold is ignored.
    expect(engine.rate).toBe(1);

    await start(film);
    player.holdRate(2);
    // Stored but not heard yet: the engine stays at 2 until the release, then takes 1.5.
    player.setRate(1.5);
    expect(engine.rate).toBe(2);
    player.releaseRate();
    expect(engine.rate).toBe(1.5);
  });

  test('seeking stays inside the window, or the duration; live without a window goes nowhere', async () => {
    const { player, engine, start } = createTestPlayer();
    await start(film);
    engine.tick(595_000, 600_000);
    // Asks for 605,000, which is cut to the duration of 600,000.
    player.seekBy(10_000);

    await start(channel);
    engine.tick(5000, 600_000);
    // Leaves no trace in the list below: on a live stream the reported duration does not stand in
    // for a missing window.
    player.seek(1000);
    engine.window = { startMs: 2000, endMs: 90_000, live: true };
    player.seek(1000);
    player.returnToLive();

    // After the film's seek come 1000 raised to the window's start at 2000, and the live edge at
    // 90,000.
    expect(engine.seeks).toEqual([600_000, 2000, 90_000]);
  });

  test('stopping keeps sound and subtitle style, and nothing else', async () => {
    const { player, engine, start } = createTestPlayer();
    const subtitleStyle = { size: 'l', background: 'box' } as const;
    await start(film);
    player.setVolume(0.4);
    player.setMuted(true);
    player.setRate(2);
    player.setSubtitleStyle(subtitleStyle);
    player.setSubtitleDelay(300);
    player.setSleepTimer({ kind: 'item-end' });

    player.stop();

    // Comparing the whole state catches whatever a stop forgets to reset, here the speed, the
    // subtitle delay and the sleep timer.
    expect(player.getState()).toEqual({ ...INITIAL_PLAYER_STATE, volume: 0.4, muted: true, subtitleStyle });
    expect(engine.source).toBeNull();
  });
});
